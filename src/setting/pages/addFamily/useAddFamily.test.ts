import { beforeEach, expect, it, vi } from 'vitest'
import { MOTHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAddFamily } from './useAddFamily'

const application = { name: '二弟', relationship: '亲属', phone: '13800000004' }
const sent = () => host.requests.filter(({ url }) => url.endsWith('/addFamily')).map(({ data }) => data)

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  signInAs(MOTHER)
})

it('names the first missing field, and can be sent again after a refusal', async () => {
  const { form, save } = mountPage(useAddFamily).state
  for (const filled of [{ name: ' ' }, { name: '二弟' }, { relationship: '亲属' }]) {
    Object.assign(form, filled)
    await save()
  }
  expect(sent()).toEqual([])

  form.phone = '123'
  await expect(save()).rejects.toBeDefined()
  form.phone = application.phone
  await save()
  expect(toastTexts()).toEqual(['请输入称呼', '请选择关系', '请输入手机号', '该手机号尚未注册', '提交成功'])
})

it('applies once and goes back after the toast', async () => {
  host.pages = [{ route: 'family' }, { route: 'form' }]
  const { form, save } = mountPage(useAddFamily).state
  Object.assign(form, application)
  await save()
  await save()
  expect(sent()).toEqual([application])

  vi.advanceTimersByTime(1039)
  expect(host.navigations).toEqual([])
  vi.advanceTimersByTime(1)
  expect(host.navigations).toEqual(['navigateBack 1'])
})
