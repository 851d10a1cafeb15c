// What becomes of a notification: whether it is acknowledged, and whether it answers the running command.
import type { CommonBle } from '../ble/CommonBle'
import type { BleDataEvent } from '../ble/types'
import type { BleCommand } from '../commands'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { bluetoothLogger } from '../logger'
import { buildX3Ack, hasAckFlag, HEADER_LENGTH, inspectX3Ack, isBatteryLevelData, readX3GroupWord, toX3Bytes, verifyX3Crc } from './protocol/frame'

/** The `isComplete` of a command with one answer. */
export const firstAnswer = () => true

export function acknowledge(link: Pick<CommonBle, 'writeData'>, packet: BleDataEvent) {
  if (useWatchStatusStore().isEcgCollecting || isBatteryLevelData(packet))
    return
  const bytes = toX3Bytes(packet.value)
  if (bytes.length < HEADER_LENGTH) {
    bluetoothLogger.error('蓝牙数据包长度不足', { actualLength: bytes.length, minimumLength: HEADER_LENGTH })
  }
  else if (!hasAckFlag(bytes)) {
    const hexValue = buildX3Ack(packet)
    // In their turn, a second apart, the acknowledgements of a burst would outlast the time-out of the next command.
    link.writeData({ hexValue, urgent: true }).catch(error => bluetoothLogger.error('发送ACK回包失败', { packetLength: hexValue.length, error }))
  }
}

/** Answers carry ids of their own, so only the group is compared. */
export function verifyDataIsCurCmd(answer: BleDataEvent, { instruction }: BleCommand) {
  if (useWatchStatusStore().isEcgCollecting)
    return true
  try {
    if (inspectX3Ack(answer.value).isAck)
      return false
    return isBatteryLevelData(answer) || (!!instruction && verifyX3Crc(answer.value) && readX3GroupWord(answer.value) === readX3GroupWord(instruction))
  }
  catch (error) {
    bluetoothLogger.error('校验返回数据是否属于当前指令失败', { error, responseLength: answer.hexValue?.length })
    return false
  }
}
