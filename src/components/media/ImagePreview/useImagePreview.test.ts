import { expect, it, vi } from 'vitest'
import { useImagePreview } from './useImagePreview'

it.each([[0, 'c', 2], [1, 'x', 1], ['2', undefined, 2], [7, undefined, 0], [-1, undefined, 0], ['first', undefined, 0]])('with index %s and current %s starts at %i', (index, current, start) => {
  const { open, position } = useImagePreview(() => {})
  open(['a', 'b', 'c'], index, current)
  expect(position.value).toBe(start)
})

it('stays hidden without pictures, and tells only of a closing that hid it', () => {
  const onClose = vi.fn()
  const { open, close } = useImagePreview(onClose)
  open([])
  close()
  expect(onClose).not.toHaveBeenCalled()
  open(['a'])
  close()
  close()
  expect(onClose).toHaveBeenCalledOnce()
})
