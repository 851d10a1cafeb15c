/*
 * Serves the experts, the article classes and the articles. The handlers use no signed-in user,
 * only the parameters and the server's origin, which turns paths into full links. Articles are
 * built anew for each request and then filtered and paged.
 */
import type { Routes } from '../endpoint'
import type { ChiefExpert } from '@/domain/articles/science'
import { open, pageOf, refuse } from '../endpoint'
import { picture } from '../pictures/address'
import { scienceArticles, scienceClasses } from './science'
import { experts } from './science/experts'

/**
 * In the article list the class and the name narrow together. A missing class lets every class
 * through, and a missing name becomes the empty text, which every name contains.
 */
export const science: Routes = {
  'POST customer/expert/expertInfoList': open(({ params, origin }) => pageOf(experts.map(({ id, name, position, job, portrait }): ChiefExpert => (
    { id, name, position, job, imageUrl: picture('avatar', portrait), infoPhotoUrl: `${origin}/h5/experts/${id}.svg` }
  )), params)),

  'POST coupe/classify/coupeClassifyList': open(() => scienceClasses),

  'GET customer/analyse/coupeDetail': open(({ params, origin }) => scienceArticles(origin).find(({ id }) => id === Number(params.id)) ?? refuse('该文章不存在')),

  'POST customer/analyse/coupeList': open(({ params, origin }) => pageOf(
    scienceArticles(origin)
      .filter(article => !params.classifyId || article.classifyId === params.classifyId)
      .filter(article => article.name?.includes(params.name?.trim() ?? '')),
    params,
  )),
}
