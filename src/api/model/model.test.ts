import { beforeEach, describe, expect, it, vi } from 'vitest'
import { envConfig } from '@/utils/envConfig'
import { storage } from '@/utils/storage'
import { setSystem } from '~demo/phone/profile'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { ApiModel } from '.'
import { createEndpoints } from '../endpoints'

const { login, main, setting, program, report, miniJump } = ApiModel
const sent = () => host.requests.map(({ method, url, data }) => [`${method} ${url.replace('https://mobile.demo.test', '')}`, data])

beforeEach(() => {
  host.intercept = () => envelope({})
})

it.each([
  [() => main.getUserOpenId('a&b=c'), `GET /mobile/customer/weixin/getOpenId?appId=${envConfig.wxAppId}&code=a%26b%3Dc`, undefined],
  [() => main.getAnalyseRank('../x'), 'GET /mobile/customer/analyse/rank/..%2Fx', undefined],
  [() => main.getVersionOrLimits({ type: 1 }), 'GET /mobile/butler/getVersion?type=1&version=1', undefined],
  [() => setting.getTimeReservation({ id: 3 }), 'GET /mobile/customer/reservation/3?id=3', undefined],
  [() => setting.deteleFamily({ id: 4 }), 'DELETE /mobile/customer/family/4', { id: 4 }],
  [() => program.deletePsychologicalRecord({ randomId: 'a&b' }), 'DELETE /mobile/customer/testRecords/deleteByRandomId?randomId=a%26b', undefined],
  [() => report.GetRR50Data('2025-03-01 08:00'), 'POST /mobile/customer/watchHistory/getRR50Data?date=2025-03-01%2008%3A00', {}],
  // The test host is named mobile.…, which must survive the cutting of "/mobile".
  [() => report.GetReportOffset({}), 'POST /btddc/bluetooth/device/offset/query', {}],
  [() => main.getActivityList({ pageNum: 1, pageSize: 10 }), 'POST /marketing/user/checkin/activity/page', { pageNum: 1, pageSize: 10 }],
  [() => login.OneKeyLogin({} as never), 'POST /mobile/customer/appQuickLogin%20', {}],
] as [() => Promise<unknown>, string, unknown][])('sends $1', async (call, request, body) => {
  await call()
  expect(sent()).toEqual([[request, body]])
})

it('takes a second argument as request options only where a method offers that', async () => {
  const { post, postWithOptions } = createEndpoints()
  const options = { params: { x: 1 } }
  await postWithOptions('a')({}, options)
  await Reflect.apply(post('b'), undefined, [{}, options])
  expect(sent()).toEqual([['POST /mobile/a?x=1', {}], ['POST /mobile/b', {}]])
})

it('announces a change of the user\'s data first, and changes nothing when that fails', async () => {
  storage.set('userId', 7)
  const notice = ['POST /mobile/unHealth/addUserInfoData', { userId: 7, dataType: 6, orgName: '' }]
  await setting.deleteHealthCheckFiles({ ids: '5' })
  host.intercept = () => envelope({ code: 1 })
  await expect(setting.deleteHealthCheckFiles({ ids: '6' })).rejects.toMatchObject({ data: { code: 1 } })
  expect(sent()).toEqual([notice, ['GET /mobile/customer/healthData/deleteFiles?ids=5', undefined], notice])
})

it('asks for a share code with the stored phone number, and not at all without a stored user', async () => {
  await expect(main.getxcxSharQrcode()).rejects.toThrow('用户信息不存在')
  storage.set('userInfoBean', '{broken')
  await expect(main.getxcxSharQrcode()).rejects.toThrow()

  setSystem('ios', { miniProgramAppId: 'wx1' })
  storage.set('userInfoBean', JSON.stringify({ user: { phone: '13800000001' } }))
  await main.getxcxSharQrcode()
  expect(sent()).toEqual([['GET /mobile/customer/weixin/getQRCode?appId=wx1&sharePhone=13800000001&type=1&formType=2', undefined]])
})

describe('jumpToMiniProgram', () => {
  it.each([
    [{ path: 'pages/a', query: { b: '1 2', scene: 'old' }, scene: 's' }, 'pages/a?b=1%202&scene=s'],
    [{}, 'pages/index/index'],
  ])('launches %j', (options, path) => {
    miniJump.jumpToMiniProgram({ appId: 'gh_1', ...options })
    expect(host.modals[0].content).toBe(`gh_1\n${path}`)
  })

  it('does nothing on a system without WeChat', () => {
    setSystem('android', { osName: 'windows' })
    miniJump.jumpToMiniProgram()
    expect(host.modals).toEqual([])
  })

  it('tells the user when the launch fails', async () => {
    vi.spyOn(await import('#phone/miniProgram'), 'launchMiniProgram').mockRejectedValue(new Error('no WeChat'))
    miniJump.jumpToMiniProgram()
    await vi.waitFor(() => expect(toastTexts()).toEqual(['暂时无法打开微信小程序，请稍后重试']))
  })
})
