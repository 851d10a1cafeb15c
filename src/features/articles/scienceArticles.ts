/*
 * Chooses the cover of a science article and the page that opens it: the web view for a link, the
 * detail page otherwise.
 */
import type { ScienceArticle } from '@/domain/articles/science'
import { isLink } from '@/domain/articles/science'
import { imgUrl } from '@/utils/envConfig'
import { openPage } from '@/utils/route'

/**
 * An empty `bannerUrl` gets the default picture too, which `??` would not do.
 */
export function coverOf(article: ScienceArticle) {
  return article.bannerUrl || `${imgUrl}/WeChat/newImage/ic_health_discovery_coupe_item_background.png`
}

export function openArticle(article: ScienceArticle) {
  if (isLink(article))
    openPage('/package-health-self/pages/healthSelfH5/healthSelfH5', { link: article.content, title: '科普详情' })
  else
    openPage('/package-health-self/pages/healthScienceDetail/healthScienceDetail', { bean: article, id: article.id ?? '' })
}
