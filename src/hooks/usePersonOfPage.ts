import { onShow } from '@dcloudio/uni-app'
import { onMounted, ref } from 'vue'
import { personOfPage } from '@/services/personInTitle'

/** For a page's own title bar: the member of the family for whom the page was opened, or nothing. */
export function usePersonOfPage() {
  const name = ref('')
  const find = async () => name.value = await personOfPage()
  onMounted(find)
  // The first answer may have failed.
  onShow(find)
  return name
}
