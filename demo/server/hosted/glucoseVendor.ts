import type { Document } from './layout'
import { prose } from '../data/prose'
import { authoriseMonitor, personOfUniqueId } from '../devices/glucoseMonitorRoutes'

/** Stands in for the glucose monitor's vendor, who asks whether the app may read the user's values. */
export function authorisationPage(uniqueId = ''): Document | undefined {
  return personOfUniqueId(uniqueId) && {
    title: '爱看账号授权',
    banner: { icon: 'drop-of-blood', subtitle: '让血糖数据同步到 Kestova' },
    body: `${prose(`
      Kestova 申请读取您在爱看的以下信息：
      - 动态血糖仪的佩戴记录
      - 血糖数据和监测报告`)}<a class="button" href="/mobile/shareApi/authorizate/android?uniqueId=${uniqueId}">同意授权</a>`,
  }
}

/** Where the vendor sends a user who has agreed. */
export function authorisedPage(uniqueId = ''): Document | undefined {
  const person = personOfUniqueId(uniqueId)
  if (!person)
    return undefined
  authoriseMonitor(person)
  return { title: '授权成功', banner: { icon: 'drop-of-blood', subtitle: '血糖数据将自动同步' }, body: prose('请返回应用，再次打开“动态血糖仪”，即可查看血糖数据。') }
}
