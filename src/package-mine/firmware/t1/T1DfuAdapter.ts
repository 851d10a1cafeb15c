import type { T1OtaBle } from './T1OtaBle'
import type { T1OtaTask } from './task'
import type { CharacteristicAddress, CharacteristicProperty } from '#phone/ble'
import { fullUuid } from '@/bluetooth/ble/uuid'
import { bytesToHex } from '@/bluetooth/hex'
import { pauseTask, waitInTask } from '../task'
import { logT1Ota } from './log'
import { isDisconnectError } from './T1OtaBle'
import { createT1OtaError } from './task'

/** The first eight digits are enough to know each by. */
const SERVICES = ['0000FFF0', '00006287', '0000D0FF']
const CHARACTERISTICS = { notify: '0000FFF7', switch: '0000FFD1', data: '00006387', control: '00006487' }

const TARGET_NAME = 'BeeTgt'
const SCAN_TIMEOUT_MS = 15_000
const STRANGER_SCAN_MS = 2000
const SWITCH_WINDOW_MS = 500
const DATA_WINDOW_MS = 20
const PACKET_GAP_MS = 2
const CHECK_VALUE_PAUSE_MS = 150
const COMMAND_PAUSE_MS = 120
const FINISH_TIMEOUT_MS = 15_000
const FLASH_TIME_MS = 2000

const CHECK_VALUE = 0x0A

const matchesUuid = (id: string, wanted: string) => fullUuid(id).startsWith(wanted)

/** What the upgrade writes to and hears from the watch, in its normal mode and as the boot loader's "BeeTgt". */
export class T1DfuAdapter {
  private readonly found: Partial<Record<keyof typeof CHARACTERISTICS, CharacteristicAddress>> = {}

  constructor(private readonly ble: T1OtaBle, private readonly task: T1OtaTask) {}

  /** Finds the characteristics of the connected device, and switches the normal mode's notifications on. */
  async discoverOtaGattServices() {
    const { ble, found } = this
    for (const { uuid: serviceId, isPrimary } of await ble.getServices()) {
      if (!isPrimary || !SERVICES.some(wanted => matchesUuid(serviceId, wanted)))
        continue
      for (const { uuid, properties } of await ble.getCharacteristics(serviceId)) {
        const address = ble.addressOf(serviceId, uuid)
        const is = (role: keyof typeof CHARACTERISTICS, ...anyOf: CharacteristicProperty[]) => matchesUuid(uuid, CHARACTERISTICS[role]) && anyOf.some(name => properties[name])
        if (is('notify', 'notify', 'indicate'))
          await ble.enableNotify(address)
        if (is('switch', 'write'))
          found.switch = address
        if (is('data', 'write', 'writeNoResponse'))
          found.data = address
        if (is('control', 'write', 'writeNoResponse'))
          found.control = address
      }
      await pauseTask(this.task, 100)
    }
    logT1Ota('BleAdapter', 'GATT 发现完成', found)
    return found
  }

  /** The watch drops the link as soon as it has the byte, so that its answer is not to be relied on. */
  async writeSwitch(address: CharacteristicAddress) {
    const bytes = Uint8Array.of(0x01)
    logT1Ota('BleAdapter', '写入 FFD1 切换命令', bytesToHex(bytes))
    const outcome = await waitInTask<string>(this.task, (resolve, reject) => {
      const stopListening = this.ble.onDisconnect(() => resolve('FFD1 写入后设备已断开'))
      this.ble.writeData(address, bytes, { submitWindowMs: SWITCH_WINDOW_MS })
        .then(() => resolve('FFD1 写入完成'), error => isDisconnectError(error) ? resolve('FFD1 写入期间设备已断开') : reject(error))
      return stopListening
    })
    logT1Ota('BleAdapter', `${outcome}，继续确认 ${TARGET_NAME}`)
  }

  /** The ids of all boot loaders in the air: other people's watches, as long as this one is in its normal mode. */
  async findStrangers() {
    const strangers = new Set<string>()
    await waitInTask(this.task, (_, reject) => this.scanForTargets(id => strangers.add(id), reject), { ms: STRANGER_SCAN_MS, atLimit: () => {} })
    return [...strangers]
  }

  async scanAndConnectOtaDevice(strangers: string[]) {
    logT1Ota('BleAdapter', `开始扫描 ${TARGET_NAME}`, { strangers })
    const deviceId = await waitInTask<string>(this.task, (resolve, reject) => this.scanForTargets(id => strangers.includes(id) || resolve(id), reject), {
      ms: SCAN_TIMEOUT_MS,
      atLimit: () => {
        throw createT1OtaError(this.task, 'OTA_DFU_SCAN_TIMEOUT', `扫描 ${TARGET_NAME} 超时`)
      },
    })
    logT1Ota('BleAdapter', `连接 ${TARGET_NAME} 设备`, { deviceId })
    await this.ble.connectBleDevice(deviceId)
    await pauseTask(this.task, 800)
  }

  enableControlNotify() {
    return this.ble.enableNotify(this.found.control!)
  }

  async writeSubpackage(bytes: Uint8Array) {
    await this.ble.writeData(this.found.data!, bytes, { submitWindowMs: DATA_WINDOW_MS })
    await pauseTask(this.task, PACKET_GAP_MS)
  }

  async writeCheckout(bytes: Uint8Array) {
    logT1Ota('BleAdapter', '写入 6487 控制命令', bytesToHex(bytes))
    await this.ble.writeData(this.found.control!, bytes)
    await pauseTask(this.task, bytes[0] === CHECK_VALUE ? CHECK_VALUE_PAUSE_MS : COMMAND_PAUSE_MS)
  }

  /** Resolves when the watch has confirmed the whole image. It then writes it to its flash and restarts. */
  async finishDfuWithDeviceAck(imageID: Uint8Array) {
    // Listening first: the answer may be there before the write has returned.
    const acknowledged = this.waitForDfu03Ack()
    await Promise.all([acknowledged, this.writeCheckout(Uint8Array.of(0x03, ...imageID))])
    logT1Ota('dfuTransfer', '收到 0x03 设备确认', await acknowledged)
    await pauseTask(this.task, FLASH_TIME_MS)
    await this.ble.disconnectBleDevice()
  }

  private waitForDfu03Ack() {
    return waitInTask<string>(this.task, resolve => this.ble.onData(({ characteristicId, value }) => {
      const hex = bytesToHex(value)
      if (matchesUuid(characteristicId, CHARACTERISTICS.control) && /\b03 01\b/.test(hex))
        resolve(hex)
    }), {
      ms: FINISH_TIMEOUT_MS,
      atLimit: () => {
        throw createT1OtaError(this.task, 'OTA_FINISH_ACK_TIMEOUT', `等待 0x03 notify 超时(${FINISH_TIMEOUT_MS}ms)`, { recoverable: false })
      },
    })
  }

  private scanForTargets(onTarget: (deviceId: string) => void, onFail: (error: unknown) => void) {
    return this.ble.scan(({ deviceId, name, localName }) => void ((name || localName)?.includes(TARGET_NAME) && onTarget(deviceId)), onFail)
  }
}
