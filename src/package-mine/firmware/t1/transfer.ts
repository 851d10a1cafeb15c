/*
 * Writes a prepared image to a watch that is already in DFU mode. `flashFirmware` sends the setup
 * packets, hands the bytes after the header to `dfuTransfer`, and ends with the finishing packet
 * that the watch must acknowledge. The body goes out in encrypted batches, each followed by its
 * check value. The block count on the task drives the progress and tells later whether a failed
 * run is recoverable.
 */
import type { Encrypt, FirmwarePayload } from './image'
import type { T1DfuAdapter } from './T1DfuAdapter'
import type { T1OtaTask } from './task'
import { pauseTask } from '../task'
import { BLOCK_SIZE, BODY_OFFSET, dfuCheckValue } from './image'
import { logT1Ota } from './log'
import { isDisconnectError, MTU } from './T1OtaBle'
import { createT1OtaError, reportPhase } from './task'

/**
 * Three bytes of the MTU go to the header of a Bluetooth write.
 */
const BLOCKS_PER_WRITE = Math.floor((MTU - 3) / BLOCK_SIZE)
/** The watch compares a check value after each batch. No write may reach into the next one. */
const BLOCKS_PER_BATCH = 128
const SETUP_PAUSE_MS = 1000
const AFTER_CHECK_VALUE_MS = 40

const INIT = Uint8Array.of(0x09)
/** The numbers 6, 17, 0 and 500. */
const PARAMETERS = Uint8Array.of(0x07, 6, 0, 17, 0, 0, 0, 0xF4, 0x01)

/** A last block that is short goes out as it is. */
function sealBlocks(plain: Uint8Array, encrypt: Encrypt) {
  const wholeLength = plain.length - plain.length % BLOCK_SIZE
  // A copy, so the plain image stays as it was.
  const sealed = plain.slice()
  if (wholeLength)
    sealed.set(encrypt(plain.subarray(0, wholeLength)))
  return sealed
}

/**
 * Makes a `catch` handler: a lost link becomes an unrecoverable error with this message, and
 * anything else is thrown on unchanged.
 */
function orLostLink(task: T1OtaTask, message: string) {
  return (cause: unknown): never => {
    throw isDisconnectError(cause) ? createT1OtaError(task, 'OTA_TRANSFER_DISCONNECTED', message, { recoverable: false, cause }) : cause
  }
}

async function sendCheckValue(adapter: T1DfuAdapter, task: T1OtaTask, batch: Uint8Array, progress: number) {
  // Taken over the encrypted bytes, as they were sent. A value of 0x875C ends the packet as 87 5C.
  const value = dfuCheckValue(batch)
  reportPhase(task, 'checkpoint', progress, 'started')
  await adapter.writeCheckout(Uint8Array.of(0x0A, 0x00, 0x08, value >> 8, value & 0xFF)).catch(orLostLink(task, '升级校验连接已断开'))
  reportPhase(task, 'checkpoint', progress, 'submitted')
  await pauseTask(task, AFTER_CHECK_VALUE_MS)
}

/** Sends what follows the header, batch by batch. */
async function dfuTransfer(adapter: T1DfuAdapter, task: T1OtaTask, body: Uint8Array, encrypt: Encrypt) {
  // A short last block counts as one: 2088 bytes make 131 blocks.
  const total = task.totalPackets = Math.ceil(body.length / BLOCK_SIZE)
  task.submittedPackets = 0
  // An image without a body has a total of 0, but then the loop doesn't run and nothing divides by
  // it.
  const progress = () => Math.floor(task.submittedPackets / total * 100)
  logT1Ota('dfuTransfer', '开始分包传输（MTU 合包）', { size: body.length, total, mtu: MTU })

  for (let batchStart = 0; batchStart < total; batchStart += BLOCKS_PER_BATCH) {
    const batch = sealBlocks(body.subarray(batchStart * BLOCK_SIZE, (batchStart + BLOCKS_PER_BATCH) * BLOCK_SIZE), encrypt)
    for (let offset = 0; offset < batch.length; offset += BLOCKS_PER_WRITE * BLOCK_SIZE) {
      const packet = batch.subarray(offset, offset + BLOCKS_PER_WRITE * BLOCK_SIZE)
      await adapter.writeSubpackage(packet).catch(orLostLink(task, '升级传输连接已断开'))
      // Counted after the write has succeeded, so a failed one isn't included.
      task.submittedPackets += Math.ceil(packet.length / BLOCK_SIZE)
      reportPhase(task, 'transfer', progress(), 'submitted')
    }
    await sendCheckValue(adapter, task, batch, progress())
  }
}

export async function flashFirmware(adapter: T1DfuAdapter, task: T1OtaTask, { path, bytes, dfuMeta }: FirmwarePayload, encrypt: Encrypt) {
  logT1Ota('flashFirmware', '开始刷写单个固件', { path, size: bytes.length })
  reportPhase(task, 'transfer', 0, 'started')
  const { ota06Buffer, ota01Buffer, ota02Buffer } = dfuMeta
  for (const [text, packet] of [['DFU 初始化命令 0x09', INIT], ['DFU 参数配置 0x07', PARAMETERS], ['镜像 ID', ota06Buffer], ['启动', ota01Buffer]] as const) {
    logT1Ota('flashFirmware', `阶段: ${text}`)
    await adapter.writeCheckout(packet)
    await pauseTask(task, SETUP_PAUSE_MS)
  }
  logT1Ota('flashFirmware', '阶段: 校验命令')
  await adapter.writeCheckout(ota02Buffer)

  await dfuTransfer(adapter, task, bytes.subarray(BODY_OFFSET), encrypt)
  // After a body, the caller is still told 100, as a stage's percentage doesn't fall. The phase
  // itself matters: from here a failure isn't recoverable, even with no blocks sent.
  reportPhase(task, 'finish', 99, 'started')
  logT1Ota('dfuTransfer', '发送 0x03 完成命令')
  await adapter.finishDfuWithDeviceAck(dfuMeta.imageID)
  reportPhase(task, 'finish', 100, 'confirmed')
  logT1Ota('flashFirmware', '单个固件刷写完成', { path })
}
