/*
 * Checks the profile form, first its rules alone and then the whole page with loading, avatar
 * upload and saving. The page tests sign in a demo user, make chosen requests fail through
 * `host.intercept`, and compare what was sent, told and opened.
 */
import dayjs from 'dayjs'
import { expect, it, vi } from 'vitest'
import { FATHER, personById, profileOf } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { profileFormOf, profileProblem, trimmed } from './profileForm'
import { useImproveUserInfo } from './useImproveUserInfo'

/**
 * The birthday of somebody who turns fourteen in `days` days: 0 is just old enough, 1 is a day too
 * young.
 */
const fourteenth = (days: number) => dayjs().subtract(14, 'year').add(days, 'day').format('YYYY-MM-DD')
/**
 * The bodies of the profile updates in the order sent, refused ones included.
 */
const updates = () => host.requests.filter(({ url }) => url.endsWith('customer/user/update')).map(({ data }) => data)

/**
 * Waits for the first load to end, whether it succeeded or failed.
 */
async function openForm(query?: Record<string, string>) {
  signInAs(FATHER)
  const { state } = mountPage(useImproveUserInfo, query)
  await vi.waitUntil(() => state.status.value !== 'loading')
  return state
}

// The rows spoil one complete profile. Those with two faults fix the order: name before birthday,
// height before weight, history before contact. '10000000000' passes because the second digit is
// free, and '13800000001 ' equals the user's own phone only once trimmed.
it.each<[object, string]>([
  [{ name: ' ', birthday: '' }, '请输入姓名'],
  [{ birthday: '' }, '请选择出生日期'],
  [{ birthday: fourteenth(1) }, '需要年满14岁才可使用'],
  [{ birthday: fourteenth(0), urgentPhone: '10000000000' }, ''],
  [{ height: '', weight: '' }, '请输入身高'],
  [{ height: '261', weight: '' }, '请输入正确身高'],
  [{ weight: '2.9' }, '请输入正确体重'],
  [{ districtCode: '' }, '请选择所属地区'],
  [{ historyId: [], urgent: '' }, '请选择病史'],
  [{ urgentPhone: '23800000003' }, '请输入正确的紧急联系人手机号'],
  [{ urgentPhone: '13800000001 ', urgentRelation: '' }, '紧急联系人电话不能与本人电话一致'],
])('says of %j: "%s"', (entry, complaint) => {
  expect(profileProblem(trimmed({ ...profileFormOf(profileOf(personById(FATHER))), ...entry }))).toBe(complaint)
})

it('keeps the form through failed uploads and a failed save, and then saves the whole record once', async () => {
  const { form, chooseAvatar, save } = await openForm()
  const { avatarUrl } = personById(FATHER)
  form.value.name = ' 老陈 '
  await chooseAvatar()
  // Three failures in turn: an upload that gives no address, an upload refused with a message, and
  // a save refused after a good upload.
  for (const [path, answer] of [['UploadFileMultiple', { data: [] }], ['UploadFileMultiple', { code: 500, msg: '存储已满' }], ['user/update', { code: 500 }]] as const) {
    host.intercept = ({ url }) => url.endsWith(path) ? envelope(answer) : undefined
    await save()
    expect(host.loading).toBeUndefined()
  }
  host.intercept = undefined
  // Two taps at once: the lock has to swallow the second, or a third update would appear below.
  await Promise.all([save(), save()])

  expect(toastTexts().filter(text => !text.startsWith('系统'))).toEqual(['头像上传失败', '存储已满', '存储已满', '网络异常，请重试', '保存成功'])
  // The first entry is the refused save. The second has the trimmed name, two decimals, and a
  // `userCode` the user never types, which shows that the whole record is sent.
  expect(updates()).toMatchObject([{}, { id: FATHER, name: '老陈', height: '171.00', weight: '74.50', userCode: 'K1001' }])
  expect(personById(FATHER).avatarUrl).not.toBe(avatarUrl)
  expect(host.events.map(({ name }) => name)).toEqual(['updateInfo-health', 'updateInfo-mine', 'refresh-integral', 'refresh-integral-mine'])
})

it('saves nothing before the record has come, and returns to where a binding began', async () => {
  host.intercept = () => envelope({ code: 500 })
  const { form, status, load, save } = await openForm({ from: 'BINDED_WATCH' })
  // Fills in all but the id, so that the missing record and not an incomplete field stops the
  // save.
  Object.assign(form.value, profileFormOf({ ...profileOf(personById(FATHER)), id: undefined }))
  await save()
  expect([status.value, updates()]).toEqual(['failed', []])

  host.intercept = undefined
  // The page under the form is the one to return to after the binding.
  host.pages = [{ route: 'pages/health/index' }, { route: 'form' }]
  await load()
  await save()
  await vi.waitFor(() => expect(host.navigations).toEqual(['switchTab /pages/health/index']))
  expect(toastTexts()).not.toContain('保存成功')
})
