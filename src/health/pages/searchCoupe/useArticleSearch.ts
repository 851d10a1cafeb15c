import type { ScienceArticle } from '@/domain/articles/science'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { usePagedList } from '@/hooks/usePagedList'

export function useArticleSearch() {
  const keyword = ref('')
  const { items: results, status, clear, renew } = usePagedList<ScienceArticle>(page => ApiModel.main.getScienceList({ ...page, name: keyword.value }))

  function search(text: string) {
    keyword.value = text
    return text ? renew() : clear()
  }

  return { keyword, results, status, search }
}
