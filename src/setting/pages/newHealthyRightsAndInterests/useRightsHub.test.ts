import type { MenuRow } from '@/features/account/useMenus'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { EQUITY_STATUS } from '@/domain/membership/equity'
import { notePayment } from '@/features/pay/recentPayments'
import { DAUGHTER, FATHER, UNCLE } from '~demo/server/data/people'
import { rights, rightsUnder } from '~demo/server/membership/rights/equity'
import { daughter, father, mother } from '~demo/server/membership/rights/idCards'
import { applications } from '~demo/server/membership/rights/volunteers'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useRightsHub } from './useRightsHub'

const INTRODUCTION = 'navigateTo /setting/pages/equityIntroduce/equityIntroduce'
const address = { province: '浙江省', city: '杭州市', district: '西湖区', area: '青竹新村' }

async function openHub(personId: number) {
  signInAs(personId)
  const { state: hub, hide, show, fire } = mountPage(useRightsHub)
  const settle = () => vi.waitUntil(() => hub.status.value !== 'loading' && hub.volunteer.state.value.text)
  await settle()
  return { hub, settle, hide, show, fire }
}

const tap = (entries: MenuRow[], title: string) => entries.find(entry => entry.title === title)!.open!()
const lastQuery = () => Object.fromEntries(new URLSearchParams(host.navigations.at(-1)!.split('?')[1]))

beforeEach(() => host.intercept = undefined)

it('forgets the former person at the tap, and never sells anything for him', async () => {
  const { hub } = await openHub(FATHER)
  expect([hub.equity.value?.realName, hub.volunteer.state.value.text]).toEqual(['陈建国', '查看详情'])

  host.intercept = ({ url }) => url.includes('getHealthEquityByIdCard') ? { errMsg: 'request:fail' } : undefined
  const choosing = hub.choose(1)
  expect([hub.equity.value, hub.status.value]).toEqual([undefined, 'loading'])
  await choosing
  expect([hub.equity.value, hub.status.value]).toEqual([undefined, 'failed'])

  host.intercept = undefined
  await hub.load()
  expect([hub.status.value, hub.person.value.realNameStr, hub.equity.value]).toEqual(['loaded', '林秀英', undefined])
  hub.buy()
  expect(JSON.parse(lastQuery().data)).toMatchObject({ realName: '林秀英', idCard: mother.idCard, phone: mother.phone, province: '浙江省' })
  expect(lastQuery().isAffection).toBe('true')
})

it('drops answers about the former person that come late', async () => {
  const { hub, settle } = await openHub(FATHER)
  host.intercept = ({ data }) => JSON.stringify(data ?? '').includes(father.idCard) ? new Promise(resolve => setTimeout(resolve, 50)) : undefined
  const late = hub.load()
  await vi.waitUntil(() => host.requests.at(-1)!.url.includes('getHealthEquityByIdCard'))
  await hub.choose(2)
  await Promise.all([late, settle()])
  expect([hub.equity.value?.idCard, hub.volunteer.state.value.text]).toEqual([daughter.idCard, '立即申请'])
  // He is paid to his own account, also by way of the menu.
  for (const open of [() => tap(hub.services.entries.value, '账户设置'), hub.services.open]) {
    await open()
    expect(lastQuery().idCard).toBe(father.idCard)
  }
})

it('follows the list on every show: to the record of a new member, and from a deleted relative to the user', async () => {
  const { hub, show } = await openHub(UNCLE)
  hub.buy()
  expect(host.navigations).toEqual([INTRODUCTION])
  tap(hub.volunteer.entries.value, '救助申请')
  hub.openDetail()
  expect(toastTexts()).toEqual(['请购买Tarrow权益', '请购买Tarrow权益'])

  const own = { realName: '陈建华', relation: '本人', phone: '13800000004', idCard: '330106196202170013', ...address }
  const mothers = { ...own, realName: '王桂兰', relation: '父母', idCard: '330106193802170021' }
  await ApiModel.setting.addAffection(mothers)
  await ApiModel.setting.addAffection(own)
  rights.push({ ...rightsUnder(father.idCard)!, idCard: own.idCard, realName: own.realName })
  show()
  await vi.waitUntil(() => hub.equity.value)
  hub.buy()
  expect(host.navigations.at(-1)).toBe(`navigateTo /setting/pages/equityTopUp/equityTopUpPage?idCard=${own.idCard}`)

  await hub.choose(1)
  await hub.load()
  expect(hub.person.value.realNameStr).toBe('王桂兰')
  await ApiModel.setting.deleteAffection({ id: hub.person.value.id })
  await hub.load()
  expect([hub.person.value.realNameStr, hub.equity.value?.realName]).toEqual(['陈建华', '陈建华'])
})

