import { getPhoneProfile } from './profile'

export interface CameraOptions {
  /** The empty view that fills the page and stands for the preview. */
  viewId: string
  /** The height of the controls at its foot. The system's preview lies over the page, so it ends above them. */
  barRpx: number
  facing: 'back' | 'front'
  quality: 'HD' | 'FHD'
}

export interface LiveCamera {
  /** The temporary path of the picture. Rejects with the system's failure. */
  snapshot: () => Promise<string>
  /** Changes between the front and the back camera. */
  flip: () => void
  stop: () => void
}

/** The system's video pusher, which shows the camera and, without an address, sends nothing. */
interface Pusher {
  addEventListener: (name: 'statechange' | 'error', listener: (event: unknown) => void) => void
  preview: () => void
  switchCamera: () => void
  snapshot: (success: (picture: { tempImagePath: string }) => void, fail: (failure: unknown) => void) => void
  close: () => void
}

/** Shows the camera on the top page. Nothing where there is no live preview: in WeChat, in a browser and on HarmonyOS. */
export function startCamera({ barRpx, facing, quality }: CameraOptions): LiveCamera | undefined {
  const video = typeof plus === 'undefined' ? undefined : plus.video as unknown as { createLivePusher?: (id: string, styles: object) => Pusher } | undefined
  if (!video?.createLivePusher)
    return

  const pusher = video.createLivePusher('camera', {
    'url': '',
    'mode': quality,
    'device-position': facing,
    'enable-camera': true,
    'enable-mic': false,
    'auto-focus': true,
    'muted': true,
    'beauty': 0,
    'whiteness': 0,
    'position': 'static',
    'top': '0px',
    'left': '0px',
    'width': '100%',
    'height': `${uni.getWindowInfo().windowHeight - uni.upx2px(barRpx)}px`,
  })
  const page = getCurrentPages().slice(-1)[0] as unknown as { $getAppWebview: () => { append: (view: Pusher) => void } }
  page.$getAppWebview().append(pusher)
  pusher.addEventListener('statechange', event => console.log('相机状态', event))
  pusher.addEventListener('error', event => console.warn('相机出错', event))
  pusher.preview()
  // iOS starts with the front camera, whichever was asked for.
  if (facing === 'back' && getPhoneProfile().platform === 'ios')
    pusher.switchCamera()

  return {
    snapshot: () => new Promise((resolve, reject) => pusher.snapshot(({ tempImagePath }) => resolve(tempImagePath), reject)),
    flip: () => pusher.switchCamera(),
    stop: () => pusher.close(),
  }
}
