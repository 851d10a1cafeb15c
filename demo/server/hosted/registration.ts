import type { Document } from './layout'
import { prose } from '../data/prose'

/** What someone sees who scans an invitation's code with another app. Nothing for a text that is neither a phone nor an organisation's code. */
export function registrationPage(code: string, inviteType = '1'): Document | undefined {
  if (!/^(?:\d{11}|[\da-z]{6})$/i.test(code))
    return undefined
  const query = new URLSearchParams({ [code.length === 6 ? 'authCode' : 'invitePhone']: code, inviteType })
  return {
    title: '邀请您加入 Kestova',
    banner: { icon: 'love-letter', subtitle: '和家人一起，把健康管起来' },
    body: `${prose(`
      - 连接手表和血压计，数据自动记录。
      - 家人不在身边，也能看到彼此的健康状况。
      - 专属健康管家，有问题随时问。
      > 您的邀请码：<strong>${code}</strong>`)}<a class="button" href="/#/package-login/pages/login/index?${query}" target="_top">打开应用，去注册</a>`,
  }
}
