import type { LiveCamera } from '#phone/camera'
import { computed, onMounted, ref } from 'vue'
import { emitAppEvent } from '@/events'
import { PHOTO_FORM_PAGE, photoFormQuery } from '@/features/clockIn/meals'
import { checkPhotoSizes, pickPhotos } from '@/features/files/photos'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageQuery } from '@/hooks/usePageQuery'
import { usePageTimer } from '@/hooks/usePageTimer'
import { leavePage } from '@/utils/leavePage'
import { replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { startCamera } from '#phone/camera'

export const PREVIEW_ID = 'meal-camera-preview'
export const BAR_RPX = 305
const LAYOUT_MS = 100

/** No path after a cancel, or for a picture that can't be read. */
async function takeWithSystemCamera() {
  try {
    const { tempFilePaths: [src] } = await uni.chooseImage({ count: 1, sizeType: ['original'], sourceType: ['camera'] })
    await uni.getImageInfo({ src })
    return [src]
  }
  catch (failure) {
    console.log('未取得照片', failure)
    return []
  }
}

/** Without a live preview, wanted or to be had, the shutter opens the system's camera. */
export function useMealCamera({ isLive }: { isLive: boolean }) {
  const query = usePageQuery()
  const maxCount = computed(() => Math.max(1, Number.parseInt(query.value?.maxCount ?? '') || 1))
  const isReady = ref(!isLive)
  let camera: LiveCamera | undefined
  let isDone = false

  const { after } = usePageTimer()
  if (isLive) {
    onMounted(() => after(LAYOUT_MS, () => {
      camera = startCamera({ viewId: PREVIEW_ID, barRpx: BAR_RPX, facing: 'back', quality: 'HD' })
      isReady.value = true
    }))
  }
  onOwnerEnd(() => {
    isDone = true
    camera?.stop()
  })

  function handOn(pictures: string[]) {
    const paths = pictures.filter(Boolean)
    if (!paths.length || isDone)
      return
    const { userId, date } = query.value ?? {}
    if (userId)
      return replacePage(PHOTO_FORM_PAGE, photoFormQuery({ userId: Number(userId), date: date || undefined }, paths))
    // The second shot of a double tap must not close another page.
    isDone = true
    emitAppEvent('chooseImg', { imgUrl: paths[0] })
    leavePage()
  }

  function snapshot(live: LiveCamera) {
    return live.snapshot().then(path => [path], (failure) => {
      console.warn('拍照失败', failure)
      toast('拍照失败，请重试或使用相册选择')
      return []
    })
  }

  async function shoot() {
    if (isReady.value)
      handOn(await checkPhotoSizes(await (camera ? snapshot(camera) : takeWithSystemCamera())))
  }

  return { isReady, shoot, pickFromAlbum: async () => handOn(await pickPhotos(maxCount.value, { sources: ['album'] })) }
}
