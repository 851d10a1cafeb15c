import { expect, it } from 'vitest'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { chatOf, SHOP_SERVICE_ID } from '~demo/server/messages/chats'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { useShopChat } from './useShopChat'

const watch = { shopImg: '/watch.png', shopName: '健康手表', shopSpec: '黑色   x2', shopPrice: 899, shopID: 101, prodType: 1 }

it('shows the service what the user asks about, once however often he taps, and opens their chat', async () => {
  signInAs(FATHER)
  const openShopChat = useShopChat()
  await Promise.all([openShopChat(watch), openShopChat(watch)])
  await openShopChat()

  expect(chatOf(FATHER, SHOP_SERVICE_ID).filter(message => message.card)).toMatchObject([{ card: { ...watch, type: 2 } }, { card: { shopName: '', type: 1 } }])
  expect(host.navigations).toEqual(Array.from({ length: 2 }).fill(`navigateTo /chat/pages/index/index?conversationID=C2Cman_${SHOP_SERVICE_ID}`))
})

it('opens no chat without a service, or when the card did not arrive', async () => {
  signInAs(UNCLE)
  await useShopChat()(watch)
  expect(toastTexts()).toEqual(['该机构暂未设置客服,请联系机构管理员'])

  signInAs(FATHER)
  host.intercept = ({ url }) => url.includes('msg/send') ? envelope({ code: 500, msg: '发送失败' }) : undefined
  await useShopChat()(watch)
  expect(toastTexts().slice(1)).toEqual(['发送失败'])
  expect(host.navigations).toEqual([])
})
