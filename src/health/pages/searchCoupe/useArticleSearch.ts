import type { ScienceArticle } from '@/domain/articles/science'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { usePagedList } from '@/hooks/usePagedList'

export function useArticleSearch() {
  const keyword = ref('')
  const { items: results, status, clear, reload, restart } = usePagedList<ScienceArticle>(page => ApiModel.main.getScienceList({ ...page, name: keyword.value }))

  function search(text: string) {
    keyword.value = text
    if (!text)
      return clear()
    // Results stay until the next ones come, so that the list does not flicker at every key.
    return results.value.length ? reload() : restart()
  }

  return { keyword, results, status, search }
}
