// Where the tiles and banners of the health tab lead.
import type { DeviceCardInfo } from './deviceCard'
import type { FamilyTab } from './useFamilyTabs'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const WARNING_NEEDS = { wearingDays: 30, activeDays: 15 }

export function openMetric({ value, sex }: FamilyTab, type = 'hr') {
  const userId = value || storage.get('user-id') || ''
  if (type === 'step')
    openPage('/health/pages/step-rank/index', { userId })
  else
    openPage('/package-health/pages/health-monitor/index', { userId, tabType: type, sex })
}

export function openDiseaseWarning({ value: userId }: FamilyTab, { wearingDays, activeDays }: DeviceCardInfo) {
  if (wearingDays >= WARNING_NEEDS.wearingDays && activeDays >= WARNING_NEEDS.activeDays)
    openPage('/setting/pages/diseaseWarning/diseaseWarning', { userId })
  else if (userId === storage.get('userId'))
    toast('尊敬的用户您好，该功能需要佩戴30天且活跃佩戴15天查看，请坚持佩戴且每日同步数据！')
  else
    toast('您关联的用户正处于7天建模中……')
}

export function openRanking(rules: unknown) {
  openPage('/info/pages/rankingList/rankingList', { ruleInfo: rules || '' })
}
