/*
 * Offers the tools of the home page and picks those that a person sees. allTools builds the full
 * list with its links, toolChoices keeps what people saved as lists of tool ids, and homeToolsOf
 * joins the two. Someone without a saved choice, or not signed in, gets the start of the full
 * list.
 */
import type { Person } from '../data/people'
import type { AppMenuItem } from '@/domain/home/home'
import { AppMenuType, MenuLinkType, MOST_HOME_TOOLS } from '@/domain/home/home'
import { WALK_ID } from '../activities/storeActivities'
import { hostedPage } from '../hosted/address'
import { picture } from '../pictures/address'
import { table } from '../state'

/**
 * Opened by its type alone, without an address.
 */
const builtIn = (name: string, icon: string, type: number) => ({ name, imgUrl: picture('icon', icon), type, isDef: 1 })
/**
 * isDef stands after the spread, so that its 0 replaces the 1 of builtIn.
 */
const link = (name: string, icon: string, linkType: number, linkAddress: string) => ({ ...builtIn(name, icon, AppMenuType.link), isDef: 0, linkType, linkAddress })

/** Every tool on offer. The first ones are the home grid of someone who has not chosen yet. */
export function allTools(origin: string): AppMenuItem[] {
  // Ids are places in this list, from 1 to 16, and saved choices refer to them. A new tool belongs
  // at the end: put in earlier, it would shift the meaning of the ids already saved.
  return [
    builtIn('AI舌诊', 'tongue', AppMenuType.tongueDiagnosis),
    builtIn('AI癌筛', 'microscope', AppMenuType.cancerScreening),
    builtIn('健康自测', 'clipboard', AppMenuType.selfTest),
    builtIn('三甲一卡通', 'hospital', AppMenuType.oneCard),
    builtIn('专业方案', 'stethoscope', AppMenuType.professionalProgram),
    builtIn('预约管家', 'spiral-calendar', AppMenuType.butlerAppointment),
    builtIn('服务活动', 'party-popper', AppMenuType.serviceActivities),
    builtIn('健康权益', 'crown', AppMenuType.healthRights),
    builtIn('健康服务卡', 'identification-card', AppMenuType.healthServiceCard),
    builtIn('志愿者', 'handshake', AppMenuType.volunteers),
    builtIn('体成分分析', 'flexed-biceps', AppMenuType.bodyComposition),
    link('体检指南', 'open-book', MenuLinkType.webPage, hostedPage(origin, 'checkup-guide')),
    { ...link('送药到家', 'pill', MenuLinkType.miniProgram, 'pages/index/index'), originalId: 'gh_demo_pharmacy' },
    link('家人申请', 'house-with-garden', MenuLinkType.appPage, 'setting/pages/applyFamilyRecord/applyFamilyRecord'),
    link('湖畔健步走', 'running-shoe', MenuLinkType.appPage, `info/pages/activityDetail/index?bizId=${WALK_ID}`),
    builtIn('上门服务', 'toolbox', AppMenuType.homeServiceOrders),
  ].map((tool, index) => ({ id: index + 1, ...tool }))
}

/** Every saved choice; a person's last one holds. */
export const toolChoices = table<{ personId: number, toolIds: number[] }>()

export function homeToolsOf(person: Person | undefined, origin: string) {
  const tools = allTools(origin)
  // Without a person the id is undefined, which matches no row.
  const choice = toolChoices.filter(({ personId }) => personId === person?.id).at(-1)
  // Goes through the chosen ids, so the person's own order holds: [12, 3] gives '体检指南' and then
  // '健康自测'. An id without a tool is dropped, and a saved empty choice stays empty instead of
  // falling back to the first tools.
  return choice ? choice.toolIds.flatMap(id => tools.filter(tool => tool.id === id)) : tools.slice(0, MOST_HOME_TOOLS)
}
