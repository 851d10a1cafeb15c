/*
 * Shows the address in a dialog instead of opening a store.
 */
import type * as Real from '@/platform/appStore'

export const openAppStore: typeof Real.openAppStore = (address) => {
  uni.showModal({ title: '应用商店（演示）', content: `手机上会在这里打开 ${address}`, showCancel: false })
}
