/*
 * Runs the address form on a mounted page against the demo server, from the checks before sending
 * to leaving the page. The cases cover adding, a failed change that is sent again, and an answer
 * that comes after the page has gone. Stored addresses, toasts and navigations are compared, not
 * just the form.
 */
import { expect, it } from 'vitest'
import { FATHER, personById } from '~demo/server/data/people'
import { addressesOf } from '~demo/server/shop/addresses'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAddressForm } from './useAddressForm'

const newest = () => addressesOf(personById(FATHER)).at(-1)
const region = [{ areaId: 320000, areaName: '江苏省' }, { areaId: 320100, areaName: '南京市' }, { areaId: 320104, areaName: '秦淮区' }]

function openForm(query?: Record<string, string>) {
  signInAs(FATHER)
  // There is a page beneath the form, so leaving has somewhere to go back to.
  host.pages = [{ route: 'list' }, { route: 'form' }]
  return mountPage(useAddressForm, query)
}

it('asks for what is missing, then saves once however often it is tapped, and leaves', async () => {
  const { form, setRegion, save } = openForm().state
  // Each entry brings the next problem to light: a blank name, no number, a number too short, then
  // the missing region.
  for (const entry of [{ receiver: ' ' }, { receiver: '周志强' }, { mobile: '123' }, { mobile: '13900000018' }]) {
    Object.assign(form.value, entry)
    await save()
  }
  setRegion(region)
  await save()
  expect(toastTexts()).toEqual(['请输入收货人', '请输入手机号码', '请输入正确的手机号码', '请选择所在地区', '请输入详细地址，如小区楼栋/乡村名称'])

  form.value.addr = '瞻园路43号'
  const before = addressesOf(personById(FATHER)).length
  // Two taps at once, and a third after the success, add one address between them.
  await Promise.all([save(), save()])
  await save()
  expect(addressesOf(personById(FATHER))).toHaveLength(before + 1)
  expect(newest()).toMatchObject({ receiver: '周志强', areaId: 320104, addr: '瞻园路43号', commonAddr: 0 })
  expect([toastTexts().at(-1), host.events.map(({ name }) => name), host.navigations]).toEqual(['添加成功', ['refres-address'], ['navigateBack 1']])
})

it('keeps what was typed after a failure, and can be sent again', async () => {
  // An address in `bean` turns the form into a change of that address.
  const { form, save } = openForm({ bean: JSON.stringify(newest()) }).state
  form.value.addr = '瞻园路45号'
  // Only the update fails; the other requests go through.
  host.intercept = ({ url }) => url.includes('updateAddr') ? { statusCode: 500 } : undefined
  // `save` passes the failure on after telling the user.
  await expect(save()).rejects.toBeDefined()
  expect([toastTexts().at(-1), form.value.addr, host.navigations]).toEqual(['修改失败', '瞻园路45号', []])

  host.intercept = undefined
  await save()
  expect([newest()?.addr, toastTexts().at(-1), host.navigations]).toEqual(['瞻园路45号', '修改成功', ['navigateBack 1']])
})

it('closes no other page when the user has gone back before the answer', async () => {
  const { state: { form, save }, unload } = openForm({ bean: JSON.stringify(newest()) })
  form.value.receiver = '老周'
  const saving = save()
  // The page goes while the request is still out: the change is stored, but nothing navigates.
  unload()
  await saving
  expect([newest()?.receiver, host.navigations]).toEqual(['老周', []])
})
