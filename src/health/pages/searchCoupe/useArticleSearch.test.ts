import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { useArticleSearch } from './useArticleSearch'

it.each([
  ['午睡', ['午睡多久刚刚好']],
  ['', []],
])('drops the late answer for an earlier text once the text is %j', async (text, names) => {
  let release!: () => void
  const held = new Promise<void>(resolve => release = resolve)
  host.intercept = request => request.data.name === '血' ? held : undefined
  const { results, search } = useArticleSearch()

  const earlier = search('血')
  await search(text)
  release()
  await earlier

  expect(results.value.map(article => article.name)).toEqual(names)
  expect(host.requests).toHaveLength(text ? 2 : 1)
})
