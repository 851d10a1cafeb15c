import { expect, it, vi } from 'vitest'
import { sensorOf, SOS_BUTTON } from '~demo/server/care/sensors'
import { FATHER, personById } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAlarmSwitches } from '../smartElderlyConfigEquipment/useAlarmSwitches'
import { useSosParams } from '../smartElderlyParamsEquipment/useSosParams'
import { useSensorDetail } from './useSensorDetail'

it('lets no second save bring former settings back, although the reloads in between failed', async () => {
  signInAs(FATHER)
  const detail = mountPage(useSensorDetail, { id: `${SOS_BUTTON}` })
  await vi.waitUntil(() => detail.state.device.value)

  async function visit<State>(action: 'alarms' | 'sos', setup: () => State, act: (state: State) => unknown) {
    await detail.state.openAction(action)
    detail.hide()
    const page = mountPage(setup, Object.fromEntries(host.navigations.at(-1)!.split('?')[1].split('&').map(pair => pair.split('='))))
    await act(page.state)
    page.unload()
    host.intercept = () => envelope({ code: 500 })
    await Promise.all(detail.show())
    host.intercept = undefined
  }

  for (const row of [0, 1])
    await visit('alarms', useAlarmSwitches, ({ alarms, toggle }) => toggle(alarms.value[row]))
  for (const change of [{ phone1: '110' }, { button2: '119' }]) {
    await visit('sos', useSosParams, ({ form, save }) => {
      Object.assign(form, change)
      return save()
    })
  }

  expect(sensorOf(personById(FATHER), SOS_BUTTON)).toMatchObject({ alarms: [{ value: 0 }, { value: 0 }], sos: { phone1: '110', button2: '119' } })
})
