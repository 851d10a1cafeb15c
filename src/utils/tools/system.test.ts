import { expect, it } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { isAndroid, isHarmonyOS, isIOS } from './system'

it.each([
  [{ platform: 'Android' }, 'android'],
  [{ platform: 'mac' }, 'ios'],
  [{ platform: 'devtools', osName: 'iOS' }, 'ios'],
  [{ platform: 'ohos_pc' }, 'harmony'],
  [{ platform: 'android', system: 'OpenHarmony 5.0' }, 'harmony'],
  [{ platform: 'windows' }, 'none'],
])('%o counts as %s', (facts, system) => {
  setSystem('android', { osName: '', system: '', ...facts })
  expect([isAndroid(), isIOS(), isHarmonyOS()]).toEqual(['android', 'ios', 'harmony'].map(name => name === system))
})
