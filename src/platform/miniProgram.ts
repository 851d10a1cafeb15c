interface WeixinService {
  launchMiniProgram?: (target: { id: string, path: string }, success: (result: unknown) => void, fail: (failure: unknown) => void) => void
}

/** Opens a mini-programme through WeChat's share service. The error's message names the step that failed. */
export async function launchMiniProgram(id: string, path: string): Promise<void> {
  if (typeof plus === 'undefined')
    throw new Error('plus undefined')

  const services = await new Promise<PlusShareShareService[]>((resolve, reject) => {
    plus.share.getServices(resolve, () => reject(new Error('openQRCodeModal4')))
  })
  const weixin = services.find(service => String(service.id) === 'weixin') as WeixinService | undefined
  if (!weixin?.launchMiniProgram)
    throw new Error('openQRCodeModal2')

  console.log('小程序')
  await new Promise((resolve, reject) => {
    weixin.launchMiniProgram!({ id, path }, resolve, (failure) => {
      console.error('打开失败', failure)
      reject(new Error('openQRCodeModal3'))
    })
  })
}
