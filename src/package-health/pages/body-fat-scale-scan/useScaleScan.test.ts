/*
 * Binds each family of simulated scales on Android and iOS, then weighs with the address that the
 * binding handed on. This ties two parts together: the address read from the advertisement while
 * scanning must be the one by which the measuring session finds the scale again.
 */
import type { ScaleFamily } from '~demo/devices/scales'
import { expect, it, vi } from 'vitest'
import { giveScale, scaleAround, scaleFamilies } from '~demo/devices/scales'
import { setSystem } from '~demo/phone/profile'
import { FATHER } from '~demo/server/data/cast'
import { freshBleManager } from '~tests/unit/ble'
import { attachDialog } from '~tests/unit/dialog'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { openScaleSession } from '~tests/unit/scales'
import { signInAs } from '~tests/unit/session'
import { runFor, settled, START } from '~tests/unit/virtualTime'
import { useScaleScan } from './useScaleScan'

const families = Object.keys(scaleFamilies) as ScaleFamily[]

// Pairs every family with both systems; `as const` keeps each pair a tuple, so the test's
// parameters keep their types.
it.each(families.flatMap(family => (['android', 'ios'] as const).map(system => [family, system] as const)))('binds the %s scale on %s under the address by which it is then found', async (family, system) => {
  vi.useFakeTimers({ now: START })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  freshBleManager()
  signInAs(FATHER)
  setSystem(system)
  giveScale(family)
  const { state, unload } = mountPage(() => {
    const scan = useScaleScan()
    return { ...scan, popup: attachDialog(scan.dialog) }
  })
  await runFor(1000)
  // Not awaited yet: `choose` waits for the dialog, which is answered only by the tap on the next
  // line.
  const choice = state.choose(state.devices.value[0])
  await state.popup.tap('绑定')
  await settled(choice)
  unload()
  const [page] = host.navigations.map(decodeURIComponent)
  expect(page).toContain('/package-health/pages/scale-user-info/index')

  const scale = scaleAround()
  // The address is taken from the opened page's query, not from the scale, so a wrongly read one
  // would make the weighing fail.
  const { session, measure } = await openScaleSession(scale, { mac: page.match(/mac=([^&]+)/)![1] })
  const measurement = await measure()
  await settled(session.disconnectDevice())
  expect(measurement).toMatchObject({ weight: scale.lastWeighing!.weight, pbf: expect.any(Number) })
})
