import { expect, it } from 'vitest'
import { server } from '..'
import { scienceArticles } from '../articles/science'

it('has the picture of every article, and the page of every link', async () => {
  const addresses = scienceArticles('http://demo').flatMap(({ bannerUrl, content }) => content.startsWith('http') ? [bannerUrl!, content] : [bannerUrl!])
  for (const address of addresses)
    expect((await server.request(address)).status, address).toBe(200)
})

it('passes an invitation on to the app, and puts nothing else of the link into the page', async () => {
  const page = async (end: string) => (await server.request(`/mobile/shareApi/register/${end}`)).text()
  expect(await page('YH8801?inviteType=3')).toContain('?authCode=YH8801&inviteType=3"')
  expect(await page('13800000001?inviteType="><b>') + await page('%3Cb%3Eabc')).not.toContain('<b>')
})
