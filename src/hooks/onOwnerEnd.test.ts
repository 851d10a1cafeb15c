import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { mountPage } from '~tests/unit/page'
import { onOwnerEnd } from './onOwnerEnd'

it('cleans up when the page is unloaded without being unmounted, and only once', () => {
  const cleanUp = vi.fn()
  const page = mountPage(() => onOwnerEnd(cleanUp))
  page.fire('unload')
  expect(cleanUp).toHaveBeenCalledOnce()
  page.unload()
  expect(cleanUp).toHaveBeenCalledOnce()
})

it('cleans up when its owner goes while the page stays', () => {
  const cleanUp = vi.fn()
  const owner = effectScope()
  owner.run(() => onOwnerEnd(cleanUp))
  owner.stop()
  expect(cleanUp).toHaveBeenCalledOnce()
})
