/*
 * Runs the upgrade composable inside a mounted page against a simulated watch, back end and phone,
 * and checks toasts, dialogs, navigation, status flags and the state the watch ends in. The tests
 * open the page through openList, which connects the watch, offers it a small release and hands
 * back helpers that act as the user. Time is moved on by runFor and runUntil, so the upgrade runs
 * in the background while a test looks at it or disturbs it through the demo switches. Order
 * matters: a disturbance has to be in place before the step it is meant to hit.
 */
import type { WearOtaOptions } from './useWearOta'
import type { RevocableModal } from '@/hooks/useModalPromise'
import { describe, expect, it } from 'vitest'
import { shallowRef } from 'vue'
import { STRANDED_ADVICE } from '@/bluetooth/strandedWatches'
import { WatchConnectState } from '@/domain/watch/connectState'
import { handleHide, handleShow } from '@/services/lifecycle'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { linkTo } from '~demo/devices/central'
import { dropNow, dropUpgradeAt, setBluetooth } from '~demo/devices/switches'
import { failDownloads } from '~demo/phone/files'
import { setSystem } from '~demo/phone/profile'
import { isPageGuarded, isScreenKeptOn } from '~demo/phone/screen'
import { firmwareImage, firmwareReleases } from '~demo/server/watch/firmware'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { recordWrites, runFor, runUntil, showApp, startWithWatch } from '~tests/unit/watches'
import { useWearOta } from './useWearOta'

const NOTHING_NEW = '当前已是最新版本'

/** The list of a watch that has connected, as a page holds it. */
async function openList(model: string, options: Partial<WearOtaOptions> = {}) {
  const watch = startWithWatch(model)
  // Small, so that no test takes long.
  firmwareReleases.push({ models: [model], version: model === 'X3' ? '02.00.01.00' : '2.0.0.1', image: firmwareImage(model, 5000) })
  await showApp()
  const page = mountPage(() => {
    const popupRef = shallowRef<RevocableModal>()
    const dialog = attachDialog(popupRef)
    const status = useWatchStatusStore()
    return { dialog, ota: useWearOta({ deviceType: model, deviceLabel: '手表', isConnected: () => status.isConnected, popupRef, ...options }) }
  })
  const { dialog, ota } = page.state

  // Clearing the toasts first means that later expectations see only what came after this tap. The
  // handler is not awaited, since it stays pending for as long as its dialog or the upgrade lasts.
  async function tapRow() {
    host.toasts.length = 0
    void ota.handleOtaUpgrade()
    await runFor(100)
  }
  // Waits for the offer, so that the tap leads straight to the question. Returns once the question
  // is confirmed, not when the upgrade has ended.
  async function start() {
    await runUntil(() => ota.isNewFirmwareVersion.value)
    await tapRow()
    expect(await dialog.tap('确定')).toBe('全程需要20～30分钟\n是否确认升级')
  }
  const isConnected = () => useWatchStatusStore().isConnected
  return { ...page, watch, ota, dialog, tapRow, start, isConnected }
}

/**
 * Both values are true while an upgrade runs, and both are false before and after it.
 */
const atRest = () => [useWatchStatusStore().isupgrade, isScreenKeptOn()]

