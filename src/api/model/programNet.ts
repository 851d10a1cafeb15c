import type { Paged } from '../types'
import type { ApplicationType, ServiceActivity, ServiceActivityApplication, ServiceActivityRecord } from '@/domain/activities/serviceActivity'
import type { BloodFatAssessment, DiseaseReport } from '@/domain/assessments/bloodFat'
import type { Constitution, ConstitutionAnswer, ConstitutionAnswerDetail, ConstitutionRecord } from '@/domain/assessments/constitution'
import type { PastTestsQuery } from '@/domain/assessments/pastTests'
import type { AssessmentAnswerDetail } from '@/domain/assessments/reports'
import type { HabitClockSummary } from '@/domain/clockIn/habits'
import type { MeterKind } from '@/domain/devices/meters'
import type { BankAccount, BankAccountQuery, BankAccountUpdate } from '@/domain/membership/bankAccount'
import type { VolunteerAgreement, VolunteerApplication, VolunteerRequest } from '@/domain/membership/volunteers'
import type { PlanRow, WeightPlanDetail } from '@/domain/plans/planDetail'
import type { BloodSugarTarget, DefaultPlanRecord, PlanType } from '@/domain/plans/plans'
import type { UserProgramme } from '@/domain/plans/programme'
import type { BloodSugarCompareQuery, BloodSugarCompareStatistics, BloodSugarIndicatorNote, BloodSugarNormalValue, BloodSugarQuery, BloodSugarStatistics } from '@/domain/records/glucoseReports'
import type { HealthDataRecord } from '@/domain/records/records'
import type { PbfInfo } from '@/domain/scale/bodyFatReport'
import type { SignOrderRequest, SignOrderResult } from '@/domain/services/signOrder'
import type { SignAgreement, SignService } from '@/domain/services/signService'
import type { SignSurveyQuery, SurveyAnswerBody } from '@/domain/services/signSurvey'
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
  submitBooldFatDisease: post<number, BloodFatAssessment>('customer/diseaseReport/addReport'),
  getDiseaseReportDetail: get<DiseaseReport | null, { id: number | string }>('customer/diseaseReport/detail'),
  getDiseaseStatus: get<{ status?: number } | null, { type: 1 }>('customer/diseaseReport/getAiDiseaseStatus'),
  getDiseaserIntroduce: get<string | null, { type: 1 }>('customer/diseaseReport/getDiseaseIntroImage'),
  getDiseaseReportList: post<Paged<DiseaseReport>, { pageNum: number, pageSize: number }>('customer/diseaseReport/list'),
  applyVolunteer: post<void, VolunteerRequest>('customer/equity/volunteer/applyVolunteer'),
  getFindApplyInfo: post<VolunteerApplication | null, { idCard: string }>('customer/equity/volunteer/findApplyInfo'),
  getAgreementList: get<VolunteerAgreement[] | null, void>('customer/equity/volunteer/getAgreement'),
  getBloodSugarList: get<string[] | null>('customer/healthData/findBloodSugarTag'),
  getDbpTagList: get<{ name: string }[] | null>('customer/healthData/findDbpTagList'),
  getNewestAStripOfData: post<HealthDataRecord | null, { id?: number | string, dataType: RecordType }>('customer/healthData/findLastOne'),
  getRecommendGoods: get<GoodsRecommendation | null, { type: `${MeterKind}` }>('customer/healthData/getProductRec'),
  getSignAgreeMent: post<SignAgreement | null, { type: 1 }>('customer/operation/signAgreement'),
  getUserHealthReportDetail: get<UserProgramme | null, { id: number | string }>('customer/programme/findUserProgrammeDetail'),
  weightManagementCreateOrder: post<SignOrderResult | null, SignOrderRequest>('customer/sign/order/createOrder'),
  getSignServiceDetail: get<SignService | null, { id: number }>('customer/sign/service/detail'),
  getWeightSignSurveys: post<unknown, SignSurveyQuery>('customer/surveys/getSignSurveys'),
  saveAnswer: post<number, SurveyAnswerBody>('customer/surveys/saveAnswer'),
  weightEssentialInformation: post<void, { height: number | string, weight: number | string }>('customer/user/update'),
  getWatchVersion: post('customer/version/getWatchVersion'),
  watchEcgList: post<EcgRecord[], { userId?: number | string, pageNum: number, pageSize: number }>('customer/watchEcg/list'),
  watchEcgListName: (value: string | number) => client.get<{ content?: string }>(encoded`customer/watchEcg/listName/${value}`),
  switchWeightPlan: get<void, { planId: number | string }>('customer/weight/changePlan'),
  createWeightProgramme: post<{ id: number }, { serviceId: number, targetWeight: number, targetCycle: number | string }>('customer/weight/createProgramme'),
  getSugarPlanList: post<DefaultPlanRecord | null, { proType: PlanType }>('customer/weight/findDefaultPlan'),
  getDeafultPlanList: post<DefaultPlanRecord[] | null>('customer/weight/findDefaultPlanList'),
  getWeightPlanList: post<Paged<PlanRow>, { proType: number | string, pageNum: number }>('customer/weight/list'),
  weightSchemeDetails: get<WeightPlanDetail | null, { planId: number | string, dayIndex: number | string }>('customer/weight/weightPlanDetail'),
  checkWxShareQrcode: () => client.get('customer/weixin/checkShareQRCode'),
  findBloodSugarChartsData: post<BloodSugarStatistics | null, BloodSugarQuery>('healthdata/bloodsugarbusiness/findBloodSugarCharts'),
  getBloodSugarInfo: post<BloodSugarTarget[]>('healthdata/bloodsugarbusiness/findBloodSugarInfoList'),
  findBloodSugarNormalValueList: post<BloodSugarNormalValue[] | null>('healthdata/bloodsugarbusiness/findBloodSugarNormalValueList'),
  findBloodSugarHealthCompareData: post<BloodSugarCompareStatistics | null, BloodSugarCompareQuery>('healthdata/bloodsugarbusiness/findComparData'),
  findBloodSugarIndicator: post<BloodSugarIndicatorNote[] | null>('healthdata/bloodsugarbusiness/findIndicatorCommentList'),
  findUserBankInfoPage: post<Paged<BankAccount>, BankAccountQuery>('userBankInfo/findUserBankInfoPage'),
  getVerificationCode: get<void, { phone: string }>('userBankInfo/getBankCardSms'),
  saveUserBankInfoPage: post<void, BankAccountUpdate>('userBankInfo/saveUserBankInfoPage'),
  watchSaveECGData: post<unknown, EcgMeasurement>('v2/user/manager/healthMonitor/saveEcgInfo'),
  getServiceActivityList: post<Paged<ServiceActivity>, { pageNum: number, pageSize: number, isApp: 1 }>('vitalityActivity/findVolunteerActivityPageList'),
  getFindSumByUserId: get<number | null>('vitalityActivityApply/findSumByUserId'),
  getVolunteerActivityApplyPageList: post<Paged<ServiceActivityRecord>, { pageNum: number, pageSize: number, type: ApplicationType }>('vitalityActivityApply/getVolunteerActivityApplyPageList'),
  actitvityApplyFor: post<void, ServiceActivityApplication>('vitalityActivityApply/insert', { custom: { silent: true } }),
}
