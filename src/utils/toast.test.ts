import { expect, it } from 'vitest'
import { setSystem } from '~demo/phone/profile'
import { host } from '~tests/unit/host'
import { toast } from './toast'

it.each([
  ['mp-weixin', 'WIFI配网连接失败', 'none'],
  ['mp-weixin', '请填写WIFI密码', 'error'],
  ['app', 'WIFI配网连接失败', 'error'],
])('in the %s keeps "%s" whole, with the icon %s', (uniPlatform, title, icon) => {
  setSystem('android', { uniPlatform })
  toast(title, { icon: 'error' })
  expect(host.toasts).toMatchObject([{ title, icon }])
})
