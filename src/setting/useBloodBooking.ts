import { ref } from 'vue'
import { ApiModel } from '@/api/model'

/** Whether the user's organisation takes blood, asked once. While that isn't known nothing offers it. */
export function useBloodBooking() {
  const canBook = ref(false)
  ApiModel.main.isCanReservation().then(({ data }) => canBook.value = data === 1, failure => console.warn('预约采血查询失败', failure))
  return canBook
}
