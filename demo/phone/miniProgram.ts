import type * as Real from '@/platform/miniProgram'

export const launchMiniProgram: typeof Real.launchMiniProgram = async (id, path) => {
  uni.showModal({ title: '演示：打开微信小程序', content: `${id}\n${path}`, showCancel: false })
}
