/*
 * The fixed list of health tiles, in their order on the tab. `useHomeContent` shows them all until
 * the user's settings arrive, and then keeps those whose switch is 1 there.
 */
import type { UserConfigAndLimit } from '@/domain/account/user'

export interface HealthTile {
  /**
   * Looked up in the settings by this name: a value missing there becomes NaN, and the tile is
   * left out.
   */
  switchName: keyof UserConfigAndLimit
  title: string
  text: string
  page: string
  /** The page wants the user's id. */
  isPersonal?: boolean
  icon: string
  colors: string
}

export const healthTiles: HealthTile[] = [
  {
    switchName: 'weightManagemenStatus',
    title: '体重管理',
    text: '智能减脂，收获好身材',
    page: '/program/pages/weightManagementList/weightManagementListPage',
    isPersonal: true,
    icon: 'i-tabler-scale-outline',
    colors: 'tint-good',
  },
  {
    switchName: 'assessmentReport',
    title: '评估报告',
    text: '精准风险预测',
    page: '/setting/pages/assessmentReport/assessmentReportPage',
    icon: 'i-tabler-report-analytics',
    colors: 'tint-low',
  },
  {
    switchName: 'healthPlan',
    title: '健康方案',
    text: '专属个性化方案',
    page: '/setting/pages/butlerSolution/butlerSolution',
    isPersonal: true,
    icon: 'i-tabler-clipboard-heart',
    colors: 'tint-caution',
  },
]
