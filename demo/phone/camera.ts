import type * as Real from '@/platform/camera'
import { imgUrl } from '@/utils/envConfig'
import { offerControls, phoneState, systemFailure } from './controls'
import { askUser } from './permissions'

const camera = phoneState('camera', () => ({ isOn: false, failsNextShot: false, shots: 0 }))

function showMeal(viewId: string) {
  const scene = Object.assign(new Image(), { src: `${imgUrl}/camera/laid_table.png`, alt: '' })
  scene.style.cssText = 'width:100%;height:100%;object-fit:cover'
  document.getElementById(viewId)?.append(scene)
  return scene
}

async function photograph(scene: HTMLImageElement) {
  await scene.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: scene.naturalWidth, height: scene.naturalHeight })
  canvas.getContext('2d')!.drawImage(scene, 0, 0, canvas.width, canvas.height)
  return URL.createObjectURL(await new Promise<Blob>(resolve => canvas.toBlob(blob => resolve(blob!), 'image/jpeg')))
}

export const startCamera: typeof Real.startCamera = ({ viewId }) => {
  camera.isOn = askUser('camera')
  const scene = camera.isOn && globalThis.document ? showMeal(viewId) : undefined
  return {
    async snapshot() {
      const fails = camera.failsNextShot || !camera.isOn
      camera.failsNextShot = false
      if (fails)
        throw systemFailure('snapshot', 'camera error')
      return scene ? photograph(scene) : `/tmp/shot-${++camera.shots}.jpg`
    },
    stop() {
      camera.isOn = false
      scene?.remove()
    },
  }
}

export const isCameraOn = () => camera.isOn

/** `demo.failNextShot()` */
export function failNextShot() {
  camera.failsNextShot = true
}

offerControls({ failNextShot })
