/*
 * Collects up to three pictures from the album or camera, lets single ones be taken out again, and
 * offers the upload as a separate step that works on paths alone.
 */
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { uploadAll } from '@/api/uploads'
import { toast } from '@/utils/toast'

export const MOST_IMAGES = 3

export interface PendingImage { id: string, path: string }
export type ImageSource = 'album' | 'camera'

/** The pictures for the next question. */
export function usePendingImages() {
  const pendingImages = ref<PendingImage[]>([])

  function chooseImages(sourceType: ImageSource[]) {
    // The picker is offered only the free places: with 2 pending it allows 1.
    const count = MOST_IMAGES - pendingImages.value.length
    if (count <= 0)
      return toast('最多添加3张图片')
    uni.chooseImage({
      count,
      sizeType: ['original', 'compressed'],
      sourceType,
      success({ tempFilePaths }) {
        // A lone path and a list of paths both end up as a flat list. The id is made here, so the
        // same picture chosen twice can be removed singly.
        const chosen = [tempFilePaths].flat().map(path => ({ id: `${Date.now()}_${Math.random().toString(36).slice(2, 9)}`, path }))
        // The limit is applied again, as the list may have grown while the picker was open.
        pendingImages.value = [...pendingImages.value, ...chosen].slice(0, MOST_IMAGES)
      },
      fail: failure => console.log('选图失败', failure),
    })
  }

  function removeImage({ id }: PendingImage) {
    pendingImages.value = pendingImages.value.filter(image => image.id !== id)
  }

  return { pendingImages, chooseImages, removeImage }
}

export const uploadImages = (paths: string[]) => uploadAll(paths, ApiModel.health.UploadAIImage)
