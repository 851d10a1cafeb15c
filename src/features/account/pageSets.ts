// The settings and account pages exist twice, in package-mine/ and in setting/. This is all in which the two differ.
import type { LocationSwitch, PasswordChange, PhoneChange } from '@/domain/account/account'
import type { UserProfile, WatchType } from '@/domain/account/user'
import { ApiModel } from '@/api/model'
import { WATCH_TYPE } from '@/domain/account/user'
import { useUserStore } from '@/store/modules/user'
import { makerUserAgreement } from '@/utils/editions'
import { envConfig } from '@/utils/envConfig'
import { phoneProblem } from '@/utils/form'
import { buildUrl } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'

/** A form whose change is vouched for by an SMS code. */
export interface CodeFormRules<Change> {
  sendCode: (to: { phone: string }) => Promise<unknown>
  save: (change: Change) => Promise<unknown>
  savedText: string
}

export interface PageSet {
  userId: () => number | undefined
  profile: () => Partial<UserProfile> | undefined
  urls: Record<'accountSafety' | 'password' | 'phone' | 'watchLocation' | 'userAgreement' | 'privacyAgreement' | 'electronicProtocol', string>
  listsWatchLocation: (watchType?: WatchType) => boolean
  listsVersion: boolean
  logoutQuestion: string
  cancellation: {
    send: (account: { id?: number }) => Promise<unknown>
    /** "确定" stands on the dialog's quiet cancel side, so that a habitual tap keeps the account. */
    swapsButtons: boolean
    failedText?: string
  }
  forms: {
    codeField: { maxlength: number, clearable: boolean }
    goBackAfterMs: number
    /** For when the back end gives no reason. */
    saveFailedText?: string
  }
  password: CodeFormRules<PasswordChange> & { phoneProblem: (phone: string) => string, marksRequired: boolean }
  phone: CodeFormRules<PhoneChange>
  watchLocation: {
    save: (wish: LocationSwitch) => Promise<unknown>
    asksBeforeOff: boolean
    /** The switch moves before the back end has agreed, and back when it refuses. */
    movesAtOnce: boolean
  }
}

export const missingPhone = (phone: string) => phone ? '' : '请输入手机号'
const agreementPage = (type: number, title: string) => buildUrl('/package-mine/pages/protocol/index', { type, title, appType: 'app' })
const hostedPage = (link: string) => buildUrl('/package-other/pages/h5/h5', { link })

const mine: PageSet = {
  userId: () => storage.get('user-id'),
  profile: () => useUserStore().userInfo,
  urls: {
    accountSafety: '/package-mine/pages/account-safety/index',
    password: buildUrl('/package-mine/pages/modify-pwd/index', { title: '修改密码' }),
    phone: '/package-mine/pages/change-phone/index',
    watchLocation: '/package-mine/pages/watch-position-auth/index',
    userAgreement: agreementPage(14, '用户协议'),
    privacyAgreement: agreementPage(15, '隐私政策'),
    electronicProtocol: buildUrl('/package-other/pages/webview/index', { src: envConfig.electronicProtocol }),
  },
  listsWatchLocation: watchType => watchType !== -1,
  listsVersion: true,
  logoutQuestion: '是否确认退出登录？',
  cancellation: { send: ApiModel.user.SignOut, swapsButtons: true },
  forms: { codeField: { maxlength: 6, clearable: false }, goBackAfterMs: 1500 },
  password: {
    sendCode: ApiModel.user.SendUpdatePasswordSmsCode,
    save: ApiModel.user.UpdateUserPassword,
    savedText: '操作成功',
    phoneProblem,
    marksRequired: true,
  },
  phone: { sendCode: ApiModel.login.SendCode, save: ApiModel.user.UpdateBindPhone, savedText: '更换成功' },
  watchLocation: { save: ApiModel.user.OpenCloseWatchLocationAuth, asksBeforeOff: true, movesAtOnce: false },
}

const setting: PageSet = {
  userId: () => storage.get('userId'),
  profile: () => readUserInfoBean()?.user,
  urls: {
    accountSafety: '/setting/pages/accountAndSafe/accountAndSafe',
    password: '/setting/pages/modifyPwd/modifyPwd',
    phone: '/setting/pages/changePhone/changePhone',
    watchLocation: '/setting/pages/watchLocationAuth/watchLocationAuth',
    userAgreement: hostedPage(makerUserAgreement),
    privacyAgreement: hostedPage(envConfig.privacyAgreement),
    electronicProtocol: hostedPage(envConfig.electronicProtocol),
  },
  listsWatchLocation: watchType => watchType === WATCH_TYPE.FOUR_G,
  listsVersion: false,
  logoutQuestion: '是否退出登录',
  cancellation: { send: ApiModel.main.signOut, swapsButtons: false, failedText: '注销失败' },
  forms: { codeField: { maxlength: -1, clearable: true }, goBackAfterMs: 0, saveFailedText: '修改失败' },
  password: {
    sendCode: ApiModel.main.sendCodeForget,
    save: ApiModel.main.changePsw,
    savedText: '修改密码成功',
    phoneProblem: missingPhone,
    marksRequired: false,
  },
  phone: { sendCode: ApiModel.main.sendCode, save: ApiModel.main.changeBindPhone, savedText: '手机号修改成功' },
  watchLocation: { save: ApiModel.main.openLocationForWatch, asksBeforeOff: false, movesAtOnce: true },
}

export const pageSets = { mine, setting }
export type PageSetName = keyof typeof pageSets
