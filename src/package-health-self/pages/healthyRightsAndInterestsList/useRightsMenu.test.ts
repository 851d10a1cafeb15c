/*
 * Checks where the rights menu leads, above all that the video doctor's token goes to no address
 * taken from a link. A signed-in demo user opens the page with a query, and the navigations and
 * toasts in `host` show the outcome.
 */
import { expect, it } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { father, mother } from '~demo/server/membership/rights/idCards'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useRightsMenu } from './useRightsMenu'

/**
 * Mounts the page and gives its titles and a way to tap a row by title; a missing row makes the
 * test throw.
 */
function menu(query: Record<string, string>) {
  const { rows } = mountPage(useRightsMenu, query).state
  return { titles: rows.value.map(({ title }) => title), open: (title: string) => rows.value.find(row => row.title === title)!.open!() }
}

it('sends the video doctor\'s token only to the address in the holder\'s rights', async () => {
  signInAs(FATHER)
  // A foreign address, put into the query twice: inside `userInfo` and as a parameter of its own.
  const videoDoctorWx = 'https://elsewhere.test/?a=1'
  const userInfo = JSON.stringify({ ...father, status: 2, videoDoctorWx })

  await menu({ type: '1', idCard: father.idCard, userInfo, videoDoctorWx }).open('健康权益')
  // A navigation reads like 'navigateTo /path?query'. The second part is the path, and the base
  // only makes it parseable as a URL.
  const opened = new URL(host.navigations[0].split(' ')[1], 'https://app.test')
  expect(opened.searchParams.get('title')).toBe('视频医生')
  expect(opened.searchParams.get('link')).toMatch(/\/h5\/videoDoctor\?service=rights&token=video-doctor-1001$/)

  // His wife has no rights.
  await menu({ type: '1', idCard: mother.idCard, userInfo, videoDoctorWx }).open('健康权益')
  // Still the one from the first menu, so the second tap opened nothing.
  expect(host.navigations).toHaveLength(1)
  expect(toastTexts()).toEqual(['服务暂时无法打开，请稍后再试'])
})

it('ends the other services with the account\'s own rights', () => {
  signInAs(FATHER)
  const { titles, open } = menu({ type: '3', idCard: father.idCard })
  expect(titles).toEqual(['我的团队', '亲情注册', '账户设置', '联系客服', '会员权益'])
  open('会员权益')
  expect(host.navigations).toEqual(['navigateTo /setting/pages/myEquity/myEquityPage?userId=1001&isMine=true'])
})
