import type { MenuRow } from '@/features/account/useMenus'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { historyParamsOf } from '@/domain/account/medicalHistory'
import { isBaseInfoComplete } from '@/domain/archive/baseInfo'
import { ArchiveKind, archiveLists } from '@/domain/archive/kinds'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useUserStore } from '@/store/modules/user'
import { openPage, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

const PAPERS = [
  { dataType: ArchiveKind.Examination, icon: 'i-tabler-report-medical' },
  { dataType: ArchiveKind.Visit, icon: 'i-tabler-stethoscope', isNew: true },
  { dataType: ArchiveKind.Check, icon: 'i-tabler-microscope', isNew: true },
  { dataType: ArchiveKind.Prescription, icon: 'i-tabler-prescription', isNew: true },
  { dataType: ArchiveKind.Medication, icon: 'i-tabler-pill' },
  { dataType: ArchiveKind.HospitalStay, icon: 'i-tabler-bed' },
]

/** The contents of one person's archive. */
export function useHealthRecord() {
  let userId: number | undefined
  const { data, status, load } = useLoaded(() => useUserStore().getUserSettings({ id: userId }))
  const record = computed(() => data.value?.user)
  const isShown = usePageShown()
  let latestLoad: Promise<void>

  onLoad(query => userId = Number.parseInt(readQuery(query).userId ?? '') || storage.get('userId'))
  loadOnShow(() => latestLoad = load())

  /** A form that is given less than what is stored would erase the rest, so the two forms wait for the latest record. */
  const { trigger: openForm } = useSubmitGuard(async ({ lock, unlock }, form: 'baseInfo' | 'history') => {
    lock()
    if (status.value === 'failed')
      latestLoad = load()
    await latestLoad.finally(unlock)
    if (status.value !== 'loaded' || !record.value || !isShown.value)
      return
    if (form === 'baseInfo')
      openPage('/package-health-self/pages/healthBaseInfo/healthBaseInfo', { userInfo: record.value, userId })
    else
      openPage('/package-health/pages/medical-history/index', { params: { ...historyParamsOf(record.value), isSave: true, formType: 1, userId } })
  })

  const completeness = computed(() => {
    if (record.value)
      return isBaseInfoComplete(record.value) ? '已完善' : '未完善'
    return status.value === 'failed' ? '加载失败' : ''
  })

  const rows = computed((): MenuRow[] => [
    { title: '基础信息', icon: 'i-tabler-user', value: completeness.value, open: () => openForm('baseInfo') },
    { title: '既往病史', icon: 'i-tabler-history', open: () => openForm('history') },
    ...PAPERS.map(({ dataType, ...row }) => ({ ...row, title: archiveLists[dataType].title, open: () => openPage('/setting/pages/medicalExaminationList/medicalExaminationList', { dataType, userId }) })),
  ])

  return { rows }
}
