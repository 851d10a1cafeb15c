import type { AuthPage } from './oneTapPage'
import type * as Real from '@/platform/oneTapLogin'
import { getOneTapKit as realKit } from '@/platform/oneTapLogin'
import { offerControls, phoneState } from './controls'
import { drawAuthPage, drawNativeToast } from './oneTapPage'
import { offerPlugin } from './plugin'

export * from '@/platform/oneTapLogin'

/** Where the kit gives up: at its check of the phone, or when it asks the carrier for the number. */
type Trouble = '' | 'no-mobile-data' | 'no-token'

export const oneTapState = phoneState('oneTap', () => ({
  /** The number of the SIM card. Without one the app has no kit. */
  phone: '',
  trouble: '' as Trouble,
  key: '',
  isPrewarmed: false,
  nativeToasts: [] as string[],
}))

let shown: { page: AuthPage, remove?: () => void } | undefined

const SUCCESS = { resultCode: '600000' }
const later = (answer: () => void) => void setTimeout(answer)

const kit: Real.OneTapKit = {
  setAuthSDKInfo: key => oneTapState.key = key,
  accelerateLoginPage(_timeout, done) {
    oneTapState.isPrewarmed = true
    later(() => done(SUCCESS))
  },
  checkEnvAvailable: (_purpose, done) => later(() => done(oneTapState.trouble === 'no-mobile-data' ? { resultCode: '600008', msg: '移动数据网络未开启' } : SUCCESS)),
  setAuthPageUseDayLight: () => {},
  getLoginToken: (_timeout, layout, onResult, onClick, onWidget) => later(() => {
    if (oneTapState.trouble === 'no-token')
      return onResult({ resultCode: '600011', msg: '获取token失败' })
    const page: AuthPage = {
      layout,
      phone: oneTapState.phone,
      tapWidget: widgetId => onWidget({ widgetId }),
      tapLogin(isChecked) {
        onClick({ resultCode: '700002', result: { isChecked } })
        if (isChecked)
          onResult({ ...SUCCESS, token: `demo-one-tap-${page.phone}` })
      },
    }
    shown = { page, remove: globalThis.document && drawAuthPage(page) }
    onResult({ resultCode: '600001' })
  }),
  hideLoginLoading: () => {},
  quitLoginPage() {
    shown?.remove?.()
    shown = undefined
  },
}

offerPlugin('AliCloud-NirvanaPns', kit, 'native')

export const getOneTapKit: typeof Real.getOneTapKit = () => oneTapState.phone ? realKit() : undefined

export const showNativeToast: typeof Real.showNativeToast = (text) => {
  oneTapState.nativeToasts.push(text)
  if (globalThis.document)
    drawNativeToast(text)
}

/** The authorisation page while it shows, for tests without a screen. */
export const shownAuthPage = () => shown?.page

/** `demo.setOneTapNumber('13800000001')`, then tap "一键登录". Without a number the kit is gone again. */
export function setOneTapNumber(phone: string | number = '', trouble: Trouble = '') {
  Object.assign(oneTapState, { phone: String(phone), trouble })
}

offerControls({ setOneTapNumber })
