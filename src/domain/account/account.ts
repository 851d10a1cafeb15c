export interface PhoneChange {
  /** The new number, to which the code was sent. */
  phone: string
  code: string
}

export interface PasswordChange {
  phone: string
  code: string
  /** The new password's digest. */
  pwd: string
}

/** Whether the user lets his watch report where it is. */
export interface LocationSwitch {
  userId?: number
  isLocation: 0 | 1
}

export const CANCELLATION_NOTICE = [
  '一旦您注销Kestova账号后，您的Kestova将会被清除账号信息，请知悉并谨慎操作！',
  '注销Kestova账号前，请确保您的账号符合以下注销条件：',
  '1、账号处于安全状态',
  '您的账号没有被盗、被封等风险（最近15天账号未在其他设备登录）',
  '2、其他关联用户解绑',
  '您的账号已经解除对其他健康手表佩戴用户的关注与绑定',
  '3、健康手表解绑',
  '您的账号已经解除对健康手表的绑定',
  '4、账号不可找回',
  '注销后，账号绑定的信息将被释放，账号无法登录KestovaAPP',
].join('\n')
