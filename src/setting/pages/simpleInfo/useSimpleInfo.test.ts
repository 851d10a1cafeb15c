import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { globalData } from '@/store/globalData'
import { storage } from '@/utils/storage'
import { takeBluetooth } from '~demo/devices/switches'
import { PASSWORD, personById, UNCLE } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useSimpleInfo } from './useSimpleInfo'

const fourteenth = dayjs().subtract(14, 'year')
const signIns = () => host.requests.filter(request => request.url.endsWith('customer/login'))

function openForm(query?: Record<string, string>) {
  signInAs(UNCLE)
  return mountPage(useSimpleInfo, { phone: personById(UNCLE).phone, ...query }).state
}

it('lets in whoever has a name and is fourteen, and takes no password from the address', async () => {
  const { avatarUrl } = personById(UNCLE)
  const { form, finish } = openForm({ pwd: PASSWORD })
  for (const entry of [{}, { name: '陈小雨' }, ...[1, 0].map(days => ({ birthday: fourteenth.add(days, 'day').format('YYYY-MM-DD') }))]) {
    Object.assign(form, entry)
    await finish()
  }

  expect(toastTexts()).toEqual(['请输入用户名', '请选择生日', '需要年满14岁才可使用'])
  expect(personById(UNCLE)).toMatchObject({ name: '陈小雨', birthdayType: 2, avatarUrl })
  expect(signIns()).toEqual([])
  expect(host.navigations).toEqual(['switchTab /pages/home/index'])
})

it('saves the picture, signs in with the password that was handed over and leads on to the watch', async () => {
  const { avatarUrl } = personById(UNCLE)
  globalData.newAccountPassword = PASSWORD
  const { form, choosePicture, bindWatch } = openForm()
  Object.assign(form, { name: '陈小雨', sex: '2', birthday: '1990-05-04' })
  await choosePicture()
  await Promise.all([bindWatch(), bindWatch()])

  expect(personById(UNCLE).avatarUrl).not.toBe(avatarUrl)
  expect(signIns()).toHaveLength(1)
  expect(globalData).toMatchObject({ userId: UNCLE, newAccountPassword: '' })
  expect([storage.get('sex'), storage.get('goodsType')]).toEqual([2, '1'])
  expect(host.navigations).toEqual(['redirectTo /package-health/pages/basic-info/index'])
})

it('keeps whoever asks for a watch on a phone without Bluetooth on the form, which he can still finish', async () => {
  takeBluetooth()
  const { bindWatch } = openForm()
  await bindWatch()
  expect([host.modals.map(({ content }) => content), toastTexts(), host.navigations]).toEqual([['当前系统暂不支持蓝牙设备，请使用其他手机进行绑定'], [], []])
})
