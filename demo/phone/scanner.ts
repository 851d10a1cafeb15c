/*
 * Plays the phone's code scanner. A scan asks for the camera, then returns the text set by
 * setNextScan or, without one, lets the user pick from the list of codes on an action sheet. A
 * denied camera and a closed sheet both reject with a system failure, in different words.
 */
import type * as Real from '@/platform/scanner'
import { FATHERS_HEALTH_CARD, PRINTED_CODES, SERIAL_NUMBERS } from '../server/data/cast'
import { offerControls, phoneState, systemFailure } from './controls'
import { askUser } from './permissions'

const REGISTER = 'https://kestova.example/mobile/shareApi/register'

/** What there is to scan in the demo's world. The back end knows each of these. */
export const demoCodes = {
  organization: { label: '机构授权码（松鹤健康管理中心）', text: `${REGISTER}/SH6602?inviteType=3` },
  inviter: { label: '陈建国的邀请码', text: `${REGISTER}/13800000001?inviteType=1` },
  specialInviter: { label: '林秀英的专属邀请码', text: `${REGISTER}/13800000002?inviteType=2` },
  clockIn: { label: '活动签到码', text: 'clockIn:morning-walk' },
  device: { label: '人体成分分析仪的二维码', text: '{"scan_id":"S20260301","device_id":"BCA-0815"}' },
  freeMeter: { label: '一台未绑定的血糖仪', text: SERIAL_NUMBERS.free },
  butlersMeter: { label: '管家绑定的血压计', text: SERIAL_NUMBERS.butlers },
  fathersMeter: { label: '陈建国的血压计', text: SERIAL_NUMBERS.fathers },
  strangersMeter: { label: '他人绑定的血糖仪', text: SERIAL_NUMBERS.strangers },
  mattress: { label: '智能床垫的二维码', text: `IMEI:867530042650652,SN:${SERIAL_NUMBERS.mattress}` },
  tongueCode: { label: '一张舌诊兑换卡', text: PRINTED_CODES.tongue },
  screeningCode: { label: '一张防癌预警兑换卡', text: PRINTED_CODES.screening },
  healthCardCode: { label: '陈建国的 Vantor 兑换码', text: FATHERS_HEALTH_CARD },
  nonsense: { label: '一个无关的二维码', text: '今天天气真好' },
}

/**
 * null means that nothing is prepared and the list is offered.
 */
const scanner = phoneState('scanner', () => ({ next: null as string | null }))

async function chooseCode() {
  const codes = Object.values(demoCodes)
  // A closed sheet rejects; turning that into undefined lets the check below report it as a
  // cancelled scan.
  const choice = await uni.showActionSheet({ title: '演示：选择要扫描的二维码', itemList: codes.map(code => code.label) }).catch(() => undefined)
  if (!choice)
    throw systemFailure('scanCode', 'cancel')
  // The labels were taken from the same array in the same order, so tapIndex fits it.
  return codes[choice.tapIndex].text
}

export const openScanner: typeof Real.openScanner = async () => {
  if (!askUser('camera'))
    throw systemFailure('scanCode', 'function_not_exist')
  // An empty string counts as a prepared scan, because ?? falls through to the list only for null.
  const result = scanner.next ?? await chooseCode()
  // A prepared text serves one scan; the next one offers the list again.
  scanner.next = null
  return { errMsg: 'scanCode:ok', result }
}

/** `demo.setNextScan('any text')`: the next scan reads this and offers no list. */
export function setNextScan(text: string) {
  scanner.next = text
}

offerControls({ setNextScan })
