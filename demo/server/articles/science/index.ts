/*
 * Turns the written drafts of six subjects into the articles and classes that the client reads.
 * The drafts are put in one fixed order when the module loads; ids, links and dates are derived
 * from that order each time `scienceArticles` is called.
 */
import type { ScienceArticle, ScienceClassify } from '@/domain/articles/science'
import dayjs from 'dayjs'
import { ArticleKind } from '@/domain/articles/science'
import { prose } from '../../data/prose'
import { hostedPage } from '../../hosted/address'
import { picture } from '../../pictures/address'
import { videoAddress } from '../../videos'
import { diet } from './diet'
import { everyday } from './everyday'
import { exercise } from './exercise'
import { heart } from './heart'
import { sleep } from './sleep'
import { sugar } from './sugar'

/**
 * The order of these entries sets the class ids, from 1 for the first to 6 for the last.
 */
const shelves = Object.entries({ 心脑血管: heart, 血糖管理: sugar, 饮食营养: diet, 科学运动: exercise, 睡眠心理: sleep, 日常保健: everyday })

/**
 * A class id is the place on the shelf plus one, and `drafts` looks its class up by the same
 * index, so the two must stay in step.
 */
export const scienceClasses = shelves.map(([classifyName], index) => ({ classifyId: index + 1, classifyName }) satisfies ScienceClassify)

// The classes take turns, so that the first screen shows them all.
const drafts = shelves
  .flatMap(([, shelf], index) => shelf.map((draft, turn) => ({ draft, turn, inClass: scienceClasses[index] })))
  .sort((a, b) => a.turn - b.turn)

/** Newest first. `origin` is this server's address, for the links. */
export function scienceArticles(origin: string) {
  // Both id and date come from the place in `drafts`: the first article has id 1 and yesterday's
  // date, the fourth has id 4 and is seven days old. Inserting a draft therefore shifts the ids of
  // those behind it.
  return drafts.map(({ draft, inClass }, index): ScienceArticle & ScienceClassify => ({
    id: index + 1,
    name: draft.name,
    ...inClass,
    bannerUrl: picture('cover', draft.icon),
    coverUrl: picture('cover', draft.icon),
    ...'page' in draft
      ? { bannerType: ArticleKind.link, content: hostedPage(origin, draft.page) }
      : { content: prose(draft.text), ...draft.isVideo ? { bannerType: ArticleKind.video, videoUrl: videoAddress(origin) } : { bannerType: ArticleKind.text } },
    orgId: 1,
    orgName: '杭州颐和健康管理中心',
    time: dayjs().subtract(1 + index * 2, 'day').format('YYYY-MM-DD 08:30'),
  }))
}
