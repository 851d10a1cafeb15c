/*
 * Simulates the phone's camera with still pictures chosen by the open page. startCamera puts the
 * first one into the page's view, and snapshot turns it into a JPEG object URL and moves on to the
 * next; without a document it returns numbered paths instead. The switches lie in shared state, so
 * failNextShot also reaches a camera that is already running.
 */
import type * as Real from '@/platform/camera'
import { imgUrl } from '@/utils/envConfig'
import { offerControls, phoneState, systemFailure } from './controls'
import { askUser } from './permissions'

const camera = phoneState('camera', () => ({ isOn: false, isFront: false, failsNextShot: false, shots: 0 }))

/** What stands before the camera, one thing after the other: whatever the open page wants to see. */
function scenesOfPage() {
  const { route = '', options } = (getCurrentPages().slice(-1)[0] ?? {}) as { route?: string, options?: Record<string, string> }
  if (!route.includes('/takePhotos/'))
    return ['laid_table']
  const [top, under] = ['tongue_top_2', 'tongue_under_2']
  // Direction '1' gives the top alone and '2' the underside alone; any other value gives both, top
  // first.
  return options?.shootingDirection === '1' ? [top] : options?.shootingDirection === '2' ? [under] : [top, under]
}

const addressOf = (scene: string) => `${imgUrl}/camera/${scene}.png`

function show(scene: string, viewId: string) {
  const picture = Object.assign(new Image(), { src: addressOf(scene), alt: '' })
  picture.style.cssText = 'width:100%;height:100%;object-fit:cover'
  document.getElementById(viewId)?.append(picture)
  return picture
}

async function photograph(scene: HTMLImageElement) {
  // Until the picture is decoded, naturalWidth and naturalHeight may be 0 and the canvas would
  // stay empty.
  await scene.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: scene.naturalWidth, height: scene.naturalHeight })
  canvas.getContext('2d')!.drawImage(scene, 0, 0, canvas.width, canvas.height)
  return URL.createObjectURL(await new Promise<Blob>(resolve => canvas.toBlob(blob => resolve(blob!), 'image/jpeg')))
}

export const startCamera: typeof Real.startCamera = ({ viewId, facing }) => {
  Object.assign(camera, { isOn: askUser('camera'), isFront: facing === 'front' })
  const scenes = scenesOfPage()
  const picture = camera.isOn && globalThis.document ? show(scenes[0], viewId) : undefined
  // People see themselves as in a mirror.
  const mirror = () => picture && (picture.style.transform = camera.isFront ? 'scaleX(-1)' : '')
  mirror()
  return {
    async snapshot() {
      const fails = camera.failsNextShot || !camera.isOn
      // Cleared before the throw, so a planned failure costs one shot, while a camera that is off
      // keeps failing.
      camera.failsNextShot = false
      if (fails)
        throw systemFailure('snapshot', 'camera error')
      if (!picture)
        return `/tmp/shot-${++camera.shots}.jpg`
      const shot = await photograph(picture)
      // Turns the list round: [top, under] becomes [under, top], and a third shot shows the top
      // again.
      scenes.push(scenes.shift()!)
      picture.src = addressOf(scenes[0])
      return shot
    },
    flip() {
      camera.isFront = !camera.isFront
      mirror()
    },
    stop() {
      camera.isOn = false
      picture?.remove()
    },
  }
}

export const isCameraOn = () => camera.isOn

/** `demo.failNextShot()` */
export function failNextShot() {
  camera.failsNextShot = true
}

offerControls({ failNextShot })
