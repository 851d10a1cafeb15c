import { createGenerator } from 'unocss'
import { expect, it } from 'vitest'
import config from '../../uno.config'

// The preset for WeChat renames what it takes for a class, wherever that stands.
it('takes no code for a class', async () => {
  const uno = await createGenerator(config)
  const { matched } = await uno.generate(`const tone = !page ? h[0] : row! + !w[1]; const look = 'h-[3em] !text-white'`)
  expect([...matched]).toEqual(['h-[3em]', '!text-white'])
})
