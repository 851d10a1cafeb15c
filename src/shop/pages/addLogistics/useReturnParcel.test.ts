/*
 * Tests the form for sending back a parcel, mostly how its number and its company affect each
 * other. A recognised number fills in the company, yet the user's own choice must survive unknown
 * numbers and late answers. `open` mounts the page for a real order of the demo server, and
 * `host.intercept` holds back or fails single requests. Submitting and the limit on photos are
 * covered as well.
 */
import { expect, it, vi } from 'vitest'
import { RETURN_AND_REFUND } from '@/domain/shop/order'
import { FATHER, personById } from '~demo/server/data/people'
import { companies } from '~demo/server/shop/express'
import { mallOrdersOf } from '~demo/server/shop/mallOrders'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useReturnParcel } from './useReturnParcel'

/**
 * The demo server finds a company for this number, but none for it with "-X" added.
 */
const RECOGNISED = 'QN20260617001'
const UNKNOWN = 'ZZ42'

async function open() {
  signInAs(FATHER)
  // Without such an order among the demo data the tests can not run.
  const order = mallOrdersOf(personById(FATHER)).find(({ refundSts, refund }) => refundSts === 2 && refund?.applyType === RETURN_AND_REFUND)!
  const { state } = mountPage(useReturnParcel, { phone: '13800000001', orderNum: order.orderNumber })
  const { company } = state
  // A short real wait, in which the demo server's answers arrive.
  const answered = () => new Promise(resolve => setTimeout(resolve, 30))
  await answered()
  return {
    order,
    ...state,
    // Comes back when the look-up has had time to finish, unless a test holds its answer back.
    async typeNumber(text: string) {
      company.expressNo.value = text
      await answered()
    },
    typeName: (text: string) => void (company.expressName.value = text),
    namesOffered: () => company.suggestions.value.map(({ name }) => name),
  }
}

it('takes a company that was picked before an unknown number is typed', async () => {
  const { order, company, submit, typeName, typeNumber, namesOffered } = await open()
  typeName('ems')
  expect(namesOffered()).toEqual(['EMS邮政特快'])
  company.pick(company.suggestions.value[0])
  // For a moment the number looks like another company's.
  await typeNumber(RECOGNISED)
  // A recognised company replaces the picked one in the field, but the pick is remembered.
  expect(company.expressName.value).toBe('青鸟速递')
  // Nothing is found for this number, so the remembered pick returns.
  await typeNumber(`${RECOGNISED}-X`)
  expect(company.expressName.value).toBe('EMS邮政特快')

  // A double tap submits once.
  await Promise.all([submit(), submit()])
  expect(toastTexts()).toEqual(['提交成功'])
  expect([order.refundSts, order.refund]).toMatchObject([5, { expressNo: `${RECOGNISED}-X`, commanyName: 'EMS邮政特快' }])
  expect(host.events.map(({ name }) => name)).toEqual(['refresh-shop-order-detail', 'refresh-shop-order'])
  // The page closes some time after the success, so this has to wait.
  await vi.waitFor(() => expect(host.navigations).toHaveLength(1))
})

it('names what is missing, and wants a company that exists, whatever the number', async () => {
  const { phone, company, submit, typeName, typeNumber, namesOffered } = await open()
  const [{ name }] = companies
  // Spaces alone do not count as a number.
  await typeNumber('  ')
  await submit()
  // An unknown number fills in no company, so that is the next thing missing.
  await typeNumber(UNKNOWN)
  await submit()
  // Part of a name brings up the suggestion, but is not yet a known company.
  typeName(name.slice(0, 2))
  expect(namesOffered()).toEqual([name])
  // A missing phone number is named before the company that does not exist.
  phone.value = ''
  await submit()
  phone.value = '13800000001'
  await submit()
  expect(toastTexts()).toEqual(['请输入物流单号', '请输入物流公司', '请输入联系电话', '请输入真实存在的物流公司'])

  typeName(name)
  // A name typed in full is known, and then nothing more is suggested.
  expect([company.isKnown.value, namesOffered()]).toEqual([true, []])

  // Clears the user's own choice, so what follows comes from the number alone.
  typeName('')
  await typeNumber(RECOGNISED)
  expect(company.isKnown.value).toBe(true)
  // The number is still recognised, but it does not vouch for a different name in the field.
  typeName('青')
  expect(company.isKnown.value).toBe(false)
})

it('keeps the company that he picks while his number is still being looked up', async () => {
  const { company, typeNumber } = await open()
  let answer!: () => void
  // The answer stays open until the test calls `answer`.
  host.intercept = ({ url }) => url.includes(RECOGNISED) ? new Promise(resolve => answer = () => resolve(envelope({ data: [companies[0]] }))) : undefined
  await typeNumber(RECOGNISED)
  // The pick changes the name during the look-up, which makes the answer outdated.
  company.pick(companies[1])
  answer()
  await new Promise(resolve => setTimeout(resolve, 10))
  expect(company.expressName.value).toBe(companies[1].name)
})

it('ignores a late answer for a number that has been changed since', async () => {
  const { company, typeNumber } = await open()
  let answer!: () => void
  host.intercept = ({ url }) => {
    if (url.includes(RECOGNISED))
      return new Promise(resolve => answer = () => resolve(envelope({ data: [companies[0]] })))
  }
  await typeNumber(RECOGNISED)
  // This number is looked up at once and finds nothing; the answer for the first one comes after
  // it.
  await typeNumber(UNKNOWN)
  answer()
  await new Promise(resolve => setTimeout(resolve, 10))
  // The late company appears neither in the field nor among the known ones.
  expect([company.expressName.value, company.isKnown.value]).toEqual(['', false])
})

it('says when the companies can not be had, and takes no tenth photo', async () => {
  // Set before `open`, because the companies are fetched as the page loads.
  host.intercept = ({ url }) => url.includes('expressPageList') ? ({ statusCode: 500 }) : undefined
  host.chosenImages = Array.from({ length: 12 }, (_, index) => `/tmp/${index}.png`)
  const { photos, addPhotos } = await open()
  // Of the 12 pictures on offer 9 are taken.
  await addPhotos()
  await addPhotos()
  expect(toastTexts()).toEqual(['请求出错，请稍后重试！', '获取快递公司列表失败', '最多选择9张图片'])
  // One chooser was opened, for 9 pictures; the second call ended with the message.
  expect([photos.paths.value.length, host.imageChoosers.map(({ count }) => count)]).toEqual([9, [9]])
})
