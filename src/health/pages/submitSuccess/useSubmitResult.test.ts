import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useSubmitResult } from './useSubmitResult'

const open = (query: Record<string, string>) => mountPage(useSubmitResult, query).state
const foodImageList = '["a.png","b.png"]'

it('shows a meal\'s foods in place of its photos, else the first photo', () => {
  const list = encodeURIComponent(JSON.stringify([{ foodName: '鸡蛋', quantity: 3, kcal: 70.1, grams: 50 }]))
  expect(open({ type: '8', mealType: '7', list, foodImageList }).result.value).toMatchObject({ heading: '加餐', items: [{ amount: '210.3 千卡·150克' }], photo: undefined })
  expect(open({ type: '21', time: '今天', list: '{', foodImageList }).result.value).toMatchObject({ heading: '今天', items: [], photo: 'a.png' })
})

it('rounds a night up to whole minutes, and has no time row for it', () => {
  const { rows } = open({ type: '18', time: '今天', startTime: '2026-03-08 23:10:30', endTime: '2026-03-09 06:15:00' }).result.value
  expect(rows!.slice(2)).toEqual([{ label: '睡眠时长', value: '7小时05分钟' }])
})

it.each([
  [{ type: '10', value: '72' }, { type: '10', value: '150' }],
  [{ type: '11', value: '36.6' }, { type: '11', value: '38.9' }],
  [{ type: '11', value: '36.6' }, { type: '11', value: '34.2' }],
  [{ type: '12', value: '98' }, { type: '12', value: '86' }],
  [{ type: '13', value: '16' }, { type: '13', value: '30' }],
  [{ type: '4', uricAcid: '320' }, { type: '4', uricAcid: '560' }],
  [{ type: '5', tc: '4.6', hdl: '1.3' }, { type: '5', tc: '4.6', hdl: '1.3', ldl: '4.9' }],
])('praises for %j, and not for %j', (normal, abnormal) => {
  expect([normal, abnormal].map(query => !!open(query).result.value.isAbnormal)).toEqual([false, true])
})

it.each([
  ['3', '体重打卡', ['redirectTo /health/pages/weigthDetailManagerList/weigthDetailManagerList?type=3&userId=7']],
  ['13', '呼吸率打卡', ['redirectTo /health/pages/dataDetailManagerList/dataDetailManagerList?type=13&userId=7']],
  ['20', '运动打卡', ['navigateBack 1']],
  ['21', '健康打卡', ['navigateBack 1']],
  ['19', '饮水打卡', []],
])('shares type %s as "%s", and leads to its records', (type, title, navigations) => {
  host.pages = [{ route: 'health/pages/healthClockIn/healthClockIn' }, { route: 'result' }]
  const page = open({ type, userId: '7' })
  page.openRecords()
  expect(host.navigations).toEqual(navigations)
  expect(page.shareCard()).toMatchObject({ title, path: expect.stringContaining(`index=${type}&`) })
})
