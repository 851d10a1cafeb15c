import { objectionToWatch } from '@/bluetooth/runtime'

/** True when no watch of this name, or none at all, can be used on this phone, and the user has been told. It comes before he is asked for anything. */
export async function refuseUnusable(name = '') {
  const objection = await objectionToWatch(name).catch(() => '')
  if (objection)
    uni.showModal({ title: '温馨提醒', content: `${objection}，请使用其他手机进行绑定`, showCancel: false, confirmText: '确定' })
  return !!objection
}
