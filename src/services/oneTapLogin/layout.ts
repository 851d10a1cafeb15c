/*
 * Turns the size of the window into the positions, texts and colours that runOneTapLogin hands to
 * the kit for its page. Heights are shares of the screen, each counted from the element above, so
 * moving one moves all below it.
 */
import type { AuthPageLayout } from '#phone/oneTapLogin'
import { colors } from '@/theme'
import { envConfig } from '@/utils/envConfig'

/**
 * The kit's lengths are mostly strings of whole numbers: 337.5 becomes '338'.
 */
const px = (length: number) => String(Math.round(length))

/** The look of the kit's authorisation page on a screen of this size. */
export function authPageLayout({ screenWidth, screenHeight }: { screenWidth: number, screenHeight: number }): AuthPageLayout {
  // On a screen 400 wide the buttons are 360 wide and start at 20, which centres them.
  const buttonWidth = 0.9 * screenWidth
  // With a height of 800 the tops are 80 for the slogan, 240 for the number, 320 for the login
  // button, 384 and 448 for the two below.
  const sloganTop = 0.1 * screenHeight
  const numberTop = sloganTop + 0.2 * screenHeight
  const loginTop = numberTop + 0.1 * screenHeight
  const otherWayTop = loginTop + 0.08 * screenHeight
  const registerTop = otherWayTop + 0.08 * screenHeight
  const button = { type: 'Button', left: px((screenWidth - buttonWidth) / 2), width: px(buttonWidth), height: '50', textSize: '17', textColor: colors.accent.deep } as const

  // handleWidget compares the ids 'otherLoginWay' and 'registerBtn' by their text: renamed here
  // alone, those buttons would do nothing when tapped.
  return {
    uiConfig: {
      setNavHidden: 'true',
      setLogoHidden: 'true',
      setSloganHidden: 'true',
      setSwitchHidden: 'true',
      setNumberUi: { textSize: '30', color: colors.ink.DEFAULT, top: px(numberTop) },
      setLoginBtnUi: { text: '一键登录', textSize: '17', textColor: '#FFFFFF', width: buttonWidth, height: '50', imgPath: 'static/app/loginBtnBg.png', top: px(loginTop) },
      setAppPrivacyOne: { title: '《用户协议》', url: envConfig.userAgreement },
      setAppPrivacyTwo: { title: '《隐私政策》', url: envConfig.privacyAgreement },
      setPrivacyUi: {
        textSize: '14',
        conectTexts: `['、','、','、']`,
        vendorPrivacyPrefix: '《',
        vendorPrivacySuffix: '》',
        expandAuthPageCheckedScope: true,
        marginLR: '28',
        baseColor: colors.ink.soft,
        protocolColor: colors.accent.deep,
        operatorColor: colors.accent.deep,
      },
      setCheckBoxUi: { unCheckedImgPath: 'static/app/unchecked.png', checkedImgPath: 'static/app/checked.png' },
    },
    widgets: [
      { widgetId: 'sloganImage', type: 'Button', textContent: '', top: px(sloganTop), left: '32', width: '205', height: '62', backgroundImage: 'static/app/slogan.png' },
      { widgetId: 'otherLoginWay', ...button, textContent: '其他手机号登录', top: px(otherWayTop), backgroundImage: 'static/app/otherBtnBg.png' },
      { widgetId: 'registerBtn', ...button, textContent: '注册', top: px(registerTop), backgroundColor: '#00000000' },
    ],
  }
}
