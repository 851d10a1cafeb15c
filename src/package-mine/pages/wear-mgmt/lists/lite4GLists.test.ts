/*
 * Checks the 4G tables through the real hook: a settings record goes in as the server's answer,
 * and the rows' texts and the addresses they open come out.
 */
import type { Lite4GSettings } from '@/domain/watch/lite4G'
import { expect, it } from 'vitest'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useLite4GFeatures } from '../useLite4GFeatures'
import { lite4GLists } from './lite4GLists'

async function rowsFor(model: string, record: Lite4GSettings | null) {
  // Has to be set before mounting, so that the list's first request already gets the record.
  host.intercept = () => envelope({ data: record })
  const { cards } = mountPage(() => useLite4GFeatures(lite4GLists[model]!)).state
  // A timer fires after the pending promise callbacks, by which time the answer has reached the
  // rows.
  await new Promise(resolve => setTimeout(resolve))
  return (label: string) => cards.value.flat().find(row => row.label === label)
}

// In most of these fields 0 or '0' means on, while the safe area and the fall alarm are on at 1. A
// null record reads as off.
it.each<[string, string, Lite4GSettings | null, string]>([
  ['X2', '勿扰模式', { disturb: 0, noonDisturb: '0' }, '全天/午休勿扰已启动'],
  ['X2', '勿扰模式', { disturb: 0, noonDisturb: 1 }, '全天勿扰已启动'],
  ['X2', '勿扰模式', { noonDisturb: '0' }, '午休勿扰已启动'],
  ['X2', '勿扰模式', null, '已关闭'],
  ['A2', '用药提醒', { medicine: [{ state: 1 }, { state: 0 }] }, '已开启'],
  ['A2', '用药提醒', { medicine: [] }, '已关闭'],
  ['H18', '心率预警提醒', { heartRate: { state: 0 } }, '已关闭'],
  ['ZE12', '安全区域设置', { geofenceStatus: 0 }, '已关闭'],
  ['ZE12', '跌倒告警', { fallAlertStatus: '1' }, '已开启'],
])('the list of the %s says of %s, for %j: %s', async (model, label, record, status) => {
  expect((await rowsFor(model, record))(label)?.status).toBe(status)
})

it('opens a page with what the record holds, and the heart-rate page of the model', async () => {
  const heartRate = [{ high: 120, low: 50, state: 0 }]
  ;(await rowsFor('T2', { heartRate }))('心率预警提醒')?.tap?.()
  ;(await rowsFor('H19', {}))('心率预警提醒')?.tap?.()
  ;(await rowsFor('X2', { temp: null }))('体温预警提醒')?.tap?.()
  // Values that the record lacks arrive as [] or {}, so the pages get the shape they parse.
  expect(host.navigations.map(decodeURIComponent)).toEqual([
    `navigateTo /package-mine/pages/wear-mgmt/4G/hr-warning?hrBean=${JSON.stringify(heartRate)}`,
    'navigateTo /package-mine/pages/wear-mgmt/4G/hr-warning-new?hrBean=[]',
    'navigateTo /package-mine/pages/wear-mgmt/4G/temp-warning?tempBean={}',
  ])
})
