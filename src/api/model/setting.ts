import type { Endpoints } from '../endpoints'
import type { Paged } from '../types'
import type { InviteRecord, InviteRecordQuery } from '@/domain/account/organization'
import type { UserConfigAndLimit } from '@/domain/account/user'
import type { ArchiveQuery } from '@/domain/archive/archiveQuery'
import type { SomaticDataComparisonAnswer, SomaticDataEntry, SomaticDataRecord } from '@/domain/archive/bodyData'
import type { CheckFileRecord, StoredRecord } from '@/domain/archive/checkFileRecord'
import type { ExecRecord } from '@/domain/archive/execRecord'
import type { ButlerProgrammeDetail } from '@/domain/archive/programme'
import type { Constitution } from '@/domain/assessments/constitution'
import type { PastTestsQuery } from '@/domain/assessments/pastTests'
import type { PsychTestRecord } from '@/domain/assessments/psychology'
import type { AssessmentReportRecord } from '@/domain/assessments/reports'
import type { RiskAnswerItem, RiskQuestion, RiskReportAnalysis, RiskReportSummary } from '@/domain/assessments/risks'
import type { SelfCheckRecord, SelfCheckResult } from '@/domain/assessments/selfCheck'
import type { QuestionnaireOffer, SelfTestRecord, SurveyClassification, SurveySummary } from '@/domain/assessments/surveys'
import type { MattressPayload, MattressSetting } from '@/domain/devices/mattress'
import type { ApplicationStatus, FamilyApplication, FamilyMember, FamilyMemberInfo } from '@/domain/family/family'
import type { AppointmentRecord, AppointmentStatus, ReservationProject, ReservationRequest, ReservationRule, ReservationTimeSlots } from '@/domain/membership/appointments'
import type { EquityGoods, EquityOrder, EquityRenewal, HealthEquity } from '@/domain/membership/equity'
import type { KinshipRecord, MutualAidApplication, PersonFacts } from '@/domain/membership/kin'
import type { EarningsQuery, EarningsRecord, PromotionQuery, PromotionRecord } from '@/domain/membership/referrals'
import type { VolunteerAgreement, VolunteerApplication, VolunteerIntroduction, VolunteerRequest } from '@/domain/membership/volunteers'
import type { ChosenChannel, PayOrderResult } from '@/domain/pay/payment'
import type { SportsPlan } from '@/domain/plans/exercisePlan'
import type { HealthProgrammeItem } from '@/domain/plans/programme'
import type { IntegralTab, IntegralTrans, IntegralUseEntry } from '@/domain/points/points'
import type { IntegralTask } from '@/domain/points/tasks'
import type { SignCategory, SignedService } from '@/domain/services/signedService'
import type { SignOrderRequest, SignOrderResult } from '@/domain/services/signOrder'
import type { SignAgreement, SignService, SignServiceQuery } from '@/domain/services/signService'
import type { SignSurveyQuery, SurveyAnswerBody } from '@/domain/services/signSurvey'
import { createEndpoints, encoded } from '../endpoints'

/** One rich text, alone or as the first of a list. */
type AgreementAnswer = { content?: string } | { content?: string }[]

