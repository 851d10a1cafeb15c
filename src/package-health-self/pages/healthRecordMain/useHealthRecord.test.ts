import { expect, it, vi } from 'vitest'
import { DAUGHTER, FATHER, personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBaseInfo } from '../healthBaseInfo/useBaseInfo'
import { useHealthRecord } from './useHealthRecord'

it('opens the forms only with the record that came last', async () => {
  signInAs(FATHER)
  host.intercept = () => envelope({ code: 500 })
  const { rows } = mountPage(useHealthRecord, { userId: 'me' }).state
  const tap = (title: string) => rows.value.find(row => row.title === title)!.open!()
  for (const title of ['基础信息', '既往病史'])
    await tap(title)
  expect([rows.value[0].value, host.navigations]).toEqual(['加载失败', []])

  host.intercept = undefined
  await Promise.all([tap('既往病史'), tap('基础信息')])
  expect(rows.value[0].value).toBe('已完善')
  expect(host.navigations).toEqual([expect.stringMatching(/medical-history\/index\?params=.*147%2C154/)])
})

it('keeps the base info through a failed save, and then saves it once', async () => {
  signInAs(DAUGHTER)
  host.pages = [{ route: 'hub' }, { route: 'form' }]
  const { form, save, setRegion } = mountPage(useBaseInfo, { userInfo: JSON.stringify(personById(DAUGHTER)), userId: String(DAUGHTER) }).state
  Object.assign(form.value, { name: ' 陈晓雯 ', waistline: '72' })
  setRegion([{ areaId: 310000, areaName: '上海市' }])
  host.intercept = ({ url }) => url.endsWith('user/update') ? envelope({ code: 500 }) : undefined
  await save()
  expect([toastTexts().at(-1), form.value.waistline, host.navigations]).toEqual(['保存失败', '72', []])

  host.intercept = undefined
  await Promise.all([save(), save()])
  await save()
  expect(personById(DAUGHTER)).toMatchObject({ name: '陈晓雯', waistline: 72, province: '上海市', city: '', districtCode: '' })
  expect(host.events.map(({ name }) => name)).toEqual(['updateInfo-health', 'updateInfo-mine', 'updateInfo-healthRecord'])
  await vi.waitFor(() => expect(host.navigations).toEqual(['navigateBack 1']))
})
