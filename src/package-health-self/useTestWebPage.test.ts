/*
 * Checks the pages that show hosted tests: where the messages of a web page lead, which address a
 * result is shown at, and what the share card says. Each case mounts the page's composable with a
 * query and looks at its state or at the navigations that the host recorded.
 */
import { expect, it } from 'vitest'
import { hostedTests } from '@/features/assessments/hostedTests'
import { envConfig } from '@/utils/envConfig'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useHealthWebPage } from './pages/healthSelfH5/useHealthWebPage'
import { useTestResult } from './pages/healthSelfTestDetailH5/useTestResult'

const OWN_PAGE = hostedTests.selfCheck({ sex: 1, userId: FATHER, sharePhone: '' })
const web = envConfig.getWebHost()

/**
 * Gives the host's own list, which grows with each navigation, not just what these messages
 * caused.
 */
function afterMessages(link: string, ...messages: unknown[]) {
  mountPage(useHealthWebPage, { link }).state.receive(messages)
  return host.navigations
}

it('opens the self-check that was saved, or the psychological records', () => {
  // Only the first message counts: the one with id 8 opens nothing.
  expect(afterMessages(OWN_PAGE, { id: 7, sharePhone: '13800000001' }, { id: 8 })).toEqual(['navigateTo /package-health-self/pages/healthSelfInspectionDetail/healthSelfInspectionDetail?id=7&sharePhone=13800000001'])
  // Emptied by hand, or the first navigation would still stand before the second one.
  host.navigations = []
  expect(afterMessages(OWN_PAGE, { backtoHome: true, action: 'closePage' })).toEqual(['redirectTo /setting/pages/psychologicalRecords/psychologicalRecords?type=1'])
})

it.each([
  ['a foreign site', 'https://a.example/h5/', { id: 7 }],
  ['a message without a result', OWN_PAGE, { action: 'log' }],
  ['no message', OWN_PAGE, undefined],
])('goes nowhere for %s', (_, link, message) => {
  // The foreign site posts the same id that opens a page from our own host, so here the address
  // alone makes the difference.
  expect(afterMessages(link, message)).toEqual([])
})

// A path is joined to the web host without a doubled slash; a full address is trimmed and keeps
// its capitals. An empty link stays empty and gets no `_t`.
it.each([
  [{ link: '/pages/a/index?type=2' }, `${web}pages/a/index?type=2&_t=`],
  [{ link: ' HTTPS://a.example/x' }, 'HTTPS://a.example/x?_t='],
  [{ link: '' }, ''],
  [{ testPaper: '3', surveyId: '4' }, `${web}pages/selfTestResult/index?testPaper=3&surveyId=4&surveyType=&userId=&_t=`],
])('finds the result for %j', (query, address) => {
  // The time stamp differs at every run, so the digits at the end are cut off before comparing.
  expect(mountPage(useTestResult, query as Record<string, string>).state.address.value?.replace(/\d+$/, '')).toBe(address)
})

it('invites friends to the survey in the user’s name', () => {
  signInAs(FATHER)
  expect(mountPage(useTestResult, { surveyId: '4', surveyData: JSON.stringify({ shareSwitch: 1, shareUrl: 'https://a.example/card.png' }) }).state.shareCard())
    .toMatchObject({ title: '陈建国邀请您自测，快去测试吧', imageUrl: 'https://a.example/card.png' })
})
