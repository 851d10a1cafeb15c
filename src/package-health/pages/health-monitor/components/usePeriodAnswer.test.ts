import { expect, it } from 'vitest'
import { nextTick, ref } from 'vue'
import { periodDetail } from '@/components/pickers/useDateTimeChoose'
import { mountPage } from '~tests/unit/page'
import { usePeriodAnswer } from './usePeriodAnswer'

function mountView() {
  const userId = ref(1)
  const calls: { answer: () => void, fail: () => void }[] = []
  const { state } = mountPage(() => usePeriodAnswer<string>(() => userId.value, ({ startDate }) => {
    const data = `${userId.value} in ${startDate}`
    return new Promise((resolve, reject) => calls.push({ answer: () => resolve({ data }), fail: () => reject(new Error('offline')) }))
  }))
  async function settle(call: number, how: 'answer' | 'fail') {
    calls[call][how]()
    await nextTick()
    return [state.status.value, state.answer.value]
  }
  return { ...state, userId, settle }
}

it('drops the late answers for a period or a person that is no longer chosen', async () => {
  const { choose, userId, settle } = mountView()
  choose(periodDetail('year', '2025'))
  choose(periodDetail('year', '2026'))
  userId.value = 2
  await nextTick()

  expect(await settle(1, 'answer')).toEqual(['loading', undefined])
  expect(await settle(2, 'answer')).toEqual(['loaded', '2 in 2026'])
  expect(await settle(0, 'answer')).toEqual(['loaded', '2 in 2026'])
})

it('does not leave the last period\'s figures under one that failed to load, and tries that one again', async () => {
  const { choose, retry, settle } = mountView()
  choose(periodDetail('year', '2025'))
  await settle(0, 'answer')
  choose(periodDetail('year', '2026'))
  expect(await settle(1, 'fail')).toEqual(['failed', undefined])

  retry()
  expect(await settle(2, 'answer')).toEqual(['loaded', '1 in 2026'])
})
