import { findPlugin } from '#phone/plugin'

export interface KitResult {
  resultCode: string
  msg?: string
  token?: string
}

export interface KitClick {
  resultCode: string
  result?: { isChecked?: boolean }
}

/** Lengths are logical pixels, written as texts. */
export interface KitWidget {
  widgetId: string
  type: 'Button'
  textContent: string
  top: string
  left: string
  width: string
  height: string
  textSize?: string
  textColor?: string
  backgroundImage?: string
  backgroundColor?: string
}

export interface AuthPageLayout {
  uiConfig: Record<'setNavHidden' | 'setLogoHidden' | 'setSloganHidden' | 'setSwitchHidden', 'true' | 'false'> & {
    setNumberUi: Record<'textSize' | 'color' | 'top', string>
    setLoginBtnUi: Record<'text' | 'textSize' | 'textColor' | 'height' | 'imgPath' | 'top', string> & { width: number }
    setAppPrivacyOne: Record<'title' | 'url', string>
    setAppPrivacyTwo: Record<'title' | 'url', string>
    setPrivacyUi: Record<'textSize' | 'conectTexts' | 'vendorPrivacyPrefix' | 'vendorPrivacySuffix' | 'marginLR' | 'baseColor' | 'protocolColor' | 'operatorColor', string> & { expandAuthPageCheckedScope: boolean }
    setCheckBoxUi: Record<'unCheckedImgPath' | 'checkedImgPath', string>
  }
  widgets: KitWidget[]
}

/** What the app needs of the number authentication's native plug-in. */
export interface OneTapKit {
  setAuthSDKInfo: (key: string) => void
  accelerateLoginPage: (timeout: number, done: (result: KitResult) => void) => void
  checkEnvAvailable: (purpose: number, done: (result: KitResult) => void) => void
  setAuthPageUseDayLight: (followsSystemTheme: boolean) => void
  /** Draws the authorisation page over the app. `onResult` reports first that it shows, and then how it ended. */
  getLoginToken: (timeout: number, layout: AuthPageLayout, onResult: (result: KitResult) => void, onClick: (click: KitClick) => void, onWidget: (tap: { widgetId: string }) => void) => void
  hideLoginLoading: () => void
  quitLoginPage: () => void
}

export const getOneTapKit = () => findPlugin<OneTapKit>('AliCloud-NirvanaPns')

/** The authorisation page covers the app's own toasts. */
export function showNativeToast(text: string) {
  plus.nativeUI.toast(text, { duration: 'short', align: 'center', verticalAlign: 'center' })
}