describe('an upgrade', () => {
  it.each(['T1', 'J2203', 'Q3', 'X3'])('takes a %s to its new firmware, and connects it again', async (model) => {
    const { watch, ota, dialog, start, tapRow, isConnected } = await openList(model)
    const before = watch.version
    await start()
    await runUntil(() => ota.showTransferProgress.value)
    // The badge has to be gone here, because it is withheld while an upgrade runs even though the
    // offer itself is still held.
    expect([ota.isNewFirmwareVersion.value, ota.otaProgressVisible.value, ...atRest()]).toEqual([false, true, true, true])
    // Percentages are taken at each poll, but only while the text speaks of sending, since other
    // stages have views of their own.
    const shown: number[] = []
    await runUntil(() => {
      if (ota.otaProgressText.value.startsWith('正在发送升级数据'))
        shown.push(ota.otaProgressPercent.value)
      return dialog.visible.value
    })
    // More than five different values show that the bar really moves. Comparing with a sorted copy
    // shows that it never goes back: 10, 10, 12 passes, 12, 10 does not.
    expect(new Set(shown).size).toBeGreaterThan(5)
    expect(shown).toEqual([...shown].sort((a, b) => a - b))
    expect(watch.version).not.toBe(before)
    // The dialog is already open at this point, so this also proves that the overlay, the flag and
    // the screen are reset before the user is told.
    expect([ota.otaProgressVisible.value, ...atRest()]).toEqual([false, false, false])

    expect(await dialog.tap('我知道了')).toBe('您好，在线升级已经完成，等待手表重启成功后即可正常使用，感谢您的配合！')
    await runUntil(isConnected)
    // The health tab opens only because the dialog was confirmed. The event below carries the
    // label under which Bluetooth was reserved.
    expect(host.navigations).toEqual(['switchTab /pages/health/index'])
    expect(host.events).toContainEqual({ name: 'watch-bluetooth-connect', payload: { source: `${model}.OTA.success` } })
    // The new link starts a new check. Its answer now equals the installed version, so the tap
    // finds nothing to offer.
    await runUntil(() => !ota.isLoadingFirmwareVersion.value)
    await tapRow()
    expect([toastTexts(), ota.isNewFirmwareVersion.value]).toEqual([[NOTHING_NEW], false])
  })

  it('leaves the watch as it was when the package can\'t be had', async () => {
    const { watch, ota, start, isConnected } = await openList('T1')
    const writes = recordWrites(watch)
    failDownloads(404)
    await start()
    // Nothing had been transferred when the download failed, so a toast is expected here and not
    // the dialog about an interrupted installation.
    await runUntil(() => toastTexts().length)
    expect(toastTexts()[0]).toMatch(/^固件下载失败\(HTTP 404\)/)
    // The upgrade lets go of the watch before it fetches the package, so even this early failure
    // has to end with a new connection and a new offer.
    await runUntil(isConnected)
    await runUntil(() => ota.isNewFirmwareVersion.value)
    expect([writes.includes('01'), watch.isInBootLoader, ...atRest()]).toEqual([false, undefined, false, false])
  })

  it('offers a watch that has broken off the rest of its firmware, over a restart', async () => {
    const { watch, dialog, start, ota, tapRow } = await openList('T1')
    dropUpgradeAt(40)
    await start()
    await runUntil(() => dialog.visible.value)
    // A toast would lie over the dialog, also when he has put the phone away meanwhile.
    handleHide()
    handleShow()
    // Bluetooth stays reserved until the dialog is read. Hiding and showing the app must therefore
    // not start a connection whose advice would cover the dialog.
    await runFor(30_000)
    expect(toastTexts()).toEqual([])
    expect(await dialog.tap('我知道了')).toMatch(/^手表可能正在重启或安装固件，请勿重复升级。\n\n/)
    await runFor(30_000)
    expect(toastTexts()).toContain(STRANDED_ADVICE)
    // The offer stands without a link, because the address now comes from the record of the half
    // upgraded watch and not from the back end.
    expect([useWatchStatusStore().isConnected, ota.isNewFirmwareVersion.value, watch.isInBootLoader]).toEqual([false, true, true])

    // For such a watch the tap skips the checks of link, version and battery. The dialog that
    // follows is the one for success, as the version below confirms.
    await tapRow()
    await dialog.tap('确定')
    await runUntil(() => dialog.visible.value)
    await dialog.tap('我知道了')
    await runUntil(() => useWatchStatusStore().isConnected)
    expect([watch.version, ota.isNewFirmwareVersion.value]).toEqual(['2.0.0.1', false])
  })

  it('is not broken off by the way back, unless the user insists', async () => {
    const { ota, start, fire, dialog, unload } = await openList('T1')
    host.pages = [{ route: 'mine' }, { route: 'wear-mgmt' }]
    // True when a handler of the page has swallowed the key, false when the key would leave the
    // page.
    const goBack = () => fire('backPress', { from: 'backbutton' })?.includes(true)
    expect([goBack(), isPageGuarded()]).toEqual([false, false])
    await start()
    await runUntil(() => ota.otaProgressPercent.value > 10)

    // The second press of the key is swallowed at once, while the question itself opens only after
    // a timer.
    expect([isPageGuarded(), goBack()]).toEqual([true, true])
    expect(await dialog.tap('继续升级')).toContain('现在离开会中断升级')
    goBack()
    await runFor(100)
    // The key closes the dialog, too.
    expect([dialog.visible.value, goBack(), dialog.visible.value]).toEqual([true, true, false])
    // The press that closed the question must neither open it again nor count as leaving, so a
    // second later the upgrade still runs and nothing has navigated.
    await runFor(1000)
    expect([dialog.visible.value, ota.isOtaRunning.value, host.navigations]).toEqual([false, true, []])

    // Once closed, the question can be asked again, and this time the other button is chosen.
    goBack()
    await runFor(100)
    await dialog.tap('仍要离开')
    expect(host.navigations).toEqual(['navigateBack 1'])
    // The host merely records the navigation, so the test has to end the page itself. That end is
    // what stops the upgrade.
    unload()
    await runFor(2000)
    expect([ota.isOtaRunning.value, isPageGuarded()]).toEqual([false, false])
  })

  it('asks nobody to stay for it once it has ended', async () => {
    const { ota, start, fire, dialog } = await openList('T1')
    const goBack = () => fire('backPress', { from: 'backbutton' })?.includes(true)
    await start()
    await runUntil(() => ota.otaProgressPercent.value > 10)
    goBack()
    await runFor(100)
    expect(dialog.visible.value).toBe(true)
    // Losing Bluetooth ends the run while the question is open. The question has to vanish with
    // it, and the key has to work normally again.
    setBluetooth(false)
    await runUntil(() => !ota.isOtaRunning.value)
    expect([dialog.visible.value, goBack()]).toEqual([false, false])
  })

  it('is stopped without a word when the page is left, and the watch is asked for again', async () => {
    const { ota, start, unload, dialog } = await openList('T1')
    await start()
    await runUntil(() => ota.otaProgressPercent.value > 30)
    unload()
    // Leaving only asks the engine to stop. Until the run has really ended, the watch still counts
    // as being upgraded.
    expect(atRest()).toEqual([true, true])
    await runFor(2000)
    // The toast can't come from the failed upgrade, which keeps silent after the page is left, so
    // it belongs to the renewed attempt to connect.
    expect([atRest(), dialog.visible.value, toastTexts()]).toEqual([[false, false], false, [STRANDED_ADVICE]])
    expect(host.events.at(-1)).toEqual({ name: 'watch-bluetooth-connect', payload: { source: 'T1.OTA.failure' } })
  })

  it.each([['double backup', '01.02.08'], ['single flash', '2.0.0.1']] as const)('of an X5 with %s leaves a working watch when the page is left', async (kind, version) => {
    const { watch, ota, start, unload, dialog, isConnected } = await openList('X5')
    watch.kind = kind
    // An unknown battery level is refused like a low one, so the tap has to wait until the level
    // has been read.
    await runUntil(() => useWatchStatusStore().powerLevel)
    await start()
    await runUntil(() => ota.otaProgressPercent.value > 30)
    unload()
    await runUntil(isConnected)
    expect([watch.version, watch.isInBootLoader, dialog.visible.value, ...atRest(), toastTexts()]).toEqual([version, false, false, false, false, []])
  })

  it('does not begin once the page has been left', async () => {
    const { watch, start, unload, isConnected } = await openList('T1')
    await start()
    // The page goes right after the confirmation, before the engine has been given the watch. No
    // request for a package may follow, and the watch has to be connected again.
    unload()
    await runFor(30_000)
    expect([isConnected(), watch.isInBootLoader, host.requests.some(({ url }) => url.includes('/firmware/'))]).toEqual([true, undefined, false])
  })

  it('that ends while the app is hidden leaves the watch alone until the next show', async () => {
    const { watch, start, isConnected } = await openList('T1')
    failDownloads('no answer', 'no answer')
    await start()
    await runFor(1000)
    handleHide()
    // The run may take minutes to give up on the download, hence the longer limit. The further 30
    // seconds show that nobody reconnects behind a hidden app.
    await runUntil(() => !atRest()[0], 300_000)
    await runFor(30_000)
    expect(linkTo(watch.mac)).toBeUndefined()
    handleShow()
    await runUntil(isConnected)
  })
})

