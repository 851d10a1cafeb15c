import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSensorList } from './useSensorList'

it('asks for no sensors without the places, and never leaves those of one place under the name of another', async () => {
  signInAs(FATHER)
  host.intercept = () => envelope({ code: 500 })
  const { state } = mountPage(useSensorList)
  const titles = () => state.sections.value?.map(section => section.title)
  await vi.waitUntil(() => state.status.value === 'failed')
  expect([host.requests.length, toastTexts().at(-1)]).toEqual([1, '获取位置列表失败'])

  host.intercept = undefined
  await state.showPlace()
  expect(state.placeNames.value).toEqual(['全部', '卧室', '厨房'])
  expect(titles()).toEqual(['睡眠', '活动', '求助', '环境'])

  host.intercept = () => envelope({ code: 500 })
  await state.showPlace(2)
  await vi.waitUntil(() => !titles())
  expect([state.status.value, toastTexts().at(-1)]).toEqual(['failed', '获取设备列表失败'])

  host.intercept = undefined
  await state.showPlace()
  expect(titles()).toEqual(['环境'])
})
