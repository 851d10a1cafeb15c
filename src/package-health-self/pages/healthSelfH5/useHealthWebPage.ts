/*
 * Serves a page that shows either a web page or a science article, as the query decides in
 * `onLoad`. A web page goes to `show` with its title and link, and the callback at the top leads
 * on from it to other pages. An article is fetched by its id instead, and `show` gets a fixed
 * title and no address.
 */
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { useTestWebPage } from '@/package-health-self/useTestWebPage'
import { openPage, readQuery, replacePage } from '@/utils/route'

/** Shows any web page, or with `bannerType` a science article. */
export function useHealthWebPage() {
  const { address, show, receive } = useTestWebPage(({ backtoHome, id, sharePhone }) => {
    // `backtoHome` wins over an `id` that comes with it; with neither, the user stays here.
    if (backtoHome)
      replacePage('/setting/pages/psychologicalRecords/psychologicalRecords', { type: 1 })
    else if (id)
      openPage('/package-health-self/pages/healthSelfInspectionDetail/healthSelfInspectionDetail', { id, sharePhone })
  })

  const isArticle = ref(false)
  const title = ref('')
  let articleId: string | undefined
  const article = useLoaded(() => ApiModel.main.coupeDetail({ id: articleId }))

  onLoad((options) => {
    const query = readQuery(options)
    title.value = query.title ?? ''
    isArticle.value = !!query.bannerType
    if (!isArticle.value)
      return show(title.value, query.link ?? '')
    // Set before `article.load()`, whose loader reads it when it runs.
    articleId = query.id
    show('科普详情', '')
    article.load()
  })

  return { isArticle, title, address, receive, article }
}