describe('a tap is refused', () => {
  // Each row holds the model, the expected toast and what spoils the upgrade. The last is a
  // function because it may run only after the page is open and the watch connected.
  it.each<[string, string, () => unknown]>([
    ['T1', '升级中', () => useWatchStatusStore().isupgrade = true],
    ['X3', '当前平台暂不支持设备固件升级', () => setSystem('harmony')],
    ['Q3', '当前平台暂不支持设备固件升级', () => setSystem('android', { uniPlatform: 'mp-weixin' })],
    ['T1', '设备未连接，请重试', () => useWatchStatusStore().connectStatus = WatchConnectState.WAITING],
    ['T1', NOTHING_NEW, () => {}],
    ['T1', '手表电量低于30%，请充电后再进行升级。', () => useWatchStatusStore().powerLevel = 29],
  ])('on a %s with "%s"', async (model, text, spoil) => {
    const { watch, ota, tapRow, dialog } = await openList(model)
    // A release equal to the installed version has to be listed before the check made on opening
    // is answered. Its empty image is never fetched.
    if (text === NOTHING_NEW)
      firmwareReleases.push({ models: [model], version: watch.version, image: new Uint8Array() })
    await runUntil(() => !ota.isLoadingFirmwareVersion.value)
    // Spoiling comes after the check has ended, so the refusal can't be due to a version that is
    // still unknown.
    spoil()
    await tapRow()
    expect([toastTexts(), dialog.visible.value]).toEqual([[text], false])
  })

  it('but not with 30 percent, and upgrades nothing when the user thinks better of it', async () => {
    const { ota, tapRow, dialog } = await openList('T1')
    await runUntil(() => ota.isNewFirmwareVersion.value)
    // The limit is inclusive: 30 passes here, while 29 is refused in the table above.
    useWatchStatusStore().powerLevel = 30
    await tapRow()
    await dialog.tap('取消')
    await runFor(1000)
    expect([ota.isOtaRunning.value, ota.isNewFirmwareVersion.value]).toEqual([false, true])
  })
})

