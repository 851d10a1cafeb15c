/*
 * Supplies the find tab with the chief experts, the classes of science articles and a paged list
 * of the articles in the chosen class. All three load at every show, while a change of class
 * restarts the articles alone. The chosen index and its class id are kept side by side, and each
 * article request reads the id when it is built.
 */
import type { ChiefExpert, ScienceArticle } from '@/domain/articles/science'
import { onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { ALL_CLASSES } from '@/components/lists/ClassTabs/allClasses'
import { useKeptRoom } from '@/hooks/useKeptRoom'
import { useLoaded } from '@/hooks/useLoaded'
import { usePagedList } from '@/hooks/usePagedList'
import { envConfig } from '@/utils/envConfig'
import { openPage } from '@/utils/route'

export function useFind() {
  const appId = envConfig.wxAppId
  // This one request has to bring the whole list, as nothing here asks for a second page.
  const expertPage = useLoaded(() => ApiModel.main.getChiefExperfList({ pageNum: 1, pageSize: 10000 }))
  const experts = computed(() => expertPage.data.value?.records ?? [])
  const classes = useLoaded(() => ApiModel.main.getScienceClassify({ appId }), [])

  const classIndex = ref(ALL_CLASSES)
  let classifyId: number | undefined
  const articles = usePagedList<ScienceArticle>(page => ApiModel.main.getScienceList({ appId, ...page, classifyId: classifyId ?? '' }))

  const refresh = () => Promise.all([expertPage.load(), classes.load(), articles.reload()])
  onShow(refresh)

  /** False when that class is shown already. */
  function chooseClass(index: number) {
    // ALL_CLASSES finds no entry, so the id is undefined and the request sends ''.
    const id = classes.data.value[index]?.classifyId
    // The id is compared too, because a reload of the classes can put another class at the same
    // index.
    if (index === classIndex.value && id === classifyId)
      return false
    classIndex.value = index
    // Has to be set before the restart, whose requests read it; otherwise they could ask for the
    // class just left.
    classifyId = id
    articles.restart()
    return true
  }

  return {
    experts,
    expertsStatus: expertPage.status,
    keepsExpertRoom: useKeptRoom('experts', expertPage.status, () => !experts.value.length),
    loadExperts: expertPage.load,
    classes: classes.data,
    classesStatus: classes.status,
    loadClasses: classes.load,
    classIndex,
    articles: articles.items,
    status: articles.status,
    moreStatus: articles.moreStatus,
    refresh,
    loadMore: articles.loadMore,
    chooseClass,
    openSearch: () => openPage('/health/pages/searchCoupe/searchCoupePage'),
    openExpert: (expert: ChiefExpert) => openPage('/setting/pages/chiefExperfDetail/chiefExperfDetail', { bean: expert.infoPhotoUrl, title: '专家介绍' }),
  }
}
