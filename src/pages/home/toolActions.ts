/*
 * Opens a tool of the home menu. `isDef` chooses the table: 1 looks up `type` among the built-in
 * tools, while 0 with the link type looks up `linkType` among the links; other combinations do
 * nothing. The two openers here that ask the server first note the top page before the request,
 * and open nothing if it has gone by the time of the answer.
 */
import type { AppMenuItem } from '@/domain/home/home'
import { ApiModel } from '@/api/model'
import { AppMenuType, MenuLinkType } from '@/domain/home/home'
import { openBodyCompositionReport } from '@/features/devices/bodyCompositionReport'
import { openHealthServiceCard, openOneCard } from '@/features/membership/serviceCards'
import { watchTopPage } from '@/utils/functions/pages'
import { openMiniProgram } from '@/utils/miniProgram'
import { openPage, openWebPage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const FIRST_PAGE = { pageNum: 1, pageSize: 10 }

async function openHealthRights(userId?: number) {
  const page = watchTopPage()
  // The answer is not read, but the await matters: if the request rejects, the page does not open.
  await ApiModel.main.getHealthEquityList(FIRST_PAGE)
  if (page.isStillThere())
    openPage('/setting/pages/newHealthyRightsAndInterests/newHealthyRightsAndInterestsPage', { userId, isMine: true })
}

async function openVolunteers() {
  const page = watchTopPage()
  // Only whether there is an application counts: one or more leads to the list, none or no data to
  // the registration page.
  const { data: applications } = await ApiModel.main.getVolunteerApplyList(FIRST_PAGE)
  if (page.isStillThere())
    openPage(applications?.length ? '/program/pages/volunteerRegistrationList/volunteerRegistrationListPage' : '/program/pages/volunteerRegistration/volunteerRegistrationPage')
}

/**
 * A handler that asks the server has to return its promise, or `openTool` would end before the
 * page opens and its failure would not reach the caller.
 */
const builtInTools: Record<number, ((userId?: number) => unknown) | undefined> = {
  [AppMenuType.tongueDiagnosis]: () => openPage('/setting/pages/tongueDiagnosis/tongueDiagnosis'),
  [AppMenuType.cancerScreening]: () => openPage('/setting/pages/AICancer/AICancer'),
  [AppMenuType.selfTest]: userId => openPage('/package-health-self/pages/health-self-test/index', { userId }),
  [AppMenuType.oneCard]: userId => openOneCard({ userId }),
  [AppMenuType.professionalProgram]: userId => openPage('/program/pages/professionalProgram/professionalProgram', { userId }),
  // The user is read at the tap, not when this table is built.
  [AppMenuType.bodyComposition]: () => openBodyCompositionReport(readUserInfoBean()?.user),
  [AppMenuType.healthRights]: openHealthRights,
  [AppMenuType.serviceActivities]: userId => openPage('/program/pages/serviceActivities/ServiceActivitiesPage', { userId }),
  [AppMenuType.homeServiceOrders]: () => openPage('/shop/pages/soRelServiceOrder/soRelServiceOrder'),
  [AppMenuType.volunteers]: openVolunteers,
  [AppMenuType.butlerAppointment]: () => openPage('/setting/pages/orderMajordom/orderMajordom'),
  [AppMenuType.healthServiceCard]: () => openHealthServiceCard(),
}

/**
 * `openTool` does not await these, so a mini program launch that never answers cannot hold up its
 * caller.
 */
const links: Record<number, ((tool: AppMenuItem) => unknown) | undefined> = {
  [MenuLinkType.webPage]: ({ linkAddress }) => openWebPage(linkAddress),
  [MenuLinkType.miniProgram]: ({ originalId, linkAddress }) => openMiniProgram(originalId ?? '', linkAddress ?? ''),
  // The address comes without its leading slash: 'shop/a?b=1' becomes '/shop/a?b=1'. An empty one
  // opens nothing, and a failed navigation ends in the toast.
  [MenuLinkType.appPage]: ({ linkAddress }) => linkAddress && uni.navigateTo({ url: `/${linkAddress}`, fail: () => toast('链接配置不正确') }),
}

/** For a signed-in user. Rejects when a request on the way fails. */
export async function openTool(tool: AppMenuItem) {
  // `Number` accepts '1' as well as 1; an undefined `isDef` becomes NaN and matches neither
  // branch.
  if (Number(tool.isDef) === 1)
    await builtInTools[tool.type]?.(storage.get('userId'))
  else if (Number(tool.isDef) === 0 && Number(tool.type) === AppMenuType.link)
    links[tool.linkType ?? 0]?.(tool)
}
