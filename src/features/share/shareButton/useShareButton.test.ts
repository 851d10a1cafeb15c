/*
 * Calls `useShareButton` without mounting a component, with plain props and an empty object as
 * scope. The tests follow a tap to the card, a visitor to his poster, and three failures to their
 * toasts.
 */
import { expect, it } from 'vitest'
import { imgUrl } from '@/utils/envConfig'
import { sharedMessages } from '~demo/phone/share'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { useShareButton } from './useShareButton'

const PICTURE = `${imgUrl}/WeChat/newImage/bg_post_base.png`
const posterConfig = { bgUrl: PICTURE, qrcodeBase64: 'QRQR' }

it('shares the card that the page fills in at the tap', async () => {
  const props = { onlyButton: true, appConfig: {} }
  // Not awaited yet: the card is filled in while `tap` waits for the next tick, and has to be read
  // after that.
  const tapped = useShareButton(props, {}).tap()
  props.appConfig = { title: '门店活动', imageUrl: PICTURE }
  await tapped
  expect(sharedMessages()).toMatchObject([{ title: '门店活动' }])
})

it('warns a visitor, and makes his poster all the same', async () => {
  const button = useShareButton({ onlyButton: false, posterConfig }, {})
  await button.tap()
  await button.choosePoster()
  expect([button.showsSheet.value, button.showsLoginTip.value, button.showsPoster.value]).toEqual([true, true, false])

  // `makePoster` itself does not ask for a login; only `choosePoster` does. The sheet closes
  // because the drawing succeeded.
  await button.makePoster()
  expect([button.showsSheet.value, button.showsLoginTip.value, button.showsPoster.value]).toEqual([false, false, true])
  expect(sharedMessages()).toEqual([])
})

it('says why there is no poster, and leaves no indicator behind', async () => {
  signInAs(FATHER)
  host.intercept = () => ({ statusCode: 404 })
  // Stops at the missing code, before any indicator is shown.
  await useShareButton({ onlyButton: false, posterConfig: { ...posterConfig, qrcodeBase64: '' } }, {}).choosePoster()
  const button = useShareButton({ onlyButton: false, posterConfig }, {})
  await button.choosePoster()
  // The preview toasts its own reason, and the empty result then becomes a rejection for the page.
  await expect(button.getPosterUrl({ backgroundImage: PICTURE, goodsInfo: { goodsImg: '' } })).rejects.toThrow('生成失败')

  expect(toastTexts()).toEqual(['海报参数缺失', '海报生成失败', '图片参数缺失'])
  expect(host.loading).toBeUndefined()
})
