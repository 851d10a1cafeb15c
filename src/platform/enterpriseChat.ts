interface EnterpriseChat { url: string, corpId: string }
declare const wx: { openCustomerServiceChat: (options: object) => void }

interface Outcome { success: (result: unknown) => void, fail: (failure: unknown) => void }

/** Opens WeChat's chat with a firm's service. Rejects where there is none, and when it did not open. */
export async function openEnterpriseChat({ url, corpId }: EnterpriseChat) {
  // #ifdef MP-WEIXIN
  await new Promise((success, fail) => wx.openCustomerServiceChat({ extInfo: { url }, corpId, success, fail }))
  // #endif
  // #ifndef MP-WEIXIN
  if (typeof plus === 'undefined')
    throw new Error('plus undefined')
  const services = await new Promise<PlusShareShareService[]>((resolve, reject) => plus.share.getServices(resolve, reject))
  const weixin = services.find(service => String(service.id) === 'weixin') as { openCustomerServiceChat?: (target: object, success: Outcome['success'], fail: Outcome['fail']) => void } | undefined
  if (!weixin?.openCustomerServiceChat)
    throw new Error('微信客服不可用')
  await new Promise((resolve, reject) => weixin.openCustomerServiceChat!({ corpid: corpId, url }, resolve, reject))
  // #endif
}