it('leads to the volunteers only whom they take', async () => {
  const { hub, settle } = await openHub(FATHER)
  tap(hub.volunteer.entries.value, '服务协议')
  expect(lastQuery()).toEqual({ title: '服务协议', idCard: father.idCard })

  rightsUnder(father.idCard)!.status = EQUITY_STATUS.CLOSED
  await hub.load()
  expect(hub.volunteer.isShown.value).toBe(false)
  tap(hub.member.entries.value, '会员证书')
  expect(JSON.parse(lastQuery().data)).toMatchObject({ realName: '陈建国', status: EQUITY_STATUS.CLOSED })

  // His wife is older too, and has no rights: nothing is asked about her.
  host.requests = []
  await hub.choose(1)
  expect([hub.volunteer.isShown.value, host.requests.length]).toEqual([false, 1])

  const daughters = await openHub(DAUGHTER)
  tap(daughters.hub.volunteer.entries.value, '救助权益')
  expect(toastTexts()).toEqual(['请申请加入志愿者权益'])
  applications.push({ ...applications[0], id: 2, accountId: DAUGHTER, idCard: daughter.idCard, reviewStatus: 1 })
  await daughters.hub.load()
  await settle()
  expect(daughters.hub.volunteer.state.value.text).toBe('审核失败')
  daughters.hub.volunteer.open()
  expect(lastQuery()).toMatchObject({ idCard: daughter.idCard, quitIndex: '1' })
})

it('gives the video doctor the token of the person shown', async () => {
  const { hub } = await openHub(FATHER)
  await hub.choose(2)
  await Promise.all([tap(hub.member.health, '24h视频医生'), tap(hub.member.health, '特药520万')])
  await vi.waitUntil(() => host.navigations.length)
  expect(host.requests.filter(({ url }) => url.endsWith('getToken')).map(({ data }) => data)).toEqual([{ selfLogin: 0, thirdUserId: daughter.idCard }])
  expect(lastQuery().link).toMatch(/&token=.+&openId=.*&outApiName=kestova$/)
})

it('shows at a pull the rights that were paid for a moment ago', async () => {
  const own = rightsUnder(father.idCard)!
  rights.splice(rights.indexOf(own), 1)
  const { hub, fire } = await openHub(FATHER)
  expect(hub.equity.value).toBeUndefined()
  rights.push(own)
  await Promise.all(fire('pullDownRefresh')!)
  expect(hub.equity.value?.realName).toBe(father.realName)
})

it('looks for rights paid for just now without a word, and takes nothing away when no answer comes', async () => {
  const own = rightsUnder(father.idCard)!
  rights.splice(rights.indexOf(own), 1)
  const { hub, hide, show } = await openHub(FATHER)
  expect(hub.volunteer.isShown.value).toBe(false)

  vi.useFakeTimers()
  hide()
  notePayment(['权益'])
  await vi.advanceTimersByTimeAsync(1000)
  show()
  await vi.advanceTimersByTimeAsync(1000)
  const seen = new Set<unknown>()
  const asked = host.requests.length
  host.intercept = async () => {
    await new Promise(resolve => setTimeout(resolve, 2000))
    seen.add(host.loading)
    return { errMsg: 'request:fail' }
  }
  for (let second = 0; second < 12; second++) {
    await vi.advanceTimersByTimeAsync(1000)
    seen.add(hub.status.value)
  }
  expect([host.requests.length > asked + 1, ...seen, ...toastTexts()]).toEqual([true, 'loaded', undefined])

  rights.push(own)
  host.intercept = undefined
  await vi.advanceTimersByTimeAsync(30_000)
  expect([hub.equity.value?.realName, hub.volunteer.isShown.value]).toEqual([father.realName, true])
})
