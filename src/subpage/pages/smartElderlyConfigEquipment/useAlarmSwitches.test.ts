import { expect, it } from 'vitest'
import { VITAL_SIGN_MONITOR } from '~demo/server/care/sensors'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAlarmSwitches } from './useAlarmSwitches'

it('locks the switches during a request, and takes a refused change back', async () => {
  signInAs(FATHER)
  const warningsettinglist = JSON.stringify([{ key: 'heartRate', value: '1' }, { key: 'noMovement', value: 0 }])
  const { state } = mountPage(useAlarmSwitches, { id: `${VITAL_SIGN_MONITOR}`, warningsettinglist })
  const values = () => state.alarms.value.map(alarm => alarm.value)

  host.intercept = () => envelope({ code: 500 })
  const taps = state.alarms.value.map(alarm => state.toggle(alarm))
  expect(values()).toEqual([0, 0])
  await Promise.all(taps)
  expect([values(), toastTexts().at(-1)]).toEqual([[1, 0], '设置失败'])

  host.intercept = undefined
  await state.toggle(state.alarms.value[1])
  expect([values(), toastTexts().at(-1)]).toEqual([[1, 1], '设置成功'])
  expect(host.requests.map(request => request.data.warningSetting)).toEqual(['{"heartRate":0,"noMovement":0}', '{"heartRate":1,"noMovement":1}'])
})
