import { expect, it, vi } from 'vitest'
import { usePaySheet } from '@/features/pay/Payment/usePaySheet'
import { WALLET_CHOICE } from '~demo/phone/payment'
import { FATHER } from '~demo/server/data/people'
import { HEALTH_CARD, healthCards } from '~demo/server/membership/codes/healthCards'
import { father } from '~demo/server/membership/rights/idCards'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCardOrder } from './useCardOrder'

const REGION = { province: '浙江省', city: '杭州市', district: '西湖区' }
const ordered = () => host.requests.filter(({ url }) => url.endsWith('universalservicecard/createOrder')).map(({ data }) => data)

function openForm(type: string) {
  signInAs(FATHER)
  host.pages = ['pages/home/index', 'info/pages/healthServiceing/healthServiceing', '3', '4', '5', '6'].map(route => ({ route }))
  const { state: form } = mountPage(useCardOrder, { type, goodsId: String(HEALTH_CARD.id), price: '365', code: 'VANT' })
  const { state: sheet } = mountPage(() => usePaySheet({ orderApi: form.order, successCallBack: form.onPaid }))
  form.paySheet.value = sheet as never
  return { form, sheet }
}

it('names the first field that is missing, and takes the number as it was typed', () => {
  const { form } = openForm('code')
  const steps = [{ realName: '' }, { realName: ' ', phone: '' }, { phone: '1' }, { idCard: '99010619580305' }, { idCard: father.idCard }, REGION, { area: '文三路128号' }]
  for (const fields of steps) {
    form.change(fields)
    form.confirm()
  }
  expect(toastTexts()).toEqual(['请输入姓名', '请输入手机号', '请输入身份证号', '请输入正确的18位身份证号', '请选择所在地区', '请输入详细地址', '请阅读同意相关协议'])

  form.hasAgreed.value = true
  form.confirm()
  const [, goodsId, code, info] = host.navigations[0].match(/healthExChange\?goodsId=(\d+)&code=(\w+)&info=(.+)/)!
  expect([Number(goodsId), code, JSON.parse(decodeURIComponent(info))]).toEqual([HEALTH_CARD.id, 'VANT', { realName: ' ', phone: '1', idCard: father.idCard, ...REGION, area: '文三路128号' }])
})

it('makes one order of one confirmation, keeps the form when the wallet was left, and ends on the card', async () => {
  const { form, sheet } = openForm('buy')
  form.change({ idCard: father.idCard, ...REGION, area: '文三路128号' })
  form.hasAgreed.value = true
  const holder = { ...form.holder.value }

  host.actionSheetChoice = WALLET_CHOICE.cancel
  form.confirm()
  await Promise.all([sheet.confirm(), sheet.confirm()])
  await vi.waitUntil(() => toastTexts().includes('支付失败'))
  expect([ordered(), form.holder.value]).toEqual([[{ goodsId: String(HEALTH_CARD.id), extraInfo: holder, channelName: 'WEIXIN_APP' }], holder])
  expect(host.navigations).toEqual([])

  host.actionSheetChoice = WALLET_CHOICE.pay
  form.confirm()
  await sheet.confirm()
  await vi.waitUntil(() => host.navigations.length === 2)
  expect(host.navigations).toEqual(['navigateBack 5', 'navigateTo /info/pages/healthServiceing/healthServiceing'])
  expect(healthCards.filter(({ userId }) => userId === FATHER)).toMatchObject([{ realName: holder.realName, idCard: father.idCard }])
})
