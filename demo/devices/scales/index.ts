// The family's scale, of whatever make it is at the moment.
import type { SimulatedScale } from './SimulatedScale'
import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { offerControls, onPhoneReset, phoneState } from '../../phone/controls'
import { FATHERS_SCALE } from '../../server/data/cast'
import { EightElectrodesScale } from './dual/eightElectrodes'
import { VendorServiceScale } from './dual/vendorService'
import { EightScale } from './eight'
import { HeightWeightScale } from './heightWeight'
import { OrdinaryScale } from './ordinary'
import { EightSlotScale } from './slots/eight'
import { FourSlotScale } from './slots/four'

/** By the name that `demo.giveScale` takes. */
export const scaleFamilies = {
  ordinary: (mac: string) => new OrdinaryScale(mac),
  ordinaryOlder: (mac: string) => new OrdinaryScale(mac, { chip: 'older' }),
  heightWeight: (mac: string) => new HeightWeightScale(mac),
  heightWeightSimple: (mac: string) => new HeightWeightScale(mac, { kind: 'simple' }),
  dualEight: (mac: string) => new EightElectrodesScale(mac),
  dualVendor: (mac: string) => new VendorServiceScale(mac),
  eight: (mac: string) => new EightScale(mac),
  slotsEight: (mac: string) => new EightSlotScale(mac),
  slotsFour: (mac: string) => new FourSlotScale(mac),
} satisfies Record<string, (mac: string) => SimulatedScale>

export type ScaleFamily = keyof typeof scaleFamilies

const world = phoneState('scale', () => ({ family: 'ordinary' as ScaleFamily }))
const made = new Map<ScaleFamily, SimulatedScale>()

/** Always the same object for one family, since a scale remembers its users and settings. */
export function scaleAround() {
  const { family } = world
  if (!made.has(family))
    made.set(family, scaleFamilies[family](FATHERS_SCALE.mac))
  return made.get(family)!
}

/** `demo.giveScale('ordinaryOlder')` puts another make in its place, with the same address. */
export function giveScale(family: ScaleFamily) {
  if (!(family in scaleFamilies))
    throw new Error(`No such scale. There are: ${Object.keys(scaleFamilies).join(', ')}`)
  world.family = family
}

/** The vendor's cloud answers again, or no longer. */
function setScaleCloud(isUp: boolean) {
  document.cookie = `scale-cloud=${isUp ? 'up' : 'down'}; path=/`
}

/** The back end saves weighings again, or refuses them. */
function setScaleSaves(areTaken: boolean) {
  document.cookie = `scale-saves=${areTaken ? 'taken' : 'refused'}; path=/`
}

/** `demo.bindScaleAs('A22')`: the user's scale passes for another model, with which the app may not be able to measure. */
const bindScaleAs = (modelType: string) => ApiModel.device.BindDeviceBySn({ mac: FATHERS_SCALE.mac, deviceType: MeterKind.Scale, modelType })

offerControls({ giveScale, setScaleCloud, setScaleSaves, bindScaleAs })
onPhoneReset(() => made.clear())
