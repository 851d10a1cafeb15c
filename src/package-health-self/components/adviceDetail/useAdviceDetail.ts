import { onLoad } from '@dcloudio/uni-app'
import { useLoaded } from '@/hooks/useLoaded'
import { readQuery } from '@/utils/route'

/** What one recipe or acupoint is, under its own name in the title bar. */
export function useAdviceDetail<Detail extends { name?: string | null }>(request: (id?: string) => Promise<{ data: Detail | null }>, titleWithoutName: string) {
  let id: string | undefined
  const { data: detail, status, load } = useLoaded(() => request(id).then((answer) => {
    uni.setNavigationBarTitle({ title: answer.data?.name || titleWithoutName })
    return answer
  }))

  onLoad((query) => {
    id = readQuery(query).id
    load()
  })

  return { detail, status, load }
}
