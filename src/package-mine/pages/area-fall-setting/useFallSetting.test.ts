/*
 * Mounts the page's composable against a simulated server and checks what it shows, saves and
 * tells the user. The signed-in FATHER is the member at index 0 and MOTHER the one at index 1.
 * Only she has saved settings, so he starts with the defaults, and a record of his appears only
 * when a test has saved one.
 */
import type { AlertTarget } from '@/domain/safety/guarding'
import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER, fourGBindingOf, MOTHER } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { fallSettings } from '~demo/server/safety/guarding'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useFallSetting } from './useFallSetting'

const NO_CONTACT = { urgentPhone: null, urgentPhone1: null }

beforeEach(() => {
  for (const id of [FATHER, MOTHER])
    Object.assign(personById(id), fourGBindingOf('ZE12', id))
  // A `fallSwitch` of 1 means off and 0 means on.
  fallSettings.push({ targetUserId: MOTHER, fallSwitch: 1, fallGrade: 7, alertTargets: 'BUTLER' })
  signInAs(FATHER)
})

async function open(index = 0) {
  const { state, show } = mountPage(() => {
    const page = useFallSetting()
    return { ...page, popup: attachDialog(page.dialog) }
  })
  // The index can choose a member only once the list is there. After that the answers of the
  // chosen one are awaited.
  await vi.waitUntil(() => state.members.value.length)
  state.index.value = index
  await vi.waitUntil(() => state.isReady.value)
  return { ...state, show }
}

const savedOf = (id: number) => fallSettings.find(({ targetUserId }) => targetUserId === id)

it('shows the alarm as on, whether its state comes as a number or as a text', async () => {
  Object.assign(fallSettings.find(({ targetUserId }) => targetUserId === MOTHER)!, { fallSwitch: '0' })
  expect((await open(1)).form.isOn).toBe(true)
})

it('shows and saves only what belongs to the chosen member', async () => {
  const page = await open()
  // An edit that is not saved. It must be gone when the page comes back to this member.
  page.form.grade = 2
  page.index.value = 1
  // Read in the same tick as the switch: the form already holds the defaults, neither the edited
  // grade 2 nor the other member's 7.
  expect([page.isReady.value, page.form]).toEqual([false, { isOn: true, targets: ['EMERGENCY'], grade: 4 }])
  await vi.waitUntil(() => page.isReady.value)
  expect(page.form).toEqual({ isOn: false, targets: ['BUTLER'], grade: 7 })

  host.intercept = ({ url }) => url.endsWith('fall/info') ? envelope({ code: 500 }) : undefined
  page.index.value = 0
  await vi.waitUntil(() => page.status.value === 'failed')
  expect([page.isReady.value, page.form.grade]).toEqual([false, 4])
  host.intercept = undefined
  await page.retry()
  expect(page.isReady.value).toBe(true)
  await page.save()
  // Grade 4 is the default, so neither the dropped edit nor the grade of the other member has
  // slipped into the save.
  expect([savedOf(FATHER), savedOf(MOTHER)]).toMatchObject([{ fallSwitch: 0, fallGrade: 4, alertTargets: 'EMERGENCY' }, { fallGrade: 7 }])
  expect(toastTexts().at(-1)).toBe('保存成功')
})

it.each<[string, number, object, AlertTarget[], string]>([
  ['a member without a contact', MOTHER, NO_CONTACT, ['EMERGENCY'], '已保存，但告警尚未生效'],
  ['a member without a contact, but with a butler', MOTHER, NO_CONTACT, ['EMERGENCY', 'BUTLER'], '保存成功'],
  ['a member without a butler', MOTHER, { userId: 0 }, ['BUTLER'], '已保存，但告警尚未生效'],
  ['the user without a butler', FATHER, { userId: 0 }, ['EMERGENCY', 'BUTLER'], '保存成功'],
])('warns of %s, keeps all who are to be told, and does not claim more than an alarm can do', async (_, id, lack, targets, told) => {
  Object.assign(personById(id), lack)
  const page = await open(id === MOTHER ? 1 : 0)
  Object.assign(page.form, { isOn: true, targets })
  // The save waits for the notice to be closed, so the tap has to run beside it. Awaiting the save
  // alone would never end.
  await Promise.all([page.save(), page.popup.tap('我知道了')])
  // The targets are saved as chosen, also those who can't be told yet.
  expect(savedOf(id)).toMatchObject({ fallSwitch: 0, alertTargets: targets.join() })
  expect(toastTexts()).toEqual([told])
})

it('leads the user to what he has to set up himself, and saves nothing', async () => {
  Object.assign(personById(FATHER), NO_CONTACT)
  const page = await open()
  await Promise.all([page.save(), page.popup.tap('去设置')])
  expect(host.navigations).toEqual(['navigateTo /package-health-self/pages/improve-user-info/index'])

  page.form.targets = []
  await page.save()
  // The single toast comes from the second try. The first one only led to the other page, and
  // neither has left a record.
  expect([toastTexts(), savedOf(FATHER)]).toEqual([['至少选择一个提醒对象'], undefined])
})
