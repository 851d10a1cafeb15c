import { expect, it, vi } from 'vitest'
import { APPLY_TYPE } from '@/domain/membership/volunteers'
import { DAUGHTER, personById } from '~demo/server/data/people'
import { child, daughter } from '~demo/server/membership/rights/idCards'
import { applications, apply, review } from '~demo/server/membership/rights/volunteers'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useVolunteerRegistration } from './useVolunteerRegistration'

const sent = (path: string) => host.requests.filter(({ url }) => url.includes(path))
const requestHandedOn = () => JSON.parse(new URLSearchParams(host.navigations.at(-1)!.split('?')[1]).get('jsonStr')!)

async function openForm(query: Record<string, string> = {}) {
  signInAs(DAUGHTER)
  const page = mountPage(useVolunteerRegistration, query)
  await vi.waitUntil(() => page.state.isReady.value)
  return page
}

it('hands a child\'s registration on with the guardian\'s signature, once the documents have come', async () => {
  const { state, show } = await openForm()
  Object.assign(state.form, { realName: child.realName, idCard: child.idCard, relation: '子女' })
  for (const name of ['idCardPortrait', 'idCardNationalEmblem', 'userPhoto']) {
    await state.submit()
    await state.pickPicture(name)
  }
  await state.submit()
  expect(toastTexts()).toEqual(['请上传身份证头像面', '请上传身份证国徽面', '请上传证件照', '请监护人签名'])

  state.openSignaturePage()
  uni.setStorageSync('hasSig', true)
  uni.setStorageSync('sigUrl', '/guardian.png')
  show()
  await state.submit()
  expect(requestHandedOn()).toEqual({
    ...{ applyType: APPLY_TYPE.NEW, realName: child.realName, idCard: child.idCard, relation: '子女', serviceSignUrl: '', commitmentSignUrl: '' },
    ...Object.fromEntries(['idCardPortrait', 'idCardNationalEmblem', 'userPhoto', 'guardianSignUrl'].map(field => [field, expect.stringContaining('/uploaded/')])),
  })
})

it('leads nobody to sign documents that have not come', async () => {
  host.intercept = ({ url }) => url.endsWith('getAgreement') ? { errMsg: 'request:fail' } : undefined
  const { state } = await openForm()
  Object.assign(state.form, { applyType: APPLY_TYPE.EXISTING, realName: daughter.realName, idCard: daughter.idCard, certNo: 'Z1' })
  await state.pickPicture('userPhoto')
  expect(state.isComplete.value).toBe(false)
  await state.pickPicture('certificate')
  await state.submit()
  expect(host.navigations).toEqual([])

  host.intercept = undefined
  await state.submit()
  expect(requestHandedOn()).not.toHaveProperty('relation')
  expect(sent('upload/')).toHaveLength(2)
})

it('corrects what a review has turned down, without signing again', async () => {
  const picture = (name: string) => ({ imageUrl: `/${name}.png`, name, remark: '1 KB', fileType: 1 })
  const stored = { applyType: APPLY_TYPE.EXISTING, realName: daughter.realName, idCard: daughter.idCard, certNo: 'Z1', userPhoto: '/1.png', serviceSignUrl: '/2.png', commitmentSignUrl: '/3.png', guardianSignUrl: '', certFiles: [{ imageUrl: '/4.png' }], extraFiles: [picture('a'), picture('b')] }
  apply(personById(DAUGHTER), stored)
  review(personById(DAUGHTER), '编号有误')
  const { state } = await openForm({ idCard: daughter.idCard, name: '旧名' })
  expect([state.failReason.value, state.isEditable.value, state.form.realName]).toEqual(['编号有误', true, daughter.realName])

  await state.addExtraPhoto()
  state.removeExtraPhoto(state.extraPhotos.value[0].slot)
  await state.addExtraPhoto()
  expect(state.extraPhotos.value).toMatchObject([{ name: 'b', path: '/b.png' }, { name: 'photo.png', remark: '1 KB' }])
  state.form.certNo = 'Z2'
  host.intercept = ({ url }) => url.endsWith('applyVolunteer') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  await state.submit()
  host.intercept = undefined
  await state.submit()

  expect(sent('upload/')).toHaveLength(1)
  expect(applications.at(-1)).toMatchObject({ ...stored, certNo: 'Z2', extraFiles: [picture('b'), { name: 'photo.png', imageUrl: expect.stringContaining('/uploaded/') }] })
  expect(toastTexts()).toEqual(['最多只能选择两张图片', '系统繁忙', '提交成功，待审核'])
})
