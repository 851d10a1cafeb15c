/*
 * Answers each request for a login code with one fixed text.
 */
import type * as Real from '@/platform/weixinLogin'

export const getWeixinLoginCode: typeof Real.getWeixinLoginCode = async () => 'demo-weixin-code'
