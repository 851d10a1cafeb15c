/*
 * Checks what the picture cache shares and forgets, and which sources can be read. The surface
 * here hands a path back as its own `drawable`, except for a path with "broken" in it, which acts
 * as a file that holds no picture.
 */
import type { PosterSurface } from './posterSurface'
import { expect, it, vi } from 'vitest'
import { host } from '~tests/unit/host'
import { fetchImage } from './posterImages'

const surface = { loadImage: async path => path.includes('broken') ? { width: 0, height: 0 } : { width: 10, height: 10, drawable: path } } as PosterSurface

it('loads a web picture once for all posters, and anew after a failure', async () => {
  const address = 'https://a.test/goods.png'
  host.intercept = () => ({ errMsg: 'request:fail' })
  // Both calls wait for one load, and its failure clears the cache entry. The same address can
  // therefore succeed below.
  await expect(Promise.all([fetchImage(surface, address), fetchImage(surface, address)])).rejects.toMatchObject({ errMsg: expect.stringContaining('fail') })

  host.requests = []
  host.intercept = () => ({ statusCode: 200 })
  // Another surface object still gets the first one's result, since the address alone is the key.
  const images = await Promise.all([fetchImage(surface, address), fetchImage({ ...surface }, address)])
  expect(images[1]).toBe(images[0])
  expect(images[0].drawable).toBe(address)
  expect(host.requests).toHaveLength(1)
})

it('takes data of several lines, and refuses what it can\'t read', async () => {
  // The line breaks have to go before the data is made into a picture.
  expect(await fetchImage(surface, 'data:image/jpeg;base64,AB\r\nCD')).toMatchObject({ drawable: expect.stringMatching(/,ABCD$/) })
  await expect(fetchImage(surface, 'data:image/svg+xml,<svg/>')).rejects.toThrow('不支持的 data URL 格式')
})

it('asks a function each time, and falls back on another picture', async () => {
  const source = vi.fn(async () => '/tmp/broken.png')
  expect((await fetchImage(surface, source)).drawable).toBeUndefined()
  expect((await fetchImage(surface, source, () => '/tmp/default.png')).drawable).toBe('/tmp/default.png')
  // Once for each fetch: what a function gives is not cached.
  expect(source).toHaveBeenCalledTimes(2)
})
