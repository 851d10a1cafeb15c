import { ApplicationType, ReviewStatus } from '@/domain/activities/serviceActivity'

const teal = 'tint-accent'
const orange = 'tint-caution'
const completed = { text: '已完成', look: teal }
const closed = { text: '已关闭', look: 'bg-ground text-ink-soft' }

/** By `reviewStatus`. A participant's sign-up is not reviewed. */
export const reviewMarks: Record<ApplicationType, Record<number, { text: string, look: string } | undefined>> = {
  [ApplicationType.Volunteer]: {
    [ReviewStatus.awaitsReview]: { text: '待审核', look: orange },
    [ReviewStatus.awaitsStart]: { text: '待参与', look: teal },
    [ReviewStatus.failed]: { text: '审核失败', look: 'tint-danger' },
    [ReviewStatus.completed]: completed,
    [ReviewStatus.closed]: closed,
  },
  [ApplicationType.User]: {
    [ReviewStatus.awaitsStart]: { text: '待参与', look: orange },
    [ReviewStatus.completed]: completed,
    [ReviewStatus.closed]: closed,
  },
}
