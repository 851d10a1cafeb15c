/*
 * Checks the hosted pages through the server's own `request`, without a browser: article links,
 * shared reports and invitations.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { reportViews } from '@/subpage/components/reportSheet/reportViews'
import { reportShareLink } from '@/subpage/components/reportSheet/useReportShare'
import { signInAs } from '~tests/unit/session'
import { server } from '..'
import { scienceArticles } from '../articles/science'
import { FATHER } from '../data/people'

it('has the picture of every article, and the page of every link', async () => {
  // An article's content is either an address or the text itself, so only content that starts with
  // `http` is requested along with the banner.
  const addresses = scienceArticles('http://demo').flatMap(({ bannerUrl, content }) => content.startsWith('http') ? [bannerUrl!, content] : [bannerUrl!])
  for (const address of addresses)
    expect((await server.request(address)).status, address).toBe(200)
})

it('shows the report of a share link for the days that it names, and nothing for a link that was tampered with', async () => {
  signInAs(FATHER)
  const pathOf = (view: object, period: { date: string, endDate: string }) => new URL(reportShareLink({ view: view as never, userId: FATHER, period })).pathname
  const [day, week] = [
    pathOf(reportViews.daliyReport, { date: '2026-06-13 11:00:00', endDate: '' }),
    pathOf(reportViews.weekReport, { date: '2026-06-08', endDate: '2026-06-14' }),
  ]
  // Asks for the same day as the link, at another hour, and expects the page to show the blood
  // pressure that the app gets.
  const { data } = await ApiModel.main.getReportInfo({ id: FATHER, type: 1, date: '2026-06-13 12:00:00', endDate: '' })
  expect(await (await server.request(day)).text()).toContain(`<td>血压</td><td>${data!.analyse!.dbp}</td>`)
  expect(await (await server.request(week)).text()).toContain('陈建国的周报')
  // Each path has one part altered, and every `replace` must find its text: an unchanged path
  // would still show the report and fail the test.
  for (const path of [week.replace(/\w{32}/, '0'.repeat(32)), week.replace('-14', ''), day.replace('-12', '-99')])
    expect((await server.request(path)).status, path).toBe(404)
})

it('passes an invitation on to the app, and puts nothing else of the link into the page', async () => {
  const page = async (end: string) => (await server.request(`/mobile/shareApi/register/${end}`)).text()
  // The closing quote shows that the address ends there. `YH8801` has six characters, so it
  // travels as `authCode`.
  expect(await page('YH8801?inviteType=3')).toContain('?authCode=YH8801&inviteType=3"')
  // The first link has markup in `inviteType`, which gets encoded in the address. The second has
  // it in the code: `<b>abc` is six characters long but is refused for its angle brackets.
  expect(await page('13800000001?inviteType="><b>') + await page('%3Cb%3Eabc')).not.toContain('<b>')
})
