import { emitAppEvent } from '@/events'

/** A guide host shows the title, the texts and `showCancel`; the system's dialog takes the rest too. */
export type PermissionGuideOptions = Omit<UniApp.ShowModalOptions, 'success' | 'fail' | 'complete'>

export interface PermissionGuideRequest {
  title: string
  content: string
  confirmText: string
  cancelText: string
  showCancel: boolean
  /** With several hosts mounted, the first answer counts. */
  onResult: (confirmed: boolean) => void
}

let mountedHosts = 0

export function setPermissionGuideHostMounted(mounted: boolean) {
  mountedHosts = Math.max(0, mountedHosts + (mounted ? 1 : -1))
}

/** Asks in the system's dialog. One that fails to show counts as cancelled. */
export function confirmInModal(options: PermissionGuideOptions) {
  return new Promise<boolean>((resolve) => {
    uni.showModal({ ...options, success: ({ confirm }) => resolve(!!confirm), fail: () => resolve(false) })
  })
}

/** Asks in the page's guide host, or in the system's dialog where there is none. True when the user confirmed. */
export function showPermissionGuide(content: string, options: PermissionGuideOptions = {}) {
  const guide = {
    title: options.title ?? '温馨提醒',
    confirmText: options.confirmText ?? '去设置',
    cancelText: options.cancelText ?? '取消',
    showCancel: options.showCancel ?? true,
  }
  if (mountedHosts === 0)
    return confirmInModal({ ...options, ...guide, content: options.content ?? content })

  return new Promise<boolean>((resolve) => {
    function onResult(confirmed: boolean) {
      console.log('权限引导弹窗结果:', confirmed)
      resolve(confirmed)
    }
    emitAppEvent('VARN_PERMISSION_GUIDE', { ...guide, content, onResult })
  })
}
