import { onLoad } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { readQuery } from '@/utils/route'

export function useEcgExplanation() {
  let type: string | undefined
  const { data: explanation, status, load } = useLoaded(async () => type ? ApiModel.programNet.watchEcgListName(type) : { data: null })

  onLoad((options) => {
    const query = readQuery(options)
    uni.setNavigationBarTitle({ title: query.text || '心电详情' })
    type = query.type
    load()
  })

  return { explanation, status, load }
}
