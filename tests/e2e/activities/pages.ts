import type { PageLines } from '~tests/pages'

const activity = {
  id: 1,
  name: '社区晨练',
  addr: '文三社区文化广场',
  activityStartTime: '2026-06-20 09:00:00',
  activityEndTime: '2026-06-20 11:00:00',
  applyStartTime: '2026-06-07 08:00:00',
  applyEndTime: '2026-06-19 18:00:00',
  introduce: '一起练八段锦<br>请穿运动鞋',
  status: 1,
  totalVitality: 30,
  userNum: 40,
  userApplicatNum: 11,
  volunteerNum: 6,
  volunteerApplicatNum: 6,
}

export default {
  'health/pages/step-rank/index': { query: { userId: 1001 }, moreQueries: [{ userId: 1002 }] },
  'info/pages/activityDetail/index': { query: { bizId: 1 }, moreQueries: [{ bizId: 3 }, { bizId: 6 }, { bizId: 7 }] },
  'info/pages/giftList/giftList': { query: { id: 310 } },
  'info/pages/signRecordDetail/index': { query: { recordId: 12, code: 'MKT:12' }, moreQueries: [{ recordId: 11, code: 'MKT:11' }] },
  'info/pages/signSuccess/index': { query: { activityBean: { activityRecordId: 12, activityName: '八段锦入门班', startTime: '2026-06-19 07:30:00' } } },
  'program/pages/healthRank/healthRank': { query: { userInfo: { sex: '1' } } },
  'program/pages/serviceActivities/ServiceActivitiesPage': { query: { userId: 1001 } },
  'program/pages/serviceActivityDetail/serviceActivityDetailPage': { query: { userId: 1001, data: activity }, moreQueries: [{ userId: 1001, data: { ...activity, status: 0 } }] },
  'program/pages/serviceActivityRegistration/serviceActivityRegistrationPage': { query: { userId: 1001, activityType: 2, data: activity } },
} satisfies PageLines
