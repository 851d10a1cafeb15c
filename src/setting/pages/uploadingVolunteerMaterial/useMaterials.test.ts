import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { DAUGHTER, personById } from '~demo/server/data/people'
import { child } from '~demo/server/membership/rights/idCards'
import { applications, apply, review } from '~demo/server/membership/rights/volunteers'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMaterials } from './useMaterials'

const stored = { realName: child.realName, idCard: child.idCard, relation: '子女', idCardPortrait: '/1.png', idCardNationalEmblem: '/2.png', userPhoto: '/3.png', serviceSignUrl: '/4.png', commitmentSignUrl: '/5.png', guardianSignUrl: '/6.png' }
const sent = (path: string) => host.requests.filter(({ url }) => url.includes(path))

async function openReviewed(failReason: string | null) {
  signInAs(DAUGHTER)
  apply(personById(DAUGHTER), stored)
  if (failReason)
    review(personById(DAUGHTER), failReason)
  const { data } = await ApiModel.setting.getVolunteerLatestApplicationRecord({ idCard: child.idCard })
  return mountPage(useMaterials, { idCard: child.idCard, data: JSON.stringify(data), quitIndex: '1' }).state
}

it('sends a corrected application with the one picture that is new', async () => {
  const state = await openReviewed('照片不清楚')
  expect(state.failReason.value).toBe('照片不清楚')
  state.removePicture('idCardNationalEmblem')
  await state.submit()
  expect(state.isComplete.value).toBe(false)
  await state.pickPicture('idCardNationalEmblem')

  host.intercept = ({ url }) => url.endsWith('applyVolunteer') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  await state.submit()
  host.intercept = undefined
  await Promise.all([state.submit(), state.submit()])

  expect([sent('upload/').length, sent('applyVolunteer').length]).toEqual([1, 2])
  expect(applications.at(-1)).toMatchObject({ ...stored, idCardNationalEmblem: expect.stringContaining('/uploaded/') })
  expect(toastTexts().at(-1)).toBe('提交成功,待审核')
})

it('wants a guardian\'s signature from a minor', async () => {
  const state = await openReviewed('签名看不清')
  state.clearSignature()
  await state.submit()
  expect([toastTexts(), sent('applyVolunteer')]).toEqual([['请监护人签名'], []])
})

it('only shows what is under review', async () => {
  const state = await openReviewed(null)
  expect([state.isPending.value, state.picturesOf('userPhoto')[0]]).toMatchObject([true, { path: '', placeholder: '/3.png' }])
})
