/*
 * Takes membership through the app's API clients, from rights, kin and earnings to butlers, cards,
 * volunteers and the bank account. Tests begin signed in as FATHER and switch accounts to see the
 * other side of a step. Within a test the steps build on each other, with refusals tried before
 * and after the step that changes the answer. Expected dates are written out and fit a clock that
 * stands at 17 June 2026.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { APPOINTMENT_STATUS, NO_PROJECT } from '@/domain/membership/appointments'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { maskIdCard } from '@/domain/membership/idCard'
import { shopApi } from '@/shop/shopApi'
import { toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { DAUGHTER, FATHER, MOTHER, newPerson, people, personById, SMS_CODE, UNCLE } from '../data/people'
import { orders, settleOrder } from '../pay/orders'
import { codesOf } from './codes/codes'
import { child, daughter, father, isIdCard, mother } from './rights/idCards'

const { main, setting, programNet } = ApiModel
const channelName = 'WEIXIN_APP'
const address = { province: '浙江省', city: '杭州市', district: '西湖区', area: '青竹新村' }
/**
 * One set of details serves as kin, buyer, card holder and applicant for aid. Tests take
 * `relation` out where the request has no place for it.
 */
const uncle = { realName: '陈建华', relation: '本人', phone: '13800000004', idCard: '330106196202170013', ...address }
const page = { pageNum: 1, pageSize: 10 }

const rightsOf = async (idCard: string) => (await setting.getHealthEquityParticulars({ idCard })).data
const codeFor = (text: string) => ({ ...page, userInfo: text })

beforeEach(() => signInAs(FATHER))

it('has numbers with true birth dates and right last digits', () => {
  // The birthday without its dashes has to appear in the number, so the two can't drift apart when
  // someone edits the data.
  expect([father, mother, daughter, child].every(({ idCard, birthday }) => isIdCard(idCard) && idCard.includes(birthday.replaceAll('-', '')))).toBe(true)
  expect(maskIdCard(father.idCard, 6)).toContain('********')
})

it('answers an account about itself and its kin, and about nobody else', async () => {
  // Null and a refusal are different answers. MOTHER may be asked about and simply has no rights,
  // while `child`, below, is refused to FATHER altogether.
  expect([(await rightsOf(father.idCard))?.status, await rightsOf(mother.idCard), (await rightsOf(daughter.idCard))?.realName]).toEqual([2, null, '陈晓雯'])
  const { data: application } = await setting.getVolunteerLatestApplicationRecord({ idCard: father.idCard })
  expect(application).toMatchObject({ reviewStatus: 2, hasEquity: 1, age: 68 })
  for (const ask of [setting.getHealthEquityParticulars, setting.getVolunteerLatestApplicationRecord, programNet.getFindApplyInfo])
    await expect(ask({ idCard: child.idCard })).rejects.toBeDefined()
  // The number is neither on a health card of FATHER's nor one that he may ask about, so no token
  // is given.
  await expect(setting.getVideoDoctorToken({ selfLogin: 0, thirdUserId: child.idCard })).rejects.toBeDefined()
  signInAs(DAUGHTER)
  // The same number that was refused to FATHER is answered for DAUGHTER.
  expect((await rightsOf(child.idCard))?.status).toBe(1)
  expect((await main.getHealthEquityList({ ...page, status: '1' })).data.records.map(({ idCard }) => idCard)).toEqual([child.idCard])
})

