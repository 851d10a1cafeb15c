import type { HealthEquity } from '@/domain/membership/equity'
import type { MenuRow } from '@/features/account/useMenus'
import { onPullDownRefresh } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { EQUITY_STATUS, equityNotice } from '@/domain/membership/equity'
import { REVIEW_STATUS } from '@/domain/membership/volunteers'
import { useRightsEntries } from '@/features/membership/useRightsEntries'
import { openVideoDoctor } from '@/features/membership/videoDoctor'
import { buyRights, renewRights } from '@/setting/rightsPurchases'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { useChosenPerson } from './useChosenPerson'

const BUY_FIRST = '请购买Tarrow权益'

interface VolunteerState { text: string, color?: string, link?: string }
const TO_APPLY: VolunteerState = { text: '立即申请' }
const REVIEWS: Record<number, VolunteerState | undefined> = {
  [REVIEW_STATUS.PENDING]: { text: '审核中', color: 'text-ink', link: '查看' },
  [REVIEW_STATUS.FAILED]: { text: '审核失败', color: 'text-danger-deep', link: '查看' },
  [REVIEW_STATUS.APPROVED]: { text: '查看详情' },
}

export function useRightsHub() {
  const { tabs, tabIndex, person, choose, equity, status, load, volunteer } = useChosenPerson()
  const { application } = volunteer
  const { openOnce, memberEntries, volunteerEntries, serviceEntries } = useRightsEntries()
  onPullDownRefresh(() => load().then(() => uni.stopPullDownRefresh()))

  const idCard = computed(() => person.value?.idCard ?? '')
  const ending = computed(() => equity.value && equityNotice(equity.value.expireTime))

  function buy() {
    if (ending.value?.action === '续费')
      return renewRights(idCard.value)
    return buyRights(idCard.value ? equity.value ?? person.value.record : undefined)
  }

  /** The bank account is the user's own, whoever is chosen. */
  const ownIdCard = () => tabs.value[0]?.idCard ?? ''
  const openMenu = (type: number, holder = idCard.value) => openPage('/package-health-self/pages/healthyRightsAndInterestsList/healthyRightsAndInterestsList', { type, idCard: holder, userInfo: equity.value })

  const forHolder = (open: (holder: HealthEquity) => unknown) => () => equity.value ? open(equity.value) : toast(BUY_FIRST)
  const forMember = (open: () => unknown) => forHolder(({ status }) => status === EQUITY_STATUS.CLOSED ? toast(BUY_FIRST) : open())
  const forVolunteer = (open: () => unknown) => forMember(() => {
    if (volunteer.status.value !== 'loaded')
      return toast('志愿者状态尚未加载，请稍后重试')
    return application.value?.reviewStatus === REVIEW_STATUS.APPROVED ? open() : toast('请申请加入志愿者权益')
  })
  const guarded = (entries: MenuRow[], guard: typeof forVolunteer) => entries.map((entry): MenuRow => ({ ...entry, open: guard(() => entry.open?.()) }))

  const openDoctor = forHolder(({ videoDoctorWx }) => openOnce(() => openVideoDoctor({ address: videoDoctorWx, idCard: idCard.value, withAccount: true })))

  const volunteerState = computed((): VolunteerState => {
    if (idCard.value && volunteer.status.value !== 'loaded')
      return { text: volunteer.status.value === 'failed' ? '重新加载' : '' }
    return REVIEWS[application.value?.reviewStatus ?? -1] ?? TO_APPLY
  })

  const openApplication = forMember(() => {
    if (application.value?.reviewStatus === REVIEW_STATUS.APPROVED)
      return openMenu(2)
    return application.value
      ? openPage('/setting/pages/uploadingVolunteerMaterial/uploadingVolunteerMaterialPage', { idCard: idCard.value, data: application.value, quitIndex: 1 })
      : openPage('/setting/pages/volunteerApplyFor/volunteerApplyForPage', { idCard: idCard.value, realName: equity.value?.realName, relation: person.value.relation })
  })

  return {
    tabs,
    tabIndex,
    person,
    choose,
    register: () => openPage('/setting/pages/familyRegistration/familyRegistrationPage'),
    status,
    load,
    equity,
    ending,
    buy,
    openDetail: forHolder(() => openPage('/setting/pages/equityParticulars/equityParticularsPage', { idCard: idCard.value })),
    member: {
      open: forHolder(() => openMenu(1)),
      health: [
        { title: '24h视频医生', icon: 'i-tabler-stethoscope', open: openDoctor },
        { title: '3-8折线上购药', icon: 'i-tabler-pill', open: openDoctor },
        { title: '特药520万', icon: 'i-tabler-medicine-syrup', open: openDoctor },
      ],
      entries: computed(() => guarded(memberEntries(equity.value), forHolder)),
    },
    volunteer: {
      isShown: volunteer.isShown,
      state: volunteerState,
      open: () => volunteer.status.value === 'failed' ? volunteer.load() : openApplication(),
      entries: computed(() => {
        const [agreement, benefits, ...others] = volunteerEntries(idCard.value)
        return guarded([benefits, agreement, ...others], forVolunteer)
      }),
    },
    services: {
      open: () => openMenu(3, ownIdCard()),
      entries: computed(() => serviceEntries(ownIdCard())),
    },
  }
}
