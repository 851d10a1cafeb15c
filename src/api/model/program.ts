import type { PlanNotice, WeightPlanDetail } from '@/domain/plans/planDetail'
import type { OsaDayRecord, PulseWaveDay, SleepDaySummary, SleepHrMetrics, SleepTrendStats } from '@/domain/sleep/sleepAnswers'
import { createEndpoints, encoded } from '../endpoints'
import { sharedWithProgram } from './setting'

const endpoints = createEndpoints()
const { client, get, post } = endpoints

interface NightOfPerson { userId: number | string, date: string }
interface DayOfPerson { type: 1, id: number | string, date: string }

export const program = {
  ...sharedWithProgram(endpoints),
  getSleepPulseWaveDataByDay: post<PulseWaveDay | null, DayOfPerson>('customer/arrhythmia/queryByDate'),
  getWeightPlanAgreement: post<PlanNotice | null, { dictId: number | string }>('customer/operation/getCustomerInstructions'),
  getSleepOsaDataByDay: post<OsaDayRecord[] | null, DayOfPerson>('customer/osa/queryByDate'),
  getSignStatus: get('customer/signRecord/getUserSignRecord'),
  openPlanAgreement: post<void, { planId: number | string, startTime: string }>('customer/weight/openPlan'),
  getWeightPlanDetail: get<WeightPlanDetail | null, { planId: number | string, dayIndex: number }>('customer/weight/weightPlanDetail'),
  getSleepDataByDay: post<SleepDaySummary | null, NightOfPerson>('/v2/user/healthmanage/report/dailySummary'),
  getSleepHrDataByDay: post<SleepHrMetrics | null, NightOfPerson>('v2/user/healthmanage/sleepmanage/daily/metric'),
  getSleepTrendData: post<SleepTrendStats | null, { userId: number | string, startTime: string, endTime: string, dateType: number }>('v2/user/healthmanage/sleepmanage/getSleepStats'),
  saveSleepEvaluation: post<unknown, { score: number, description: string }>('v2/user/healthmanage/sleepplans/evaluation/add'),
  deteleFamily: (params: { id: number }) => client.delete(encoded`customer/family/${params.id}`),
  deletePsychologicalRecord: (params: { randomId: string }) => client.delete(encoded`customer/testRecords/deleteByRandomId?randomId=${params.randomId}`),
}
