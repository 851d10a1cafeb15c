import type { InviteInfo, LoginAnswer, ProfileUpdate, RegisterForm, UserProfile, UserSettings } from '@/domain/account/user'
import { defineStore } from 'pinia'
import { ApiModel } from '@/api/model'
import { inviteInfoOf, updatedProfile } from '@/domain/account/user'
import { emitAppEvent } from '@/events'
import { resetGlobalSession } from '@/store/globalData'
import { sessionEffects } from '@/store/sessionEffects'
import { storeUserConfig } from '@/store/userConfig'
import { storeUserInfoBean } from '@/store/userInfoBean'
import { appCache } from '@/utils/cache'
import { envConfig } from '@/utils/envConfig'
import { withNumbers } from '@/utils/numbers'
import { passwordDigest } from '@/utils/passwordDigest'
import { openPage } from '@/utils/route'
import { readUserInfoBean, watchSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { goToLogin } from '@/utils/tools/navigation'
import { getWeixinLoginCode } from '#phone/weixinLogin'

const appId = envConfig.wxAppId

/** The number of the latest request for the user's settings, and that of the first one whose answer still counts. */
let latestAsked = 0
let firstCurrent = 0

/** For a request that no one waits for: the request client has already told the user. */
function ignoreFailure() {}

function logLogoutFailure(error: unknown) {
  console.error('退出登录失败', error)
}

/** A link can sign someone in over another's session, with no sign-out between. */
function replacesAnother(login: LoginAnswer) {
  const formerId = Number(storage.get('user-id'))
  return !!formerId && formerId !== Number(login.userInfo?.id)
}

async function agreesToLeave(present: Partial<UserProfile>, next: LoginAnswer) {
  const content = `您已登录${present.name || '另一个账号'}。打开此链接将退出，并登录${next.userInfo?.name || '链接中的账号'}，是否继续？`
  return (await uni.showModal({ title: '温馨提示', content, confirmText: '继续' })).confirm
}

/** Leaves nothing of the user on the phone but what the cache's whitelist spares. */
function forgetUser() {
  resetGlobalSession()
  sessionEffects.beforeClearing?.()
  appCache.clear()
}

/** The session. Every way in ends in `setUserInfo`, and `logout` is the only way out. */
export const useUserStore = defineStore('user', {
  state: () => ({
    token: storage.get('token') ?? '',
    userId: storage.get('user-id'),
    authId: appCache.get('auth-id') || '',
    tokenId: storage.get('tokenId') ?? '',
    userInfo: (appCache.get('user-info') || {}) as Partial<UserProfile>,
    signRecodeCount: appCache.get('sign-recode-count') || 0,
    inviteInfo: inviteInfoOf({}),
  }),

  actions: {
    async registerAccount(form: RegisterForm) {
      const answer = await ApiModel.login.RegisterAccount({ ...form, password: passwordDigest(form.password), appId })
      this.setUserInfo(answer.data)
      sessionEffects.registered?.(this.inviteInfo)
      return answer
    },

    async codeLogin(form: { phone: string, code: string, appid?: string }) {
      const answer = await ApiModel.login.CodeLogin({ ...form, appId })
      this.setUserInfo(answer.data)
      return answer
    },

    async passwordLogin({ phone, userPwd }: { phone: string, userPwd: string }) {
      const answer = await ApiModel.login.PasswordLogin({ phone, userPwd: passwordDigest(userPwd), appId })
      this.setUserInfo(answer.data)
      return answer
    },

    /** Gives nothing when another user is signed in and stays. */
    async tokenLogin(handedOver: { authId: string, authToken: string }) {
      const answer = await ApiModel.user.GetUserInfoByToken({ ...handedOver, appId })
      if (replacesAnother(answer.data)) {
        if (!await agreesToLeave(this.userInfo, answer.data))
          return undefined
        await sessionEffects.beforeUserChange?.()
      }
      this.setUserInfo(answer.data)
      return answer
    },

    /** A number without an account is led on to registration, and `isRegister` is false. */
    async oneKeyLogin({ token }: { token: string }) {
      const answer = await ApiModel.login.OneKeyLogin({ token, appId })
      const { id, phone = '' } = answer.data?.userInfo ?? {}
      if (id)
        this.setUserInfo(answer.data)
      else
        openPage('/package-login/pages/register/index', { phone, registerType: 2 })
      return { ...answer, isRegister: !!id }
    },

    setUserInfo(login: LoginAnswer) {
      const user = withNumbers(login.userInfo ?? {}, 'id', 'watchType')
      if (replacesAnother(login))
        forgetUser()

      this.token = login.authorization || ''
      this.userInfo = user
      this.userId = user.id
      this.authId = login.authId || ''
      this.tokenId = login.tokenId || this.authId
      sessionEffects.beforeStoring?.(user.id)

      // The tag comes first, so that the cache files what follows under the new user.
      appCache.setCacheTag(user.id)
      appCache.set('user-info', user)
      appCache.set('auth-id', this.authId)
      storage.set('token', this.token)
      storage.set('tokenId', this.tokenId)
      storage.set('user-id', user.id)
      storage.set('userId', user.id)
      storage.set('butlerId', login.userId)
      storeUserInfoBean({ ...login, user })

      this.getUserConfigAndLimit().catch(ignoreFailure)
      sessionEffects.signedIn?.(user.id)
      emitAppEvent('bindResult')
    },

    setInviteInfo(invitation: Partial<InviteInfo>) {
      this.inviteInfo = inviteInfoOf(invitation)
    },

    /** Never rejects. */
    async logout() {
      try {
        await sessionEffects.beforeSignOut?.()
        this.token = ''
        this.authId = ''
        this.userInfo = {}
        forgetUser()
        sessionEffects.signedOut?.()
        // Not awaited: it never settles when the login page is open already.
        goToLogin().catch(logLogoutFailure)
      }
      catch (error) {
        logLogoutFailure(error)
      }
    },

    /** With the `id` of a family member it only answers; the user's own settings are also kept. */
    async getUserSettings(query: { id?: number | string, loading?: false } = {}) {
      const session = watchSession()
      const asked = ++latestAsked
      const answer = await ApiModel.user.GetUserSettings(query)
      const ownId = Number(storage.get('user-id'))
      const isSomeoneElse = query.id && ownId && Number(query.id) !== ownId
      if (isSomeoneElse || !session.isUnchanged() || !answer.data?.user || asked < firstCurrent)
        return answer

      firstCurrent = asked
      this.signRecodeCount = answer.data.signRecodeCount ?? 0
      appCache.set('sign-recode-count', this.signRecodeCount)
      this.keepProfile(answer.data)
      return answer
    },

    /** Pages read the profile from here, from the cache or through `readUserInfoBean`: all three change together. */
    keepProfile(settings: UserSettings) {
      const profile = withNumbers(settings.user, 'id', 'watchType')
      const user = { ...profile, demonstrate: settings.demonstrate ?? 0 }
      this.userInfo = user
      this.userId = user.id
      storage.set('user-id', user.id)
      storage.set('userId', user.id)
      if (user.userId)
        storage.set('butlerId', user.userId)
      appCache.set('user-info', user)
      storeUserInfoBean({ ...settings, user: profile })
    },

    /**
     * Every form that has saved something of a profile waits for this before it leads on to a page that may compute with it.
     * Never rejects: when the profile can't be loaded again, what was saved stands in the one that is kept.
     * An answer that was on its way before tells what was, and is not kept.
     * The `id` is that of whoever was signed in before the request: by now it may be somebody else.
     */
    async refreshProfile(saved: ProfileUpdate & { id: number | undefined }) {
      const kept = readUserInfoBean()
      if (!kept?.user || saved.id !== kept.user.id)
        return
      firstCurrent = latestAsked + 1
      this.keepProfile({ ...kept, user: updatedProfile(kept.user, saved) })
      await this.getUserSettings().catch(failure => console.warn('刷新用户信息失败', failure))
    },

    async getUserConfigAndLimit() {
      const session = watchSession()
      const userId = storage.get('user-id')
      // The back end wants the user's own id as `butlerId` too.
      const answer = await ApiModel.user.GetUserConfigAndLimit({ type: 1, userId, butlerId: userId, version: 1 })
      if (session.isUnchanged())
        storeUserConfig(answer.data)
      return answer
    },

    /** Only inside WeChat, where a payment needs the open id. */
    async getOpenid() {
      const session = watchSession()
      const answer = await ApiModel.login.GetOpenid({ appId, code: await getWeixinLoginCode() })
      if (session.isUnchanged()) {
        storage.set('openID', answer.data)
        this.updateUserOpenId({ id: storage.get('user-id'), openId: answer.data }).catch(ignoreFailure)
      }
      return answer
    },

    updateUserOpenId(link: { id?: number, openId: string }) {
      return ApiModel.main.updateUserInfo(link)
    },
  },
})