it('sells rights at its own price, once for each payment, and pays the inviter', async () => {
  signInAs(UNCLE)
  const { relation, ...order } = uncle
  // The same order goes through further down, once the uncle has been added as kin.
  await expect(setting.buyHealthEquity({ ...order, channelName })).rejects.toBeDefined()
  await setting.addAffection(uncle)
  // Adding the same number again changes the phone and makes no second row: the list below has
  // exactly one.
  await setting.addAffection({ ...uncle, phone: '13900000000' })
  // Age and sex aren't sent but follow from the number: 19620217 makes 64 in June 2026, and the
  // odd 17th digit stands for a man.
  expect((await setting.getKinshipList({})).data).toMatchObject([{ phone: '13900000000', hasEquity: 0, age: 64, sex: 1 }])

  const { data: { orderNo } } = await setting.buyHealthEquity({ ...order, channelName })
  // Placing the order gives no rights yet, and the price of 399 is the server's, as the request
  // names none.
  expect([await rightsOf(uncle.idCard), orders.at(-1)!.price]).toEqual([null, 399])
  settleOrder(orderNo)
  // A second settlement has to throw, or one payment would count twice.
  expect(() => settleOrder(orderNo)).toThrow()
  const bought = await rightsOf(uncle.idCard)
  // A renewal does send an amount, and any other than the price is refused.
  await expect(setting.rechargeHealthEquity({ idCard: uncle.idCard, amount: '1.00', channelName })).rejects.toBeDefined()
  settleOrder((await setting.rechargeHealthEquity({ idCard: uncle.idCard, amount: '399.00', channelName })).data.orderNo)
  // The renewal is added to the end of the first year, so 2027-06-17 becomes 2028-06-17.
  expect([bought?.expireTime.slice(0, 10), (await rightsOf(uncle.idCard))?.expireTime.slice(0, 10)]).toEqual(['2027-06-17', '2028-06-17'])

  signInAs(FATHER)
  // FATHER earns from the purchase and from the renewal. The later one comes first, so the
  // purchase's `orderNo` is in the second row.
  expect((await setting.getEarningsParticularsList(codeFor('陈建华'))).data.records).toMatchObject([{ orderNo: expect.any(String), rewardType: 1 }, { orderNo }])
  // Two payments by the same person still make one member of the team.
  expect((await setting.getPpularizeRecordList({ ...codeFor('陈建华'), userType: '2' })).data.total).toBe(1)
})

it('filters the team and the earnings', async () => {
  const all = (await setting.getPpularizeRecordList(page)).data
  const kinds = await Promise.all(['1', '2'].map(async userType => (await setting.getPpularizeRecordList({ ...page, userType })).data.total))
  // The two kinds must add up to the whole, and neither may be empty, or a filter that returned
  // everything for one and nothing for the other would pass. Three pages of ten mean 21 to 30
  // people.
  expect([all.pages, kinds[0] + kinds[1], kinds.every(Boolean)]).toEqual([3, all.total, true])

  // A page of 100 brings in enough rows to span several months.
  const earnings = (await setting.getEarningsParticularsList({ ...page, pageSize: 100 })).data.records
  const months = [...new Set(earnings.map(({ createTime }) => createTime!.slice(0, 7)))]
  expect(months.length).toBeGreaterThan(4)
  // The month comes from a row that exists, so the filter has something to find; `every` would
  // also be true of an empty list.
  expect((await setting.getEarningsParticularsList({ ...page, time: months[1] })).data.records.every(({ createTime }) => createTime!.startsWith(months[1]))).toBe(true)
  const advising = (await setting.getEarningsParticularsList({ ...page, rewardType: '3' })).data.records
  // Asking for type 3 brings type 4 as well, so the filter stands for a group and not for a single
  // value.
  expect(new Set(advising.map(({ rewardType }) => rewardType))).toEqual(new Set([3, 4]))
})

it('books a free slot once, and the butler answers', async () => {
  const date = '2026-06-19'
  const slots = async () => (await setting.getReservationTimeSettings({ date })).data!
  const { timeSlot, removeTimeSlot } = await slots()
  // A free slot is looked up, not written out, so the test doesn't depend on which ones the demo
  // data has taken.
  const slot = timeSlot!.find(time => !removeTimeSlot!.includes(time))!
  const request = { butlerId: 501, userId: FATHER, reservationDate: date, projectId: null, startTime: `${slot}:00`, weekNum: 5, remark: '' }
  expect((await setting.addMajordomTime(request)).data).toBeTruthy()
  expect((await slots()).removeTimeSlot).toContain(slot)
  // The same request worked a moment ago. It is refused now because the slot has gone.
  await expect(setting.addMajordomTime(request)).rejects.toBeDefined()
  // 19 June 2026 is a Friday and 21 June a Sunday.
  await expect(setting.addMajordomTime({ ...request, reservationDate: '2026-06-21' })).rejects.toBeDefined()
  await expect(setting.addMajordomTime({ ...request, startTime: `${timeSlot!.at(-1)}:00`, projectId: NO_PROJECT.id })).rejects.toBeDefined()
  expect((await setting.getReservationTimeSettings({ date: '2026-06-17' })).data!.removeTimeSlot).toContain('14:30')

  const listOf = async (orderStatus: 2 | 3 | 4 | 7) => (await setting.getMyAppointmentList({ ...page, orderStatus })).data
  const counts = await Promise.all(Object.values(APPOINTMENT_STATUS).map(async status => (await listOf(status)).total))
  // The counts follow the order of `APPOINTMENT_STATUS`, so reordering its members breaks this
  // line. They are totals, since 23 wouldn't fit on a page of ten.
  expect(counts).toEqual([2, 2, 1, 23])
})

