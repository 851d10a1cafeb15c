import type { BleManager } from './BleManager'
import { probeBleEnvironment } from './environment'
import { BleError, BleErrorCode, isEnvironmentCode } from './errors'

async function findEnvironmentFault(operation: string, cause: unknown) {
  try {
    const { status, code } = await probeBleEnvironment()
    return status ? undefined : new BleError(code, operation, { cause })
  }
  catch (failure) {
    return new BleError(BleErrorCode.SYSTEM_ERROR, operation, { message: '蓝牙环境校验失败', cause: failure })
  }
}

/** Tells the user when a switch or a permission is why a call failed. */
export async function reportEnvironmentFault(manager: BleManager, operation: string, cause: unknown) {
  const fault = await findEnvironmentFault(operation, cause)
  if (fault && isEnvironmentCode(fault.code))
    manager.emit('error', fault)
}

/**
 * The error with which an operation on the link fails: its own, unless the phone's environment
 * is at fault, which also resets the manager, or the link it began on is gone.
 */
export async function guardEnvironment(manager: BleManager, error: BleError, isCurrent: () => boolean) {
  const fault = await findEnvironmentFault(error.operation, error.cause)
  if (!isCurrent())
    return new BleError(BleErrorCode.DEVICE_NOT_CONNECTED, error.operation)
  if (fault?.code === BleErrorCode.SYS_BLE_SWITCH_OFF)
    manager.ctx.bluetoothState = false
  if (fault) {
    manager.scan.halt()
    manager.connection.reset({ connectWaiterError: fault })
  }
  return manager.announce(fault ?? error)
}
