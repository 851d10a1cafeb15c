import { expect, it } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { mayUpgradeHere, progressView } from './rules'

it.each([
  ['an Android app', 'android', 'app', 'T1 Q2 X3 Q3 X5 et620'],
  ['an iOS app', 'ios', 'app', 'T1 Q2 X3 Q3 X5 et620'],
  ['an app on HarmonyOS', 'harmony', 'app-harmony', 'T1 Q2'],
  ['WeChat', 'android', 'mp-weixin', 'T1 Q2 Q3 X5 et620'],
  ['a browser', 'android', 'web', 'T1 Q2'],
] as const)('upgrades in %s what its engines can', (_, system, uniPlatform, models) => {
  setSystem(system, { uniPlatform })
  expect(['T1', 'Q2', 'X3', 'Q3', 'X5', 'et620'].filter(mayUpgradeHere).join(' ')).toBe(models)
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
