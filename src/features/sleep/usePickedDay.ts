/*
 * Keeps a chosen day together with the answer for it. Mounting, the user's choice and
 * `keepCurrent` all go through `pick`, which sets `date` before it asks, so the two move together.
 */
import { onMounted, ref } from 'vue'
import { keepCurrent } from '@/hooks/keepCurrent'
import { keepFresh } from '@/hooks/keepFresh'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { today } from '@/utils/DateUtils'

/** A view of one day: today, until the user chooses another. */
export function usePickedDay<Answer extends object>(request: (date: string) => Promise<Answer>) {
  // Copies the day's text, so `date` doesn't follow `today` by itself.
  const date = ref(today.value)
  const { answer, status, choose, refresh } = usePeriodAnswer(request)

  function pick(chosen: string) {
    date.value = chosen
    return choose(chosen)
  }
  const load = () => pick(date.value)
  onMounted(load)
  keepCurrent(date, () => today.value, pick)
  keepFresh(refresh)

  return { date, answer, status, pick, load }
}
