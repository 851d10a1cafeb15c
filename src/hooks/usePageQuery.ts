import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { readQuery } from '@/utils/route'

/** The page's decoded query. It is undefined until the page has loaded, which in WeChat is after its first render. */
export function usePageQuery() {
  const query = shallowRef<PageQuery>()
  onLoad(raw => query.value = readQuery(raw))
  return query
}
