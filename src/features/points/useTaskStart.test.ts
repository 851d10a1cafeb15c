import { expect, it, vi } from 'vitest'
import { formatNow } from '@/utils/DateUtils'
import { DAUGHTER, FATHER, personById } from '~demo/server/data/people'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { planTaskKindOf } from './taskKinds'
import { useTaskStart } from './useTaskStart'

function openAs(personId: number) {
  signInAs(personId)
  const read = vi.fn()
  return mountPage(() => {
    const { start, dialog } = useTaskStart(read)
    return { start, read, dialog: attachDialog(dialog) }
  }).state
}

it('opens the page of a task, and takes an unknown type for a user-defined kind', async () => {
  const { start } = openAs(FATHER)
  for (const type of [7, 47, 50, 29, 60])
    await start(type)
  expect(host.navigations).toEqual([
    '/health/pages/addBloodManagerNew/addBloodManagerNew?option=5&userId=1001&formType=1',
    '/health/pages/healthClockIn/healthClockIn?index=19&userId=1001&sex=1',
    '/health/pages/addNutrientsClockin/addNutrientsClockinPage?userId=1001&dataType=21&isIntegral=true',
    `/subpage/pages/weekReport/weekReport?deviceType=${personById(FATHER).deviceType}&userId=1001&fromType=1`,
    `/health/pages/addCustomeClockIn/index?userId=1001&type=60&date=${formatNow('YYYY-MM-DD')}`,
  ].map(url => `navigateTo ${url}`))
})

it('opens nothing for the types that have no page', async () => {
  const { start } = openAs(FATHER)
  for (const type of [1, 3, 9, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 27, 32, 38])
    await start(type)
  expect([host.navigations, host.toasts]).toEqual([[], []])
})

it('lets a wearer read a notice right after signing in, and counts it once he has confirmed it', async () => {
  const { start, dialog, read } = openAs(FATHER)
  await start(26)
  expect(read).not.toHaveBeenCalled()
  expect(await dialog.tap('我知道了')).toContain('APP出具尿酸值')
  expect(read.mock.calls).toEqual([[26]])
})

it('asks for a watch only when it is known that there is none', async () => {
  const { start } = openAs(DAUGHTER)
  host.intercept = () => envelope({ code: 500, msg: '服务繁忙' })
  await start(10)
  host.intercept = undefined
  for (const type of [10, 24, 28])
    await start(type)
  expect(toastTexts()).toEqual(['服务繁忙', '请先绑定手表', '请先绑定手表', '请先绑定手表'])
  expect(host.navigations).toEqual([])
})

it('takes the low codes of a plan\'s tasks for kinds of records', async () => {
  signInAs(FATHER)
  const { start } = mountPage(() => useTaskStart(undefined, planTaskKindOf)).state
  for (const code of [5, 6, 7, 9, 23, 38, 39, 8, 22, 46, 33, 27, '8'])
    await start(code)
  const clockIn = (query: string) => `navigateTo /health/pages/healthClockIn/healthClockIn?${query}`
  const userDefined = (type: number) => `navigateTo /health/pages/addCustomeClockIn/index?userId=1001&type=${type}&date=${formatNow('YYYY-MM-DD')}`
  expect(host.navigations).toEqual([
    'navigateTo /health/pages/addBloodManagerNew/addBloodManagerNew?option=5&userId=1001&formType=1',
    clockIn('index=8&userId=1001&formType=1'),
    clockIn('index=22&userId=1001&formType=1'),
    clockIn('index=8&userId=1001&sex=1'),
    'navigateTo /setting/pages/inviteFriends/inviteFriends',
    userDefined(27),
    userDefined(8),
  ])
})
