/** A one-time code that the back end exchanges for the user's WeChat open id. Rejects with the platform's failure. */
export function getWeixinLoginCode() {
  return new Promise<string>((resolve, reject) => {
    uni.login({ provider: 'weixin', success: ({ code }) => resolve(code), fail: reject })
  })
}
