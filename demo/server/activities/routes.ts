import type { Routes } from '../endpoint'
import dayjs from 'dayjs'
import { refuse } from '../endpoint'
import { table } from '../state'

/** What the scans of one day mean, in their order: 1 arriving, 2 leaving, 3 a plain clock-in. */
const CLOCK_IN_TYPES: Record<string, string[] | undefined> = { 'morning-walk': ['1', '2'], 'health-talk': ['3'] }

export const activityClockIns = table<{ userId: number, activity: string, time: number }>()

export const activities: Routes = {
  'POST customer/user/analysisQrCode': ({ user, params }) => {
    const activity = String(params.code).split('clockIn:')[1]
    const types = CLOCK_IN_TYPES[activity] ?? refuse('活动不存在或已结束')
    const today = activityClockIns.filter(row => row.userId === user.id && row.activity === activity && dayjs().isSame(row.time, 'day'))
    const clockInType = types[today.length] ?? refuse('今天已完成打卡，请勿重复扫码')
    activityClockIns.push({ userId: user.id, activity, time: Date.now() })
    return { clockInType }
  },
}
