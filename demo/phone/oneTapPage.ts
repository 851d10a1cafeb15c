// What the one-tap kit draws over the app. It is native on a phone, so here it is plain DOM outside the app.
import type { AuthPageLayout, KitWidget } from '@/platform/oneTapLogin'

/**
 * tapLogin is called even while the box is unticked, so whoever passes it in must decide what
 * false means.
 */
export interface AuthPage {
  layout: AuthPageLayout
  phone: string
  tapLogin: (isAgreementChecked: boolean) => void
  tapWidget: (widgetId: string) => void
}

// Only the phone builds copy this folder.
const pictures = import.meta.glob<string>('../../src/static/app/*.png', { eager: true, import: 'default' })
/**
 * Layout paths start below src: static/app/a.png is looked up as ../../src/static/app/a.png. A
 * path that the glob above doesn't match gives url(undefined) rather than an error.
 */
const pictureAt = (path: string) => `url(${pictures[`../../src/${path}`]})`

/**
 * Assigning cssText replaces the whole inline style, so later changes must set single properties,
 * as drawTick does. The new element is returned so that callers can add children to it.
 */
function add<Tag extends keyof HTMLElementTagNameMap>(parent: HTMLElement, tag: Tag, cssText: string, properties: object = {}) {
  const element = document.createElement(tag)
  Object.assign(element, properties)
  element.style.cssText = cssText
  return parent.appendChild(element)
}

// On a desktop the app lays the page out for the whole monitor: as shares of it, the lengths fit the app's column too.
const down = (length: string) => `${100 * Number(length) / uni.getWindowInfo().screenHeight}%`
/**
 * A length of 75 on a screen 375 wide becomes 20%.
 */
const across = (length: string) => `${100 * Number(length) / uni.getWindowInfo().screenWidth}%`

function addButton(sheet: HTMLElement, look: Omit<KitWidget, 'widgetId' | 'type'>, onclick: () => void) {
  const background = look.backgroundImage ? `${pictureAt(look.backgroundImage)} 0 0/100% 100%` : look.backgroundColor
  // A button with words stretches with the column. A bare picture keeps its width in px, like its
  // height, or the 100% 100% background would distort it.
  const [left, width] = [look.left, look.width].map(length => look.textContent ? across(length) : `${length}px`)
  const place = `position:absolute;top:${down(look.top)};left:${left};width:${width};height:${look.height}px`
  add(sheet, 'button', `${place};border:0;background:${background};color:${look.textColor};font-size:${look.textSize}px`, { textContent: look.textContent, onclick })
}

/** Returns the function that tells whether the box is ticked. */
function addAgreement(sheet: HTMLElement, { setPrivacyUi: look, setCheckBoxUi: box, setAppPrivacyOne, setAppPrivacyTwo }: AuthPageLayout['uiConfig']) {
  // As a label, it lets a tap on its plain words toggle the box, while a tap on a link opens the
  // link.
  const line = add(sheet, 'label', `position:absolute;inset:auto ${look.marginLR}px 40px;display:flex;gap:10px;align-items:center;font-size:${look.textSize}px;color:${look.baseColor}`)
  const tick = add(line, 'input', 'appearance:none;flex:none;width:24px;height:24px', { type: 'checkbox' })
  // With appearance:none the browser draws no box of its own, so this picture is all that shows
  // the state. It has to be drawn once at the start and again after each change.
  const drawTick = () => tick.style.setProperty('background', `${pictureAt(tick.checked ? box.checkedImgPath : box.unCheckedImgPath)} 0 0/100%`)
  tick.addEventListener('change', drawTick)
  drawTick()

  const words = add(line, 'span', '', { textContent: '我已阅读并同意' })
  for (const { title, url } of [setAppPrivacyOne, setAppPrivacyTwo]) {
    add(words, 'a', `color:${look.protocolColor};text-decoration:none`, { textContent: title, href: url, target: '_blank' })
    words.append('、')
  }
  add(words, 'span', `color:${look.operatorColor}`, { textContent: `${look.vendorPrivacyPrefix}运营商认证服务条款${look.vendorPrivacySuffix}` })
  return () => tick.checked
}

/** Returns the function that removes the page. */
export function drawAuthPage({ layout: { uiConfig, widgets }, phone, tapLogin, tapWidget }: AuthPage) {
  const { setNumberUi: number, setLoginBtnUi: login } = uiConfig
  const { screenWidth } = uni.getWindowInfo()
  const cover = add(document.body, 'div', 'position:fixed;inset:0;z-index:2000;background:#fff', { role: 'dialog', ariaLabel: '本机号码登录' })
  const sheet = add(cover, 'div', 'position:relative;margin:auto;max-width:480px;height:100%')

  // 13800000001 shows as 138****0001.
  add(sheet, 'div', `position:absolute;top:${down(number.top)};width:100%;text-align:center;font-weight:600;font-size:${number.textSize}px;color:${number.color}`, { textContent: `${phone.slice(0, 3)}****${phone.slice(-4)}` })
  const isChecked = addAgreement(sheet, uiConfig)
  // The login button is described in another shape than the widgets, so it is converted to theirs.
  // On a screen 375 wide, a width of 315 gives a left of 30.
  const loginLook = { ...login, textContent: login.text, backgroundImage: login.imgPath, width: String(login.width), left: String((screenWidth - login.width) / 2) }
  // The box is read at the tap, not when the button is built.
  addButton(sheet, loginLook, () => tapLogin(isChecked()))
  for (const widget of widgets)
    addButton(sheet, widget, () => tapWidget(widget.widgetId))
  return () => cover.remove()
}

/**
 * Lies one z-index above the cover of the page, lets taps through to what is below it, and removes
 * itself after two seconds.
 */
export function drawNativeToast(textContent: string) {
  const toast = add(document.body, 'div', 'position:fixed;top:50%;left:50%;z-index:2001;translate:-50% -50%;padding:10px 16px;border-radius:8px;background:#000c;color:#fff;white-space:nowrap;pointer-events:none', { textContent, role: 'alert' })
  setTimeout(() => toast.remove(), 2000)
}
