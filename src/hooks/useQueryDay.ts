import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { today } from '@/utils/DateUtils'
import { readQuery } from '@/utils/route'
import { keepCurrent } from './keepCurrent'

/** The day that the page is for: the `date` in its query, else today. One that was today goes on with it past midnight. */
export function useQueryDay() {
  const day = ref(today.value)
  keepCurrent(day, () => today.value)
  onLoad(rawQuery => day.value = readQuery(rawQuery).date || today.value)
  return day
}
