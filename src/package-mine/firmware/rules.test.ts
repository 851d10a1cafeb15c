import { expect, it, vi } from 'vitest'
import { packWithout } from '~demo/phone/plugin'
import { setSystem } from '~demo/phone/profile'
import { mayUpgradeHere, progressView } from './rules'

it.each([
  ['an Android app', 'android', 'app', '', 'T1 Q2 X3 Q3 X5 et620'],
  ['an iOS app without a module', 'ios', 'app', 'yh-ota', 'T1 Q2 X3 X5 et620'],
  ['an app without a library', 'android', 'app', 'Rcsp', 'T1 Q2 X3 Q3'],
  ['an app on HarmonyOS', 'harmony', 'app-harmony', '', 'T1 Q2'],
  ['WeChat', 'android', 'mp-weixin', '', 'T1 Q2 X5 et620'],
] as const)('upgrades in %s what its engines can', (_, system, uniPlatform, missing, models) => {
  setSystem(system, { uniPlatform })
  packWithout(missing)
  expect(['T1', 'Q2', 'X3', 'Q3', 'X5', 'et620'].filter(mayUpgradeHere).join(' ')).toBe(models)
})

it('offers no upgrade whose key the app lacks', () => {
  vi.stubEnv('VITE_T1_FIRMWARE_KEY', '')
  expect(['T1', 'Q3'].filter(mayUpgradeHere)).toEqual(['Q3'])
  vi.unstubAllEnvs()
})

it.each([
  [{}, false, 0, '正在连接设备并进入升级模式...'],
  [{ stage: 'download', progress: 50 }, false, 0, '正在下载并校验升级文件...'],
  [{ stage: 'uboot', progress: 12.9 }, true, 12, '正在发送引导升级数据12%'],
  [{ stage: 'firmware', progress: 130 }, true, 100, '正在发送升级数据100%'],
  [{ stage: 'firmware', status: 'confirmed', progress: 100 }, true, 100, '固件传输完成，正在等待设备重启...'],
] as const)('shows %j', (report, showsBar, percent, text) => {
  expect(progressView(report)).toEqual({ showsBar, percent, text })
})
