import { onMounted, ref } from 'vue'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { formatNow } from '@/utils/DateUtils'

/** A view of one day, which opens on today. */
export function usePickedDay<Answer extends object>(request: (date: string) => Promise<Answer>) {
  const date = ref(formatNow('YYYY-MM-DD'))
  const { answer, status, choose } = usePeriodAnswer(request)

  function pick(chosen: string) {
    date.value = chosen
    return choose(chosen)
  }
  const load = () => pick(date.value)
  onMounted(load)

  return { date, answer, status, pick, load }
}