describe('the badge', () => {
  it.each<[string, object, boolean]>([
    ['for any other version, also an older one', { data: { versionCode: '0.9', url: 'https://a/b.zip' } }, true],
    ['not for the watch\'s own', { data: { versionCode: '1.0.3.12', url: 'https://a/b.zip' } }, false],
    ['not without an address', { data: { versionCode: '2.0' } }, false],
  ])('shows %s', async (_, answer, isNew) => {
    const { ota } = await openList('T1')
    // This is early enough after opening, because the page first asks the watch for its version
    // and only then the back end.
    host.intercept = ({ url }) => url.includes('getWatchVersion') ? envelope(answer) : undefined
    await runUntil(() => !ota.isLoadingFirmwareVersion.value)
    await runFor(1000)
    expect([ota.isNewFirmwareVersion.value, toastTexts()]).toEqual([isNew, []])
  })

  it('is not there while no one knows, which is no "newest version" either', async () => {
    const { ota, tapRow, dialog } = await openList('T1')
    host.intercept = ({ url }) => url.includes('getWatchVersion') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
    await runUntil(() => !ota.isLoadingFirmwareVersion.value)
    expect([ota.isNewFirmwareVersion.value, toastTexts()]).toEqual([false, []])
    // A failed check leaves the version unknown, so the tap checks once more. Only this check,
    // which the user has asked for, reports its failure.
    await tapRow()
    await runUntil(() => toastTexts().length)
    expect(toastTexts()).toEqual(['获取最新版本失败，请稍后重试'])

    host.intercept = undefined
    // With the back end answering again, the same tap gets as far as the question, without a new
    // link or page.
    await tapRow()
    await dialog.tap('取消')
    expect(ota.isNewFirmwareVersion.value).toBe(true)
  })

  it('goes with the link, and comes back with it', async () => {
    const { ota } = await openList('T1')
    await runUntil(() => ota.isNewFirmwareVersion.value)
    dropNow()
    // The badge must go soon after the loss, before the automatic reconnection brings a new
    // answer.
    await runFor(100)
    expect(ota.isNewFirmwareVersion.value).toBe(false)
    await runUntil(() => ota.isNewFirmwareVersion.value)
  })

  it('asks without what a tester\'s version has after its dash', async () => {
    const watch = startWithWatch('X5')
    watch.version = '01.02.08-rc1'
    await openList('X5')
    // The wait is itself the check: it ends only when a request carries 01.02.08, the part of
    // 01.02.08-rc1 before the dash.
    await runUntil(() => host.requests.find(({ url, data }) => url.includes('getWatchVersion') && data.versionCode === '01.02.08'))
  })
})
