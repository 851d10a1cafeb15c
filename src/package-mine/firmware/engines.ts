import type { OtaEngine } from '@/bluetooth/driver/ota'
import type { NativeOta } from '#phone/nativeOta'
import { refuseOta, registerOtaEngines } from '@/bluetooth/driver/ota'
import { x3Ota, yhOta } from '#phone/nativeOta'
import { startT1Ota, stopT1Ota } from './t1'
import { startVeepooOta, stopVeepooOta } from './veepoo'

function ignore() {}

function nativeEngine(findModule: () => NativeOta | undefined): OtaEngine {
  return {
    start(options) {
      const { deviceId, firmwareUrl, onProgress = ignore, onSuccess = ignore, onFail = ignore } = options
      const module = findModule()
      module?.startOTAByJs({ deviceId, firmwareUrl }, onProgress, onSuccess, onFail)
      return module ? true : refuseOta(options)
    },
    stop(options = {}) {
      const { onSuccess = ignore, onFail = ignore } = options
      const module = findModule()
      module?.stopOTAByJs(onSuccess, onFail)
      return module ? true : refuseOta(options)
    },
  }
}

/** Makes them known to the drivers, as long as the app runs. */
export function provideOtaEngines() {
  registerOtaEngines({
    t1: { start: startT1Ota, stop: stopT1Ota },
    yhOta: nativeEngine(yhOta),
    x3Ota: nativeEngine(x3Ota),
    veepoo: { start: startVeepooOta, stop: stopVeepooOta },
  })
}
