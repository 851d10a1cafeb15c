import type { SleepDailySummary } from '@/domain/sleep/sleepStages'
import { createEndpoints, encoded } from '../endpoints'
import { sharedWithProgram } from './setting'

const endpoints = createEndpoints()
const { client, get, post } = endpoints

export const program = {
  ...sharedWithProgram(endpoints),
  getSleepPulseWaveDataByDay: post('customer/arrhythmia/queryByDate'),
  getWeightPlanAgreement: post('customer/operation/getCustomerInstructions'),
  getSleepOsaDataByDay: post('customer/osa/queryByDate'),
  getSignStatus: get('customer/signRecord/getUserSignRecord'),
  openPlanAgreement: post('customer/weight/openPlan'),
  getWeightPlanDetail: get('customer/weight/weightPlanDetail'),
  getSleepDataByDay: post<SleepDailySummary | null, { userId: number, date: string }>('/v2/user/healthmanage/report/dailySummary'),
  getSleepHrDataByDay: post('v2/user/healthmanage/sleepmanage/daily/metric'),
  getSleepTrendData: post('v2/user/healthmanage/sleepmanage/getSleepStats'),
  saveSleepEvaluation: post<unknown, { score: number, description: string }>('v2/user/healthmanage/sleepplans/evaluation/add'),
  deteleFamily: (params: { id: number }) => client.delete(encoded`customer/family/${params.id}`),
  deletePsychologicalRecord: (params: { randomId: string }) => client.delete(encoded`customer/testRecords/deleteByRandomId?randomId=${params.randomId}`),
}