/** The methods that the `program` module offers too, under the same names. */
export function sharedWithProgram({ get, post, afterNotice }: Endpoints) {
  return {
    programmeFindById: get<ButlerProgrammeDetail | null, { id?: string }>('butler/programme/findById'),
    findSportsPlanDetail: get<SportsPlan | null, { id: number | string }>('butler/sports/findSportsPlanDetail'),
    udpateSportsStatus: post<void, { id: number | string, status: number }>('butler/sports/udpateSportsStatus'),
    updateSportsPlan: post<void, SportsPlan & { waitSend: number }>('butler/sports/updateSportsPlan'),
    getNations: get<{ dictName: string }[]>('butler/user/typeList/2'),
    getAssessmentReportList: post<Paged<AssessmentReportRecord>, { userId?: number, pageNum: number, pageSize: number, userType: 1 }>('customer/assessment/answerList'),
    getAssessmentReportUpdateStatus: post<void, { id: number | string, status: number }>('customer/assessment/updateStatus'),
    dialecticalList: post<Constitution | null, { userId?: number }>('customer/dialectical/list'),
    addAffection: post<void, PersonFacts>('customer/equity/affection/addAffection'),
    getKinshipList: post<KinshipRecord[] | null, object>('customer/equity/affection/affectionList'),
    deleteAffection: get<void, { id: number }>('customer/equity/affection/deleteAffection'),
    getPersonalInformation: post<PersonFacts | null, object>('customer/equity/affection/findSelfInfo'),
    saveSelfInfo: post('customer/equity/affection/saveSelfInfo'),
    updateAffection: post<void, PersonFacts & { id: number }>('customer/equity/affection/updateAffection'),
    buyHealthEquity: post<PayOrderResult, EquityOrder & ChosenChannel>('customer/equity/buyHealthEquity'),
    submitMutualApply: post<void, MutualAidApplication>('customer/equity/cooperation/apply'),
    getCertList: post('customer/equity/getCertList'),
    getHealthEquityParticulars: post<HealthEquity | null, { idCard: string }>('customer/equity/getHealthEquityByIdCard'),
    getEquityCommodity: post<EquityGoods | null, object>('customer/equity/getHealthEquityGoods'),
    getMyHealthEquity: post('customer/equity/getMyHealthEquity'),
    getVideoDoctorToken: post<{ token: string } | null, { selfLogin: 0, thirdUserId: string }>('customer/equity/getToken'),
    getPpularizeRecordList: post<Paged<PromotionRecord>, PromotionQuery>('customer/equity/member/findMemberRewardPageList'),
    getEquityOrderList: post('customer/equity/order/findEquityOrderList'),
    rechargeHealthEquity: post<PayOrderResult, EquityRenewal & ChosenChannel>('customer/equity/rechargeHealthEquity'),
    getEarningsParticularsList: post<Paged<EarningsRecord>, EarningsQuery>('customer/equity/reward/findSplitProfitPageList'),
    getMyEarnings: post('customer/equity/reward/statistics'),
    applyVolunteer: post<void, VolunteerRequest>('customer/equity/volunteer/applyVolunteer'),
    getVolunteerLatestApplicationRecord: post<VolunteerApplication | null, { idCard: string }>('customer/equity/volunteer/findApplyInfo'),
    getAgreementList: post<VolunteerAgreement[] | null, { idCard?: string }>('customer/equity/volunteer/getAgreementV2'),
    getVolunteerInfo: get<VolunteerIntroduction | null, object>('customer/equity/volunteer/getVolunteerInfo'),
    execRecordAdd: post<void, ExecRecord>('customer/execRecord/add'),
    execRecordEdit: post<void, ExecRecord & { id: number }>('customer/execRecord/edit'),
    addFamilyData: post<void, { name: string, relationship: string, phone: string }>('customer/family/addFamily'),
    getApplyCount: get<number>('customer/family/applyCount'),
    getFamilyApplyList: post<FamilyApplication[]>('customer/family/applyList'),
    getFamilyInfo: post<FamilyMemberInfo, { id: number, userId: number }>('customer/family/familyInfo'),
    handleFamilyApply: post<void, { id: number, status: ApplicationStatus }>('customer/family/handlerApply'),
    modifyFamilyRemark: post<void, Pick<FamilyMember, 'id' | 'userJointId' | 'fCall' | 'type'>>('customer/family/update'),
    addHealthData: afterNotice(post<void, CheckFileRecord>('customer/healthData/addCheckFileData')),
    getHealthDataList: post<Paged<StoredRecord>, ArchiveQuery>('customer/healthData/checkFileList'),
    deleteHealthData: get<void, { ids: string }>('customer/healthData/delete'),
    deleteHealthCheckFiles: afterNotice(get<void, { ids: string }>('customer/healthData/deleteFiles')),
    editeHealthData: afterNotice(post<void, CheckFileRecord>('customer/healthData/editCheckFileData')),
    getIntegralDetail: post<Paged<IntegralTrans>, { pageNum: number, pageSize: number }>('customer/integral/findIntegralTransList'),
    getShopFunctionSwitch: get<Pick<UserConfigAndLimit, 'jfStatus' | 'jfRuleStatus'> | null>('customer/integral/getFuncSwitch'),
    getIntegralTab: get<IntegralTab[] | null>('customer/integral/getIntegralTaskTab'),
    getIntegralTask: get<IntegralTask[] | IntegralUseEntry[] | null, { modeType: number }>('customer/integral/getUserIntegralTask'),
    getAgreement: get<AgreementAnswer, { type?: string }>('customer/operation/agreement'),
    getSignAgreeMent: post<SignAgreement | null, { type: 1 }>('customer/operation/signAgreement'),
    getHealthDataInfo: post<Paged<HealthProgrammeItem>, { toUser: number | string, pageNum: number, pageSize: number }>('customer/programme/findProgrammeList'),
    getQuestionTime: get('customer/question/days'),
    getQuestionList: get<{ questions: RiskQuestion[] } | null>('customer/question/list'),
    getQuestionDetail: post<RiskReportAnalysis | null, { type: number, date: string }>('customer/question/report'),
    getRiskAnswerList: post<RiskReportSummary[] | null, { id?: number }>('customer/question/reportList'),
    submitQuestion: post<void, RiskAnswerItem[]>('customer/question/save'),
    getTimeReservation: get<unknown, { id: number }>(({ id }) => encoded`customer/reservation/${id}`),
    addMajordomTime: post<unknown, ReservationRequest>('customer/reservation/add'),
    getReservationTimeSettings: post<ReservationTimeSlots | null, { date: string }>('customer/reservation/getOrgReservationSettings'),
    getDataDisable: get('customer/reservation/order'),
    getMyAppointmentList: post<Paged<AppointmentRecord>, { pageNum: number, pageSize: number, orderStatus: AppointmentStatus }>('customer/reservation/recore'),
    getReservationProjectPageList: post<Paged<ReservationProject>, { pageNum: number, pageSize: number, projectName: string }>('customer/reservation/reservationProjectPageList'),
    getReservationRule: get<ReservationRule | null, void>('customer/reservation/rule'),
    saveMajordomTime: post('customer/reservation/save'),
    getHealthSelfRecord: post<Paged<SelfCheckRecord>, PastTestsQuery>('customer/selfTest/answerList'),
    deleteHealthSelfRecord: get<void, { id: number }>('customer/selfTest/delete'),
    getHealthSelfDetail: get<SelfCheckResult | null, { id?: string }>('customer/selfTest/findTestDetail'),
    bindHealthSelfResult: post<void, { id?: string, userId?: number }>('customer/selfTest/relaUser'),
    getSignCategory: post<SignCategory[] | null, object>('customer/sign/category/list'),
    getSignedCategory: post<SignCategory[] | null, object>('customer/sign/category/signList'),
    createOrder: post<SignOrderResult | null, SignOrderRequest>('customer/sign/order/createOrder'),
    getSignServiceDetail: get<SignService | null, { id: number }>('customer/sign/service/detail'),
    getSignedServiceList: post<Paged<SignedService>, { categoryId: number | '', pageNum: number, pageSize: number, serviceType?: number }>('customer/sign/service/findUserSignRecordeList'),
    getSignServiceList: post<SignService[] | null, SignServiceQuery>('customer/sign/service/list'),
    getDeviceInfoPayLoad: get<MattressPayload, { sn: string }>('customer/smartMattress/getDeviceInfoPayLoad'),
    setDeviceInfoPayLoad: post<unknown, MattressSetting>('customer/smartMattress/setting'),
    addSomaticData: post<void, SomaticDataEntry>('customer/somaticData/add'),
    deleteSomaticData: get<void, { ids: string }>('customer/somaticData/delete'),
    editSomaticData: post<void, SomaticDataEntry & { id: number }>('customer/somaticData/edit'),
    findComparData: post<SomaticDataComparisonAnswer | null, { id: number | string, date: string, compareDate: string }>('customer/somaticData/findComparData'),
    getSomaticDataList: post<Paged<SomaticDataRecord>, ArchiveQuery>('customer/somaticData/list'),
    getHealthSelfTestRecord: post<Paged<SelfTestRecord>, PastTestsQuery & { surveysId: number }>('customer/surveys/answerList'),
    deleteHealthSelfTestRecord: get<void, { id: number }>('customer/surveys/delete'),
    getSurveysDetail: get('customer/surveys/detail'),
    getSignSurveys: post<unknown, SignSurveyQuery>('customer/surveys/getSignSurveys'),
    getSurveysList: post<Paged<SurveySummary>, { userId?: number, pageNum: number, pageSize: number, classifyId?: number }>('customer/surveys/list'),
    saveAnswer: post<number, SurveyAnswerBody>('customer/surveys/saveAnswer'),
    getPsychologicalRecord: post<PsychTestRecord[] | null, { userId?: number, type: number }>('customer/testRecords/getList'),
    getSignGoods: post('customer/tumor/order/getSignGoodsOne'),
    getTongueExchangeCodeList: post('customer/user/findUserCodeList'),
    getInviteReocord: post<Paged<InviteRecord>, InviteRecordQuery>('customer/user/getInviteRecord'),
    lite4GHrSetting: get('lite/lite4G/heartRateSetting'),
    lite4GSetting: get('lite/lite4G/lite4GSetting'),
    lite4GSportSetting: get('lite/lite4G/sportSetting'),
    useMedicineSetting: post('lite/lite4G/useMedicineSetting'),
    getOrgQuestionList: post<QuestionnaireOffer | null, object>('org/questionnaire/list'),
    bindUserForDevice: post<void, Record<'scanId' | 'deviceId' | 'thirdUid' | 'mobile' | 'sex' | 'height' | 'birthday', string>>('vis/userBind'),
  }
}

const endpoints = createEndpoints()
const { client, get } = endpoints

export const setting = {
  ...sharedWithProgram(endpoints),
  getDiseaseStatus: get('customer/diseaseReport/getAiDiseaseStatus'),
  getMiniAgreement: get<AgreementAnswer, { appId: string, type?: string }>('customer/operation/miniProgramAgreement'),
  getSignStatus: get('customer/singRecode/getUserSingRecode'),
  getSurveysClassifyList: get<SurveyClassification[] | null>('surveysClassify/getSurveysClassifyList'),
  deteleFamily: (params: { id: number }) => client.delete(encoded`customer/family/${params.id}`, params),
  deletePsychologicalRecord: (params: { randomId: string }) => client.delete(encoded`customer/testRecords/deleteByRandomId?randomId=${params.randomId}`, params),
}