it('gives a new account the butler of a card, and only one', async () => {
  // Added straight to the table, because the people used elsewhere here may already have a butler.
  people.push(newPerson({ id: 2001, phone: '13912345678', name: '新用户', sex: '1', birthday: '1960-01-01' }))
  signInAs(2001)
  expect((await main.getStewardInfo()).data).toEqual([])
  await main.setExclusiveButler({ butlerId: '502' })
  expect((await main.getStewardInfo()).data).toMatchObject([{ id: 502, realname: '沈立新' }])
  // Another butler is refused once one is set, so the first choice stands.
  await expect(main.setExclusiveButler({ butlerId: '501' })).rejects.toBeDefined()
})

it('follows a service at home from the choice of a butler to its codes', async () => {
  const [{ orderId }] = (await shopApi.getSorelServiceOrderList()).data!
  const detail = async () => (await shopApi.getSorelServiceOrderDetail({ orderId })).data!
  expect(await detail()).toMatchObject({ status: 2, confirmedStatus: 0, sysUser: null })
  const butlers = (await shopApi.findButlerByOrderId({ orderId })).data!
  // There is nothing to confirm until a butler has been chosen.
  await expect(shopApi.confirmButler({ orderId })).rejects.toBeDefined()
  await shopApi.submitChooseButler({ orderId, butlerId: butlers[1].id })
  // Choosing moves only `confirmedStatus`. The codes appear with the confirmation, as many as
  // `codeCount` says.
  expect(await detail()).toMatchObject({ status: 2, confirmedStatus: 1, codeList: [] })
  await shopApi.confirmButler({ orderId })
  const { status, codeList, codeCount } = await detail()
  expect([status, codeList!.length]).toEqual([1, codeCount])
})

it('opens one health service card with a code, and renews another', async () => {
  // `codesOf` puts usable codes first, so the first one can be exchanged.
  const [{ code }] = codesOf(personById(FATHER), SERVICE_CODE.HEALTH_CARD)
  const goods = (await main.getHealthServiceCardInfo({})).data!
  // The name is the uncle's and the number is FATHER's, so the card has to take its holder from
  // the request.
  const { relation, ...holder } = { ...uncle, idCard: father.idCard }
  const order = { goodsId: goods.id, extraInfo: holder }
  expect((await main.getUserHealthCard({})).data).toBeNull()
  await main.orderHealthServiceCard({ ...order, exchangeCode: code, channelName: 'EXCHANGE_CODE' })
  // Status 1 is that of a first card, which starts under observation.
  expect((await main.getUserHealthCard({})).data).toMatchObject({ status: 1, idCard: father.idCard })
  // The code was used up by the order above, so the same order fails and the toast says why.
  await expect(main.orderHealthServiceCard({ ...order, exchangeCode: code, channelName: 'EXCHANGE_CODE' })).rejects.toBeDefined()
  expect(toastTexts().at(-1)).toBe('该兑换码已被兑换')

  signInAs(MOTHER)
  const end = (await main.getUserHealthCard({})).data!.expireTime
  // No code this time: the order is paid through the channel, and the card is extended when it is
  // settled.
  settleOrder((await main.orderHealthServiceCard({ ...order, channelName })).data!.orderNo)
  // MOTHER's card has five days left on 17 June, hence 2026-06-22. The year is added to that end;
  // counted from today it would give 2027-06-17.
  expect([end.slice(0, 10), (await main.getUserHealthCard({})).data!.expireTime.slice(0, 10)]).toEqual(['2026-06-22', '2027-06-22'])
})

