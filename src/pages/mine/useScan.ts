/*
 * Scans a code and acts on its kind: clocking in, refusing it, or opening the device page. Closing
 * the scanner shows the tab again, so a mark in globalData tells that show to skip its reload.
 */
import { onHide, onShow } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { kindOfCode } from '@/domain/account/scannedCode'
import { globalData } from '@/store/globalData'
import { openPage } from '@/utils/route'
import { scanCode } from '@/utils/scanCode'
import { toast } from '@/utils/toast'

const CLOCK_IN_TEXTS: Record<string, string> = { 1: '签到成功', 2: '签退成功', 3: '打卡成功' }

async function clockIn(code: string) {
  try {
    const { data } = await ApiModel.main.activityClockIn({ code })
    const text = CLOCK_IN_TEXTS[data?.clockInType]
    // A type outside the table gives no toast.
    if (text)
      toast(text, { icon: 'success' })
  }
  catch (failure) {
    console.warn('打卡失败', failure)
  }
}

export function useScan() {
  let isCovered = false
  onHide(() => isCovered = true)
  onShow(() => isCovered = false)

  return async function scan() {
    globalData.unRefreshOnShow = true
    const text = await scanCode()
    // A scanner that never covered the page brings no show, and the mark would swallow a later one.
    if (!isCovered)
      globalData.unRefreshOnShow = false
    // No text came back, so nothing is opened. The mark stays if the page was covered, for the
    // show that follows.
    if (text === undefined)
      return

    const kind = kindOfCode(text)
    if (kind === 'clockIn')
      return clockIn(text)
    if (kind === 'unknown')
      return toast('二维码无效')
    // Coming back from the device page should reload the tab.
    globalData.unRefreshOnShow = false
    // The device page parses its query twice.
    openPage('/setting/pages/deviceUserInfo/deviceUserInfo', { deviceInfo: JSON.stringify(text) })
  }
}
