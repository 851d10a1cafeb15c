/*
 * Loads an agreement for a page: the query picks one of two endpoints, and the text is taken from
 * the answer.
 */
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { envConfig } from '@/utils/envConfig'
import { readQuery } from '@/utils/route'

export function useAgreement() {
  let query: PageQuery = {}

  const { data, status, load } = useLoaded(() => query.appType === 'miniProgram'
    ? ApiModel.setting.getMiniAgreement({ appId: envConfig.wxAppId, type: query.type })
    : ApiModel.setting.getAgreement({ type: query.type }))

  onLoad((options) => {
    // The loader reads this variable when it runs, so it has to be set before load().
    query = readQuery(options)
    if (query.title)
      uni.setNavigationBarTitle({ title: query.title })
    load()
  })

  // A lone record and a list both flatten to a list; an empty one gives ''.
  return { content: computed(() => [data.value].flat()[0]?.content ?? ''), status, load }
}
