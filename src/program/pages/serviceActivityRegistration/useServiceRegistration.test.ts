import { afterEach, expect, it, vi } from 'vitest'
import { ApplicationType } from '@/domain/activities/serviceActivity'
import { recordsOf, serviceActivities } from '~demo/server/activities/serviceActivities'
import { FATHER, personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useServiceRegistration } from './useServiceRegistration'

function openForm() {
  signInAs(FATHER)
  host.pages = ['list', 'detail', 'form'].map(route => ({ route }))
  const [{ id, activityStartTime, activityEndTime }] = serviceActivities
  return mountPage(useServiceRegistration, { userId: String(FATHER), activityType: '2', data: JSON.stringify({ id, activityStartTime, activityEndTime }) }).state
}

afterEach(() => void vi.useRealTimers())

it('signs a volunteer up once, and goes back to the list', async () => {
  const { form, submit } = openForm()
  expect(host.titles).toEqual(['志愿者报名'])
  expect(form).toEqual({ name: '陈建国', age: '68' })

  Object.assign(form, { name: ' ', age: '' })
  await submit()
  form.name = '陈建国'
  await submit()
  form.age = '68'
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await Promise.all([submit(), submit()])
  await submit()
  await vi.advanceTimersByTimeAsync(1040)

  expect(toastTexts()).toEqual(['请填写姓名', '请填写年龄', '提交成功'])
  expect(host.navigations).toEqual(['navigateBack 2'])
  expect(recordsOf(personById(FATHER), ApplicationType.Volunteer)[0]).toMatchObject({ activityName: serviceActivities[0].name, reviewStatus: 0 })
})

it.each([
  [envelope({ code: 500, msg: '人数已满' }), '人数已满'],
  [envelope({ code: 500, msg: '' }), '提交失败'],
  [{ errMsg: 'request:fail' }, '网络错误'],
])('says why a sign-up failed, and takes another try (%#)', async (answer, text) => {
  const { submit } = openForm()
  host.intercept = ({ url }) => url.endsWith('/insert') ? answer : undefined
  await submit()
  host.intercept = undefined
  await submit()
  expect(toastTexts()).toEqual([text, '提交成功'])
})
