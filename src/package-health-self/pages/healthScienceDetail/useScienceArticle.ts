/*
 * Loads one science article for its detail page and builds the card for sharing it. The loader
 * takes no arguments and reads `query`, so `onLoad` has to fill that before it calls `load`.
 */
import type { ScienceArticle } from '@/domain/articles/science'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { articleIdIn } from '@/domain/articles/science'
import { useLoaded } from '@/hooks/useLoaded'
import { imgUrl } from '@/utils/envConfig'
import { buildUrl, readJsonQuery, readQuery } from '@/utils/route'

export function useScienceArticle() {
  let query: PageQuery = {}

  /** The list's own record serves only when there is no id to ask for. */
  const { data: article, status, load } = useLoaded(async () => {
    const listed = query.id ? undefined : readJsonQuery<ScienceArticle>(query.bean)
    // Without an id in the query, one is looked for in the raw text of `bean`. With neither a
    // readable record nor an id the result is null and no request is made.
    const id = query.id || articleIdIn(query.bean ?? '')
    return listed || !id ? { data: listed ?? null } : ApiModel.main.coupeDetail({ id })
  })

  onLoad((options) => {
    query = readQuery(options)
    load()
  })

  // The shared path carries an id and no record, so whoever opens it gets the article from the
  // server.
  const card = computed(() => ({
    title: article.value?.name || '健康科普 了解专业知识',
    path: buildUrl('/package-health-self/pages/healthScienceDetail/healthScienceDetail', { id: query.id || (article.value?.id ?? '') }),
    imageUrl: `${imgUrl}/WeChat/newImage/bg_share_science.png`,
  }))

  return { article, status, load, card }
}