it('reviews a volunteer, whose two roads are one table', async () => {
  signInAs(DAUGHTER)
  const pictures = { idCardPortrait: '/a.png', idCardNationalEmblem: '/b.png', userPhoto: '/c.png', serviceSignUrl: '/d.png', commitmentSignUrl: '/e.png' }
  const request = { realName: child.realName, idCard: child.idCard, relation: '子女', ...pictures, guardianSignUrl: '' }
  // The applicant is twelve, and without a guardian's signature the application is refused.
  await expect(setting.applyVolunteer(request)).rejects.toBeDefined()
  await setting.applyVolunteer({ ...request, guardianSignUrl: '/f.png' })
  // The first application came through `setting` and is still waiting, and it blocks this one
  // through `programNet`: both clients write to the same table.
  await expect(programNet.applyVolunteer({ ...request, applyType: 1, guardianSignUrl: '/f.png' })).rejects.toBeDefined()
  const { createRequestClient } = await import('@/api/request')
  // A call without a reason approves the application, and one with a reason turns it down.
  const review = (failReason?: string) => createRequestClient().post('demo/reviewVolunteer', { failReason })
  const aid = { ...uncle, thingHappened: '住院', cooperationReason: '手术', amount: '3000', fileList: [] }

  await review('照片不清楚')
  expect((await main.getVolunteerApplyList(page)).data).toMatchObject([{ reviewStatus: 1, failReason: '照片不清楚', age: 12 }])
  // Refused while the application stands rejected. The same request passes after the approval
  // below.
  await expect(setting.submitMutualApply(aid)).rejects.toBeDefined()
  // A rejection doesn't close the way: the same person may apply again, here through the other
  // client.
  await programNet.applyVolunteer({ ...request, applyType: 1, guardianSignUrl: '/f.png' })
  await review()
  expect((await setting.getVolunteerLatestApplicationRecord({ idCard: child.idCard })).data).toMatchObject({ reviewStatus: 2, certNo: expect.any(String) })
  await setting.submitMutualApply(aid)
  await expect(setting.submitMutualApply({ ...aid, amount: '0' })).rejects.toBeDefined()
  expect((await setting.getAgreementList({})).data!.map(({ name }) => name)[0]).toBe(`${import.meta.env.VITE_FOUNDATION_NAME}志愿者服务协议`)
})

it('keeps one bank account, and writes no number to the console', async () => {
  // The spies must be in place before the first request, or what it logs would be missed.
  const lines = ['log', 'info', 'warn', 'error'].map(name => vi.spyOn(console, name as 'log').mockImplementation(() => {}))
  const account = { id: '' as const, userName: '陈建国', idCard: father.idCard, bankCardNumber: '6200000000000001', bankName: '演示银行', phone: '13800000001' }
  // A wrong SMS code must stop the account from being saved.
  await expect(programNet.saveUserBankInfoPage({ ...account, code: '000000' })).rejects.toBeDefined()
  await programNet.saveUserBankInfoPage({ ...account, code: SMS_CODE })
  // The second save replaces the first, so the list below holds one row, with the new bank.
  await programNet.saveUserBankInfoPage({ ...account, bankName: '另一家银行', code: SMS_CODE })
  const query = { ...page, phone: '', userName: '', orgId: '' } as const
  expect((await programNet.findUserBankInfoPage(query)).data.records).toMatchObject([{ bankName: '另一家银行' }])
  const logged = JSON.stringify(lines.flatMap(({ mock }) => mock.calls))
  // Compared as a list and not as a yes or no, so a failure shows which number was logged.
  expect([father.idCard, account.bankCardNumber].filter(number => logged.includes(number))).toEqual([])
  signInAs(MOTHER)
  // MOTHER sees nothing of the account that FATHER saved.
  expect((await programNet.findUserBankInfoPage(query)).data.total).toBe(0)
})
