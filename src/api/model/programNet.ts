import type { Paged } from '../types'
import type { ApplicationType, ServiceActivity, ServiceActivityApplication, ServiceActivityRecord } from '@/domain/activities/serviceActivity'
import type { Constitution, ConstitutionAnswer, ConstitutionAnswerDetail, ConstitutionRecord } from '@/domain/assessments/constitution'
import type { PastTestsQuery } from '@/domain/assessments/pastTests'
import type { AssessmentAnswerDetail } from '@/domain/assessments/reports'
import type { HabitClockSummary } from '@/domain/clockIn/habits'
import type { MeterKind } from '@/domain/devices/meters'
import type { BloodSugarTarget, DefaultPlanRecord, PlanType } from '@/domain/plans/plans'
import type { BloodSugarCompareQuery, BloodSugarCompareStatistics, BloodSugarIndicatorNote, BloodSugarNormalValue, BloodSugarQuery, BloodSugarStatistics } from '@/domain/records/glucoseReports'
import type { HealthDataRecord } from '@/domain/records/records'
import type { PbfInfo } from '@/domain/scale/bodyFatReport'
import type { GoodsRecommendation } from '@/domain/shop/goods'
import type { EcgMeasurement, EcgRecord } from '@/domain/vitals/ecg'
import type { RecordType } from '@/domain/vitals/metricCodes'
import { createEndpoints, encoded } from '../endpoints'

const { client, get, post } = createEndpoints()

export const programNet = {
  getHealthAssessment: get<AssessmentAnswerDetail | null, { answerId: string }>('customer/assessment/answerDetail'),
  getAssessmentReportUpdateStatus: post<void, { id: number | string, status: number }>('customer/assessment/updateStatus'),
  indexNew: get<HabitClockSummary | null, { userId?: number | string }>('customer/clock/indexNew'),
  saveClock: post<unknown, { type: number }>('customer/clock/save'),
  getPdfInfo: get<PbfInfo | null, { id: number | string }>('customer/device/findPbfInfo'),
  dialecticalAnswerDetail: get<ConstitutionAnswerDetail | null, { id?: string }>('customer/dialectical/answerDetail'),
  dialecticalAnswerList: post<Paged<ConstitutionRecord>, PastTestsQuery>('customer/dialectical/answerList'),
  deleteDialectical: get<void, { id: number }>('customer/dialectical/delete'),
  dialecticalList: post<Constitution | null, { userId?: number }>('customer/dialectical/list'),
  saveTJAnswer: post<number, ConstitutionAnswer>('customer/dialectical/saveTJAnswer'),
  submitBooldFatDisease: post('customer/diseaseReport/addReport'),
  getDiseaseReportDetail: get('customer/diseaseReport/detail'),
  getDiseaseStatus: get('customer/diseaseReport/getAiDiseaseStatus'),
  getDiseaserIntroduce: get('customer/diseaseReport/getDiseaseIntroImage'),
  getDiseaseReportList: post('customer/diseaseReport/list'),
  applyVolunteer: post('customer/equity/volunteer/applyVolunteer'),
  getFindApplyInfo: post('customer/equity/volunteer/findApplyInfo'),
  getAgreementList: get('customer/equity/volunteer/getAgreement'),
  getBloodSugarList: get<string[] | null>('customer/healthData/findBloodSugarTag'),
  getDbpTagList: get<{ name: string }[] | null>('customer/healthData/findDbpTagList'),
  getNewestAStripOfData: post<HealthDataRecord | null, { id?: number | string, dataType: RecordType }>('customer/healthData/findLastOne'),
  getRecommendGoods: get<GoodsRecommendation | null, { type: `${MeterKind}` }>('customer/healthData/getProductRec'),
  getSignAgreeMent: post('customer/operation/signAgreement'),
  getUserHealthReportDetail: get('customer/programme/findUserProgrammeDetail'),
  weightManagementCreateOrder: post('customer/sign/order/createOrder'),
  getSignServiceDetail: get('customer/sign/service/detail'),
  getWeightSignSurveys: post('customer/surveys/getSignSurveys'),
  saveAnswer: post('customer/surveys/saveAnswer'),
  weightEssentialInformation: post('customer/user/update'),
  getWatchVersion: post('customer/version/getWatchVersion'),
  watchEcgList: post<EcgRecord[], { userId?: number | string, pageNum: number, pageSize: number }>('customer/watchEcg/list'),
  watchEcgListName: (value: string | number) => client.get<{ content?: string }>(encoded`customer/watchEcg/listName/${value}`),
  switchWeightPlan: get('customer/weight/changePlan'),
  createWeightProgramme: post('customer/weight/createProgramme'),
  getSugarPlanList: post<DefaultPlanRecord | null, { proType: PlanType }>('customer/weight/findDefaultPlan'),
  getDeafultPlanList: post<DefaultPlanRecord[] | null>('customer/weight/findDefaultPlanList'),
  getWeightPlanList: post('customer/weight/list'),
  weightSchemeDetails: get('customer/weight/weightPlanDetail'),
  checkWxShareQrcode: () => client.get('customer/weixin/checkShareQRCode'),
  findBloodSugarChartsData: post<BloodSugarStatistics | null, BloodSugarQuery>('healthdata/bloodsugarbusiness/findBloodSugarCharts'),
  getBloodSugarInfo: post<BloodSugarTarget[]>('healthdata/bloodsugarbusiness/findBloodSugarInfoList'),
  findBloodSugarNormalValueList: post<BloodSugarNormalValue[] | null>('healthdata/bloodsugarbusiness/findBloodSugarNormalValueList'),
  findBloodSugarHealthCompareData: post<BloodSugarCompareStatistics | null, BloodSugarCompareQuery>('healthdata/bloodsugarbusiness/findComparData'),
  findBloodSugarIndicator: post<BloodSugarIndicatorNote[] | null>('healthdata/bloodsugarbusiness/findIndicatorCommentList'),
  findUserBankInfoPage: post('userBankInfo/findUserBankInfoPage'),
  getVerificationCode: get('userBankInfo/getBankCardSms'),
  saveUserBankInfoPage: post('userBankInfo/saveUserBankInfoPage'),
  watchSaveECGData: post<unknown, EcgMeasurement>('v2/user/manager/healthMonitor/saveEcgInfo'),
  getServiceActivityList: post<Paged<ServiceActivity>, { pageNum: number, pageSize: number, isApp: 1 }>('vitalityActivity/findVolunteerActivityPageList'),
  getFindSumByUserId: get<number | null>('vitalityActivityApply/findSumByUserId'),
  getVolunteerActivityApplyPageList: post<Paged<ServiceActivityRecord>, { pageNum: number, pageSize: number, type: ApplicationType }>('vitalityActivityApply/getVolunteerActivityApplyPageList'),
  actitvityApplyFor: post<void, ServiceActivityApplication>('vitalityActivityApply/insert', { custom: { silent: true } }),
}
