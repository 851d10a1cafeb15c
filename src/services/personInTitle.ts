// A page that shows or takes the readings of a member of the family says whose they are: "添加血压 · 老伴".
// It is known by the `userId` in its address, so a link and a reload say it too.
import type { FamilyMember } from '@/domain/family/family'
import { ApiModel } from '@/api/model'
import { appCache } from '@/utils/cache'
import { watchSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { isMiniProgram } from '@/utils/tools/system'

interface Query { userId?: string }

interface OpenPage {
  route?: string
  /** Not in the apps. */
  options?: Query
  /** In WeChat it has neither. */
  $page?: { options?: Query, meta?: { navigationBar?: { titleText?: string } } }
}

const topPage = () => getCurrentPages().slice(-1)[0] as OpenPage | undefined

/** By page: the title that it gave itself, and the name that stands beside it. */
const titles = new WeakMap<OpenPage, string>()
const names = new WeakMap<OpenPage, string>()

/** Asks for the family, and keeps what the user calls each of them. */
export async function loadFamily(ask: () => Promise<{ data: FamilyMember[] | null }> = ApiModel.health.GetFamilyList) {
  const session = watchSession()
  const answer = await ask()
  if (session.isUnchanged())
    appCache.set('family-names', Object.fromEntries((answer.data ?? []).map(({ userJointId, fCall, name }) => [userJointId, fCall || name])))
  return answer
}

/** As a page opens, its title and its own bar both ask. */
let asking: Promise<unknown> | undefined
function askQuietly() {
  asking ??= loadFamily(ApiModel.health.GetFamilyListQuietly)
    .catch(failure => console.warn('获取家人称呼失败', failure))
    .finally(() => asking = undefined)
  return asking
}

const nameOf = (id: number) => (appCache.get('family-names') || {})[id] ?? ''

/** What the user calls the person for whom the top page was opened. Empty for himself and for anyone outside the family. */
export async function personOfPage() {
  const page = topPage()
  const id = Number((page?.options ?? page?.$page?.options)?.userId)
  if (!id || !storage.get('token') || id === storage.get('user-id'))
    return ''
  if (!nameOf(id))
    await askQuietly()
  return nameOf(id)
}

/** In Chinese characters, of which others take about half. */
const widthOf = (text: string) => [...text].reduce((sum, character) => sum + (character < '\u0100' ? 0.55 : 1), 0)

/** Shortens the title where the bar would else cut the name off. `room` is in Chinese characters. */
export function titleWithPerson(title: string, name: string, room: number) {
  const whole = `${title} · ${name}`
  let kept = title
  while (kept.length > 2 && widthOf(whole) > room && widthOf(`${kept}… · ${name}`) > room)
    kept = kept.slice(0, -1)
  return kept === title ? whole : `${kept}… · ${name}`
}

/** The title stands in the middle, between the back button and as much room at the other end, where WeChat has its menu. */
const roomForTitle = () => (uni.getWindowInfo().windowWidth - 2 * (isMiniProgram() ? 94 : 50)) / 17

async function nameInTitle() {
  const page = topPage()
  const name = await personOfPage()
  // A page that was covered meanwhile gets its name when it shows again.
  if (!page || !name || topPage() !== page)
    return
  names.set(page, name)
  const title = titles.get(page) ?? page.$page?.meta?.navigationBar?.titleText ?? WEIXIN_PAGE_TITLES[page.route ?? '']
  if (title)
    uni.setNavigationBarTitle({ title })
}

/** For all pages at once. The apps take a title only when the page is ready. */
export const personInTitle = { onShow: nameInTitle, onReady: nameInTitle }

/** Keeps the name beside every title that a page gives itself, however late. */
export function keepPersonInTitles() {
  uni.addInterceptor('setNavigationBarTitle', {
    invoke(options: { title: string }) {
      const page = topPage()
      const name = page && names.get(page)
      if (page)
        titles.set(page, options.title)
      if (name)
        options.title = titleWithPerson(options.title, name, roomForTitle())
    },
  })
}
