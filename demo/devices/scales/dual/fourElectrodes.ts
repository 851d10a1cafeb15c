// The dual-mode scale with four electrodes. The app does not list this make, so only tests meet it.
import type { DeviceLink, SimulatedDevice } from '../../central'
import { WifiReceiver } from '../wifi'
import { standardServices, StandardServicesScale } from './standardServices'

const NAME_FOLLOWS = 0x60

export class FourElectrodesScale extends StandardServicesScale {
  readonly services: SimulatedDevice['services'] = {
    ...standardServices,
    '1805': { ...standardServices['1805'], FFF1: ['notify'], FFF2: ['write'] },
    '181B': { ...standardServices['181B'], FFE1: ['notify'], FFE2: ['write'] },
  }

  readonly wifi = new WifiReceiver({ wantsReportNumber: true })
  protected readonly facts = { model: [0x02, 0x21], info: 0, functions: 0 }
  /** It misses the first call to take a network's name. */
  private isAwake = false

  protected start() {
    super.start()
    this.isAwake = false
  }

  protected obey(frame: number[], link: DeviceLink, characteristicId: string) {
    if (characteristicId !== 'FFF2')
      return super.obey(frame, link, characteristicId)
    const isMissed = !this.isAwake && frame[0] === NAME_FOLLOWS
    this.isAwake = true
    const answers = isMissed ? [] : this.wifi.take(frame)
    answers?.forEach(answer => link.notify('FFF1', answer))
    return !!answers
  }
}
