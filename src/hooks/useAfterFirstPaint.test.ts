import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { mountPage } from '~tests/unit/page'
import { useAfterFirstPaint } from './useAfterFirstPaint'

it.each([
  ['a frame after a complete head', 0, 20],
  ['a frame after the answer that the head needs', 300, 320],
  ['after a second when that answer is late', 5000, 1000],
])('lets the rest of a page come %s', async (_, completeAt, paintedAt) => {
  vi.useFakeTimers()
  const isComplete = ref(completeAt === 0)
  setTimeout(() => isComplete.value = true, completeAt)
  const isPainted = mountPage(() => useAfterFirstPaint(() => isComplete.value)).state

  await vi.advanceTimersByTimeAsync(paintedAt - 1)
  expect(isPainted.value).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  expect(isPainted.value).toBe(true)
})
