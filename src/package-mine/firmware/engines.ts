import type { OtaEngine } from '@/bluetooth/driver/ota'
import type { NativeOta } from '#phone/nativeOta'
import { refuseOta, registerOtaEngines } from '@/bluetooth/driver/ota'
import { x3Ota, yhOta } from '#phone/nativeOta'
import { startT1Ota, stopT1Ota } from './t1'
import { startVeepooOta, stopVeepooOta } from './veepoo'

function nativeEngine(findModule: () => NativeOta | undefined): OtaEngine {
  const hand = (call: keyof NativeOta) => (options = {}) => {
    const module = findModule()
    if (!module)
      return refuseOta(options)
    module[call](options)
    return true
  }
  return { start: hand('startOTAByJs'), stop: hand('stopOTAByJs') }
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
