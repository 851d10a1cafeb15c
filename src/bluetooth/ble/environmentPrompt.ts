/*
 * Logs Bluetooth errors and turns some of them into a dialog. Once attached to a manager's `error`
 * event, the prompt chooses by code: a missing permission leads to the app's settings, but only
 * inside an app, while a switch that is off or missing Bluetooth is merely told. Both kinds share
 * one flag, so a dialog that comes while another is open is dropped, not queued.
 */
import type { PermissionGuideOptions } from '@/utils/permissionNew/guide'
import { confirmInModal } from '@/utils/permissionNew/guide'
import { openAppSettings } from '#phone/permissions'
import { getPhoneProfile } from '#phone/profile'
import { bluetoothLogger } from '../logger'
import { isPermissionCode } from './environment'
import { BleErrorCode } from './errors'

type Prompt = typeof showBleEnvironmentPrompt

const PERMISSION_DIALOG_DELAY = 500
/** The app has no settings to lead to. */
const TOLD_ONLY: (number | undefined)[] = [BleErrorCode.SYS_BLE_SWITCH_OFF, BleErrorCode.SYS_LOCATION_SWITCH_OFF, BleErrorCode.SYS_BLE_MISSING]

let isDialogOpen = false

/** The watch reconnects by itself every few seconds: its failures must not pile up dialogs. */
async function showDialog(options: PermissionGuideOptions, onConfirm?: () => void) {
  if (isDialogOpen)
    return
  isDialogOpen = true
  // `finally` also frees the flag when the modal fails; otherwise no dialog would ever open again.
  const confirmed = await confirmInModal({ title: '温馨提示', ...options }).finally(() => isDialogOpen = false)
  if (confirmed)
    onConfirm?.()
}

/** Logs every error. Only what keeps every device from working leads to a dialog. */
export function showBleEnvironmentPrompt(error: { code?: number, message?: string, funcName?: string }) {
  bluetoothLogger.error(error?.message || '蓝牙插件执行失败', { error })
  const content = error?.message || '蓝牙环境校验未通过，请检查后重试'
  const isApp = ['app', 'app-plus', 'app-harmony'].includes(getPhoneProfile().uniPlatform.toLowerCase())
  if (isApp && isPermissionCode(error?.code))
    setTimeout(() => showDialog({ content, confirmText: '去授权', showCancel: true }, openAppSettings), PERMISSION_DIALOG_DELAY)
  if (TOLD_ONLY.includes(error?.code))
    void showDialog({ content, confirmText: '好的', showCancel: false })
}

export function attachBleEnvironmentPrompt(manager: Record<'on' | 'off', (name: 'error', listener: Prompt) => unknown>) {
  if (!manager?.on || !manager.off)
    return void bluetoothLogger.error('为蓝牙管理器实例注册环境/权限 error 监听，无效的蓝牙实例')
  // Removing the same function first keeps a repeated attach from logging and prompting twice for
  // one error.
  manager.off('error', showBleEnvironmentPrompt)
  manager.on('error', showBleEnvironmentPrompt)
}
