import type { WechatPayParams, WechatPrepayment } from '@/domain/pay/payment'
import { isMiniProgram } from '@/utils/tools/system'

/** The `wxmodel` of an order's answer in the form that WeChat Pay wants where the app runs. */
export function buildWechatPayParams({ appId, noncestr, packageName, partnerid, prepayId, timestamp, sign }: WechatPrepayment): WechatPayParams {
  return isMiniProgram()
    ? { nonceStr: noncestr, package: packageName, timeStamp: timestamp, paySign: sign, signType: 'RSA' }
    : { appid: appId, noncestr, package: packageName, partnerid, prepayid: prepayId, timestamp, sign }
}
