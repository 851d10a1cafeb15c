import { expect, it } from 'vitest'
import { DAUGHTER, FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCalibrationButtons } from './useCalibrationButtons'

const opened = (id: number) => [`navigateTo /package-health/pages/dbp-calib/index?userId=${id}`]

it.each([
  [FATHER, FATHER, opened(FATHER), []],
  [FATHER, MOTHER, opened(MOTHER), []],
  [FATHER, DAUGHTER, [], [expect.stringContaining('请先绑定手表')]],
  [DAUGHTER, DAUGHTER, [], [expect.stringContaining('请先绑定手表')]],
])('as %i, opens the calibration of %i only when there is a watch', async (user, person, navigations, toasts) => {
  signInAs(user)
  await mountPage(() => useCalibrationButtons(person)).state('血压校准', 'dbp-calib').run()
  expect([host.navigations, toastTexts()]).toEqual([navigations, toasts])
})

it('neither opens nor refuses it when that can\'t be told', async () => {
  signInAs(FATHER)
  host.intercept = () => envelope({ code: 500, msg: '繁忙' })
  await mountPage(() => useCalibrationButtons(DAUGHTER)).state('血压校准', 'dbp-calib').run()
  expect([host.navigations, toastTexts()]).toEqual([[], ['繁忙']])
})
