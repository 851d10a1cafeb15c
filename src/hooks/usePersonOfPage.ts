import { onMounted, ref } from 'vue'
import { personOfPage } from '@/services/personInTitle'

/** For a page's own title bar: the member of the family for whom the page was opened, or nothing. */
export function usePersonOfPage() {
  const name = ref('')
  onMounted(async () => name.value = await personOfPage())
  return name
}
