import type { CameraOptions, LiveCamera } from '#phone/camera'
import { ref } from 'vue'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { toast } from '@/utils/toast'
import { startCamera } from '#phone/camera'

/** No path after a cancel, or for a picture that can't be read. */
async function takeWithSystemCamera() {
  try {
    const { tempFilePaths: [src] } = await uni.chooseImage({ count: 1, sizeType: ['original'], sourceType: ['camera'] })
    await uni.getImageInfo({ src })
    return src
  }
  catch (failure) {
    console.log('未取得照片', failure)
    return ''
  }
}

async function snapshot(camera: LiveCamera) {
  try {
    return await camera.snapshot()
  }
  catch (failure) {
    console.warn('拍照失败', failure)
    toast('拍照失败，请重试或使用相册选择')
    return ''
  }
}

/** Without a live preview, wanted or to be had, the shutter opens the system's camera. The preview ends with its page. */
export function useShutter() {
  const isLive = ref(false)
  let camera: LiveCamera | undefined
  onOwnerEnd(() => camera?.stop())

  return {
    isLive,
    startPreview(options: CameraOptions) {
      camera = startCamera(options)
      isLive.value = !!camera
    },
    /** The picture's path, empty without one. Never rejects. */
    shoot: () => camera ? snapshot(camera) : takeWithSystemCamera(),
    flip: () => camera?.flip(),
  }
}
