/*
 * Shows the launch's id, path and data in a modal, leaving out empty parts.
 */
import type * as Real from '@/platform/miniProgram'

export const launchMiniProgram: typeof Real.launchMiniProgram = async (id, path, extraData) => {
  uni.showModal({ title: '演示：打开微信小程序', content: [id, path, JSON.stringify(extraData)].filter(Boolean).join('\n'), showCancel: false })
}
