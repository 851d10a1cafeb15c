/*
 * Checks which page an article opens and that its query arrives intact.
 */
import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { openArticle } from './scienceArticles'

const DETAIL = '/package-health-self/pages/healthScienceDetail/healthScienceDetail'
const WEB = '/package-health-self/pages/healthSelfH5/healthSelfH5'
/**
 * The "&" and the "%" would break the query if they were not encoded.
 */
const content = 'https://a.example/?b=1&c=50%'

// Numbers come back as texts, and a missing id as an empty one, though the `bean` still lacks it.
it.each([
  [{ id: 7, bannerType: 1, content }, DETAIL, { id: '7', bean: JSON.stringify({ id: 7, bannerType: 1, content }) }],
  [{ bannerType: 3, content }, DETAIL, { id: '', bean: JSON.stringify({ bannerType: 3, content }) }],
  [{ id: 7, bannerType: 9, content }, WEB, { link: content, title: '科普详情' }],
])('opens %j on its page', (article, path, query) => {
  openArticle(article)
  // `URL` needs a scheme to parse the path, so "app:" replaces the recorded verb.
  const { pathname, searchParams } = new URL(host.navigations[0].replace('navigateTo ', 'app:'))
  expect([pathname, Object.fromEntries(searchParams)]).toEqual([path, query])
})
