import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useWeightCheckIn } from './useWeightCheckIn'
import { indexGroupsOf } from './weightLook'

async function open(userId = FATHER) {
  const page = mountPage(useWeightCheckIn, { userId: String(userId) })
  await vi.waitUntil(() => page.state.detail.value && page.state.cards.value.length)
  return page
}

beforeEach(() => {
  signInAs(FATHER)
})

it('sends a guest to the login page once, and asks nothing', () => {
  host.storage.clear()
  mountPage(useWeightCheckIn, { sharePhone: '13800000001' })
  expect([host.navigations, host.requests]).toEqual([['reLaunch /package-login/pages/login/index'], []])
})

it('offers the scale only to the one whose weight it files', async () => {
  expect([(await open()).state.canMeasure.value, (await open(MOTHER)).state.canMeasure.value]).toEqual([true, false])
})

it('keeps nothing of a weight that is gone when the user comes back', async () => {
  const { state, show } = await open()
  host.intercept = () => envelope({ data: null })
  show()
  await vi.waitUntil(() => !state.cards.value.length)
  expect([state.detail.value, state.photos.tiles[0].url]).toEqual([{}, undefined])
})

it('takes a photo off its tile when the save fails, and saves it at the second try', async () => {
  const { photos } = (await open()).state
  host.intercept = ({ url }) => url.endsWith('addHealthFile') ? envelope({ code: 500, msg: '保存失败' }) : undefined
  await photos.openOrTake(photos.tiles[1])
  expect([photos.tiles[1].url, toastTexts()]).toEqual([undefined, expect.arrayContaining(['保存失败'])])

  host.intercept = undefined
  await photos.openOrTake(photos.tiles[1])
  await vi.waitUntil(() => photos.tiles[1].id)
  expect(photos.tiles[1].url).toContain('/uploaded/')
})

it('opens a scale record by its report and any other as it is', async () => {
  const { cards, openReport } = (await open()).state
  openReport({ ...cards.value[0], upType: 1, pbfId: 7 })
  openReport({ ...cards.value[0], upType: 1, pbfId: null })
  expect(host.navigations).toEqual([expect.stringMatching(/\?pbfId=7$/), expect.stringMatching(/\?bean=.*mearsureTime/)])
})

it('shows the indices only with both groups, and the score without unit or grade', () => {
  const goodList = [{ label: '健康分数', labelValue: 82, labelUnit: '等级', labelLevelName: '标准' }, { label: '基础代谢率', labelValue: 1500, labelUnit: '大卡', labelLevelName: '标准' }]
  expect(indexGroupsOf({ goodList })).toEqual([])
  expect(indexGroupsOf({ attentionList: [], goodList })).toMatchObject([
    { title: '0项特别注意指标' },
    { title: '2项放心指标', rows: [{ unit: '', grade: '' }, { unit: 'kcal', grade: '标准' }] },
  ])
})
