/*
 * Maps a large part of the back end to callable functions, from accounts and measurements to
 * orders, activities and geofences. Most entries are built by factories when the module loads and
 * send a request only when a page calls them. The rest are small wrappers that call the client or
 * an upload helper directly, because they take loose arguments, fill in fixed values or send a
 * file. The two share-code entries also go through a helper that needs a stored user. The module
 * keeps no state of its own between calls; what depends on the session or phone profile is read at
 * call time.
 */
import type { Paged } from '../types'
import type { LocationSwitch, PasswordChange, PhoneChange } from '@/domain/account/account'
import type { HistoryDictionary } from '@/domain/account/medicalHistory'
import type { OrganizationInfo } from '@/domain/account/organization'
import type { AreaNode } from '@/domain/account/region'
import type { ProfileUpdate, UserConfigAndLimit, UserSettings } from '@/domain/account/user'
import type { RankingAnswer, RankType } from '@/domain/activities/clockInRanking'
import type { HealthRankBoard } from '@/domain/activities/ranks'
import type { ActivityRegistration, RegistrationDetail } from '@/domain/activities/registration'
import type { SignUpResult, StoreActivityDetail } from '@/domain/activities/storeActivity'
import type { TrackEvent } from '@/domain/activities/tracking'
import type { ChiefExpert, ScienceArticle, ScienceClassify } from '@/domain/articles/science'
import type { DiseaseWarningData } from '@/domain/assessments/diseaseWarning'
import type { SurveyDetail } from '@/domain/assessments/surveys'
import type { ElderlyBodyData } from '@/domain/care/bodyData'
import type { ElderlyCareDevice, ElderlyCarePlace, ElderlyPushLog, ElderlySosParams } from '@/domain/care/sensors'
import type { ElderlySleepReport, SleepReportQuery } from '@/domain/care/sleepReport'
import type { DefecateClockEntry, DefecateClockInfo } from '@/domain/clockIn/bowel'
import type { HealthManageCard, HealthManageCards, HealthManageItem } from '@/domain/clockIn/clockIn'
import type { SportClockIn, SportClockInRecord, SportItem } from '@/domain/clockIn/exercise'
import type { DietStatus, FoodCategory, FoodItem, MealEntry, MealRecord } from '@/domain/clockIn/meals'
import type { BloodFatCompareAnswer, CompareAnswer, SleepCompareAnswer } from '@/domain/compare/compareAnswers'
import type { CompareQuery } from '@/domain/compare/comparePeriods'
import type { RecordComparison } from '@/domain/compare/recordComparison'
import type { WatchDeviceEntry } from '@/domain/devices/deviceList'
import type { BodyFatRecord, DeviceMeasureRecord, MeasureQuery, MeasureTrend } from '@/domain/devices/measurements'
import type { DynamicGlucoseReport, InfraredRecord } from '@/domain/devices/meterReports'
import type { BoundMeter, MeterKind, SnDeviceInfo } from '@/domain/devices/meters'
import type { FamilyMember } from '@/domain/family/family'
import type { AppMenuGroup, HomeBanner, InvitePopupInfo } from '@/domain/home/home'
import type { ButlerCard } from '@/domain/membership/businessCard'
import type { Steward } from '@/domain/membership/butler'
import type { ServiceCode } from '@/domain/membership/codes'
import type { HealthEquity } from '@/domain/membership/equity'
import type { RightsSummary, UserLevelInfo } from '@/domain/membership/membership'
import type { CardActivation, ConsultationCardGoods, HealthCardOrder, HealthServiceCard, ServiceProtocolItem, UserHealthCard } from '@/domain/membership/serviceCards'
import type { VolunteerApplication } from '@/domain/membership/volunteers'
import type { OpeningMessage, ShopService } from '@/domain/messages/staffChat'
import type { ReadMark, SystemMessage, SystemMessageQuery } from '@/domain/messages/systemMessages'
import type { ChosenChannel, PayOrderResult, PayTypeItem } from '@/domain/pay/payment'
import type { ExercisePlanItem } from '@/domain/plans/exercisePlan'
import type { ServicePlan, ServicePlanQuery, ServicePlanTrend, ServicePlanTrendQuery } from '@/domain/plans/servicePlan'
import type { LastIntegral, UserIntegralInfo } from '@/domain/points/points'
import type { HealthDataEntry } from '@/domain/records/entry'
import type { BpMeasuringPlan, BpPlanSettings } from '@/domain/records/measuringPlan'
import type { HealthDataQuery, HealthDataRecord, RecordKind } from '@/domain/records/records'
import type { HealthDataPeriod, RecentRecords, TrendPeriod, TrendQuery } from '@/domain/records/trendAnswers'
import type { AcupointDetail, FoodDetail } from '@/domain/reports/healthAdvice'
import type { HealthAssessmentReport } from '@/domain/reports/healthAssessment'
import type { MotionAnalysis } from '@/domain/reports/motionAnalysis'
import type { HealthReportInfo, OlderReportQuery, ReportCategoryCounts } from '@/domain/reports/olderReport'
import type { HealthDataReport } from '@/domain/reports/packageReport'
import type { PhysiologicalMetricsReport } from '@/domain/reports/physiologicalMetrics'
import type { ReportQuery } from '@/domain/reports/reportPeriods'
import type { AlarmQuery, AreaConfig, GuardActivationInfo, GuardedMember, WarningRecord, WatchLastLocation } from '@/domain/safety/guarding'
import type { BodyPhotoType, BodyPhotoUpload, BodyShapePhoto, LatestWeightDetail } from '@/domain/scale/latestWeight'
import type { WeightTrendAnswer, WeightTrendQuery } from '@/domain/scale/weightTrend'
import type { BloodCollectionBooking, LabSheetUpload, TumorGoods, TumorOrder } from '@/domain/screening/order'
import type { CancerQuestionnaire, QuestionnaireAnswers, StoredAnswers } from '@/domain/screening/questionnaire'
import type { SignService, SignServiceOffer, SignServiceQuery } from '@/domain/services/signService'
import type { GoodsCategory, GoodsListItem, GoodsQuery } from '@/domain/shop/goods'
import type { LandingPage } from '@/domain/shop/landingPage'
import type { ServiceOrder } from '@/domain/shop/serviceOrder'
import type { ManualSleepEntry, SleepNowAnswer } from '@/domain/sleep/nightFigures'
import type { SleepPeriodSummary } from '@/domain/sleep/sleepAnswers'
import type { TongueGoods, TongueInquiryAnswer, TongueOrder, TonguePhotos } from '@/domain/tongue/order'
import type { AbnormalAnswer, AbnormalQuery } from '@/domain/vitals/abnormalAnswer'
import type { CalibrationQuery, CalibrationRecord } from '@/domain/vitals/calibration'
import type { HealthMainInfo, RankSetting } from '@/domain/vitals/healthIndex'
import type { RecordType, WatchSignType } from '@/domain/vitals/metricCodes'
import type { UricAcidProfile } from '@/domain/vitals/uricAcidProfile'
import { envConfig } from '@/utils/envConfig'
import { readUserInfoBean } from '@/utils/session'
import { getPhoneProfile } from '#phone/profile'
import { createEndpoints, encoded } from '../endpoints'
import { uploadApi, uploadImageFile, uploadImageFiles } from '../uploads'

/**
 * One createEndpoints call supplies both the raw client and the factories. A factory takes a path,
 * or a function that builds the path from the params as getWelcomeInfo does, and optionally a
 * second argument with request options such as baseURL or custom flags. The variants are not
 * interchangeable: postForm serves three entries, postWithOptions five, and afterNotice wraps only
 * the post behind updateUserInfo. Before moving an entry from one to another, check what its path
 * accepts and how its callers pass arguments.
 */
const { client, get, post, postForm, postWithOptions, afterNotice } = createEndpoints()
/**
 * Read once, when this module is first evaluated, so a host that changes later is not picked up
 * until the module loads again. Each entry whose path starts with marketing/ passes it as baseURL.
 * A new entry of that family must do the same, or its request goes out without this host. The path
 * of setExclusiveButler also contains the word marketing but starts with v2/, and it passes no
 * baseURL.
 */
const marketingHost = envConfig.getMarketingHost()

/**
 * Sends the same share query to whichever path it is given; getxcxSharQrcode and
 * getgetWxQRCodeData differ only in that path. The stored user is read afresh on each call, so a
 * sign-in or sign-out between two calls is noticed. With no stored user it logs the error and
 * throws before any request is made. Because the function is async, the throw reaches the caller
 * as a rejected promise, so a plain try block without await does not catch it.
 */
async function getShareCode(path: string) {
  const bean = readUserInfoBean()
  if (!bean) {
    const error = new Error('用户信息不存在')
    console.error('获取小程序分享码失败:', error)
    throw error
  }
  // The check above guarantees a bean but not a user inside it, hence the optional chaining. A
  // bean without a user, or a user whose phone is null or undefined, sends sharePhone as an empty
  // string rather than failing, so the request still goes out. The app id comes from the phone
  // profile at call time, not from envConfig as in getUserOpenId. The values of type and formType
  // are fixed here, so a caller that needs others cannot use this helper as it stands.
  return client.get(path, { params: { appId: getPhoneProfile().miniProgramAppId, sharePhone: bean.user?.phone ?? '', type: 1, formType: 2 } })
}

/**
 * Go by the path, not the key, when choosing an entry. Some keys differ only in case:
 * getprofessionalList posts to customer/programme/list, while getProfessionalList posts to
 * customer/programme/professional/professionalList. Some keys share one path, such as
 * getHrReportData and getXlMonitorData, or getShareQrCode and getWxShareQRCode, so a change of
 * path has to be made in both. Where the answer type includes null, callers must handle null
 * before reading fields. Entries without type arguments give no such hint. The order of entries
 * has no effect, but keys must stay unique.
 */
export const main = {
  // Sign-in, account, family, organisation and share codes
  getFamliyList: post<FamilyMember[]>('customer/family/list'),
  getOrganizationNameForCode: get('customer/findOrgList'),
  // Takes the bare id and builds the params object itself, so call it with 'abc', not with {
  // appId: 'abc' }. GetStoreListByAppId in login.ts asks the same path but is built by the get
  // factory and so takes its params as an object. Mixing up the two calling styles would nest one
  // object inside another here.
  getStoreList: (appId: string) => client.get('/customer/findOrgListByAppId', { params: { appId } }),
  sendCodeForget: get<void, { phone: string }>('customer/getPwdSms'),
  getHealthMainInfo: postWithOptions<HealthMainInfo, { id: number | '' }>('customer/index'),
  getInviteIntegralData: post<InvitePopupInfo | null>('customer/index/getInvitePopupInfo'),
  getUserSetting: get<UserSettings, { id?: number } | undefined>('customer/index/setup'),
  getWelcomeInfo: get<unknown, { id: number }>(({ id }) => encoded`customer/index/welcome/${id}`),
  loginForPwd: post('customer/login'),
  signOut: get<void, { id?: number }>('customer/logoutUser'),
  loginForCode: get('customer/phone/login'),
  registAccount: post('customer/register'),
  getStewardInfoList: get<Steward[] | null, { type: number }>(({ type }) => encoded`customer/steward/list/${type}`),
  sendCode: get<void, { phone: string }>('customer/smsCode'),
  getStewardInfo: get<Steward[] | null, void>('customer/steward/list/0'),
  changeBindPhone: get<void, PhoneChange>('customer/updatePhone'),
  changePsw: get<void, PasswordChange>('customer/updatePwd'),
  // The first argument is ignored, but it holds its place: the file path must come second. A call
  // with the path alone would leave filePath undefined, which the type checker rejects. Removing
  // the unused parameter means changing each caller at the same time. Only the path of the file is
  // handed on, with no field name and no extra form data, and the answer is typed to carry a
  // fileId.
  uploadImg: (_unused: unknown, filePath: string) => client.upload<{ fileId: string }>('customer/uploadImages', { filePath }),
  activityClockIn: post<{ clockInType: string }, { code: string }>('customer/user/analysisQrCode'),
  bindAuthCode: get<void, { authCode: string }>('customer/user/bindAuthCode'),
  deleteHistoryDevice: get('customer/user/deleteHistoryDevice'),
  deviceBind: post('customer/user/deviceBind'),
  getMedicalHistoryData: post<HistoryDictionary>('customer/user/findHistoryList'),
  findLocationForWatch: post<LocationSwitch | null, { userId?: number }>('customer/user/findlocationSwitch'),
  getDeviceFuncListMini: post('customer/user/getDeviceFuncListMini'),
  getHealthMainFunction: post('customer/user/getDeviceFuncListV2'),
  getDeviceTypeList: post('customer/user/getDeviceTypeList'),
  getImUserSig: get('customer/user/getImUserSig'),
  getInviteCount: post('customer/user/getInviteCount'),
  getMyOrganizationInfo: get<OrganizationInfo | null>('customer/user/getUserAuthCode'),
  getUserDeviceInfo: post<WatchDeviceEntry | null, { id?: number }>('customer/user/getUserDeviceInfo'),
  getUserDeviceList: postWithOptions('customer/user/getUserDeviceList'),
  getUserInfoByToken: post('customer/user/getUserInfoByToken'),
  getUserLevelInfo: get<UserLevelInfo | null>('customer/user/getUserLevelInfo'),
  openLocationForWatch: post<void, LocationSwitch>('customer/user/locationSwitch'),
  unBindDev: get('customer/user/unbind'),
  updateUserInfo: afterNotice(post<void, ProfileUpdate>('customer/user/update')),
  // The wrapper takes no parameters and passes on none. It can therefore be bound straight to a
  // tap or used as a callback: whatever argument the framework hands it, such as an event object,
  // is dropped and does not end up in the query.
  checkWxShareQrcode: () => client.get('customer/weixin/checkShareQRCode'),
  getMallWxShareQRCode: post<string, { path: string, shopId?: number }>('customer/weixin/getMallShareQRCode', { custom: { noShowErrorToast: true } }),
  // The caller supplies only the code; the app id is read from envConfig on each call. GetOpenid
  // in login.ts reaches the same back-end route with both values chosen by the caller, so use that
  // one when the app id is not the configured one. The code has to belong to the app id it is sent
  // with, since WeChat issues a login code for one particular app.
  getUserOpenId: (code: string) => client.get('customer/weixin/getOpenId', { params: { appId: envConfig.wxAppId, code } }),
  // Takes no arguments, because getShareCode works out the whole query. Callers must be ready for
  // a rejection when no user is stored, which happens before anything is sent, as well as for a
  // failed request.
  getxcxSharQrcode: () => getShareCode('customer/weixin/getQRCode'),
  getShareQrCode: get('customer/weixin/getShareQRCode', { custom: { noShowErrorToast: true } }),
  getWxShareQRCode: get<string, { path: string }>('customer/weixin/getShareQRCode', { custom: { noShowErrorToast: true } }),
  // Same query and same rejection without a stored user as getxcxSharQrcode, but another path. An
  // edit to the query in getShareCode changes both requests, so check both answers after one.
  getgetWxQRCodeData: () => getShareCode('customer/weixin/getWxQRCode'),
  getInfoForWxCode: post('customer/wxQuickLogin'),

  // Measurements, calibration, reports, health records and devices
  submitBloodFatAdjustRecord: post('customer/bloodfat/addCalibrationData'),
  getBloodFatAdjustRecord: post<Paged<CalibrationRecord>, CalibrationQuery>('customer/bloodfat/calibrationList'),
  deleteBloodFatAdjustRecrod: get<unknown, { ids: string }>('customer/bloodfat/delete'),
  getBloodFatComperaData: post<BloodFatCompareAnswer | null, CompareQuery>('customer/bloodfat/findComparData'),
  getBloodFatReport: post('customer/bloodfat/findNow'),
  getBloodFatMearsurementRecord: post('customer/bloodfat/lastCalibrationList'),
  getBloodFatLastInfo: post('customer/bloodfat/selectNow'),
  deleteBloodSugarAdjustRecord: postForm<unknown, { ids: string }>('customer/bloodsugar/deleteBloodCalibration'),
  getBloodSugarComperaData: post<CompareAnswer | null, CompareQuery>('customer/bloodsugar/findComparData'),
  getXTReportData: post('customer/bloodsugar/findNowNew'),
  getBloodSugarAdjustHistory: post<Paged<CalibrationRecord>, CalibrationQuery>('customer/bloodsugar/getBloodCalibrationRecord'),
  getOrganizaBloodSugar: get('customer/bloodsugar/getBloodSugarStandardValue'),
  getBloodSugarInfo: get('customer/bloodsugar/hemoglobin'),
  getBloodSugarMearsurementRecord: post('customer/bloodsugar/lastCalibrationList'),
  submitBloodSugarRecord: post('customer/bloodsugar/save'),
  getXTInfo: post('customer/bloodsugar/selectNow'),
  bindDevSN: post<void, { sn: string, deviceType: MeterKind }>('customer/device/bind'),
  getBindDeviceList: post<BoundMeter[] | null, { deviceType: MeterKind, userId?: number | string }>('customer/device/bindList'),
  deleteDeviceData: get<unknown, { ids: string }>('customer/device/delete'),
  deletePbf: get<unknown, { ids: string }>('customer/device/deletePbf'),
  findDeviceBySn: post<SnDeviceInfo | null, { sn: string }>('customer/device/findDeviceBySn'),
  getMeasureDataChart: post<MeasureTrend | null, { userId?: number, deviceType: MeterKind }>('customer/device/findNewList'),
  findUserBaseInfo: get<{ height?: number | string | null } | null, { userId?: number }>('customer/device/findUserBaseInfo'),
  getDeviceMeasureData: post<Paged<DeviceMeasureRecord> | null, MeasureQuery & { deviceType: MeterKind | string }>('customer/device/recordList'),
  getPbfRecordList: post<Paged<BodyFatRecord> | null, MeasureQuery>('customer/device/pbfRecordList'),
  saveUserBaseInfo: post('customer/device/saveUserBaseInfo'),
  unBindDevSN: post('customer/device/unBind'),
  getDeviceBodyData: get<ElderlyBodyData | null, { deviceId: string }>('customer/elderlyBody/getDeviceBodyData'),
  getDeviceList: post<ElderlyCareDevice[] | null, { placeId: ElderlyCarePlace['id'] }>('customer/elderlyDevice/getDeviceList'),
  getOneDeviceInfo: get<ElderlyCareDevice | null, { id: string }>('customer/elderlyDevice/getOneDeviceInfo'),
  getPlaceList: post<ElderlyCarePlace[] | null>('customer/elderlyDevice/getPlaceList'),
  getSleepReport: post<ElderlySleepReport | null, SleepReportQuery>('customer/elderlyDevice/getSleepReport'),
  sosParamSetting: post<unknown, ElderlySosParams & { id: string }>('customer/elderlyDevice/sosParamSetting'),
  warningSetting: post<unknown, { id: string, warningSetting: string }>('customer/elderlyDevice/warningSetting'),
  findDevicePushLogPage: post<Paged<ElderlyPushLog>, { deviceId: string, pageNum: number, pageSize: number }>('customer/elderlyPushlog/findDevicePushLogPage'),
  findClockInList: post<DefecateClockEntry[] | null, { type: number, date: string, id: number }>('customer/healthClockIn/findClockInList'),
  saveClockIn: post<unknown, { type: number, clockInfo: DefecateClockInfo, clockDate: string }>('customer/healthClockIn/saveClockIn'),
  findHealthDataDate: post<HealthDataPeriod | null, TrendQuery>('customer/healthData/findDate'),
  findHealthDataDateV2: post<HealthDataPeriod | null, TrendQuery>('customer/healthData/findDateV2'),
  getBpMeasuringPlan: get<BpMeasuringPlan | null>('customer/healthData/getUserHealhDbpPlan'),
  saveBpMeasuringPlan: post<unknown, BpPlanSettings>('customer/healthData/saveUserHealthDbpPlan'),
  getHealthDataReport: post<HealthDataReport | null, TrendPeriod & { id: number }>('customer/healthData/report'),
  getUserHealthCardByParam: get<HealthManageCards | null>('customer/healthData/getUserHealthCardByParam'),
  saveUserHealthCard: post<unknown, HealthManageCard[]>('customer/healthData/saveUserHealthCard'),
  addHealthData: post<string | null, Partial<HealthDataEntry>>('customer/healthData/add'),
  addClockInFile: post<unknown, BodyPhotoUpload>('customer/healthData/addHealthFile'),
  findHealthFileList: post<BodyShapePhoto[] | null, { fileType: BodyPhotoType, userId: number, dates: string }>('customer/healthData/findHealthFileList'),
  deleteHealthData: get<unknown, { ids: string }>('customer/healthData/delete'),
  deleteHealthCheckFiles: get<unknown, { ids: number | string }>('customer/healthData/deleteFiles'),
  modifyHealthData: post<unknown, Partial<HealthDataEntry> & { id: number }>('customer/healthData/edit'),
  getTendencyData: post<RecordComparison | null, CompareQuery & { dataType: RecordKind }>('customer/healthData/findComparData'),
  getFindLatestWeightDetail: get<LatestWeightDetail | null, { userId: number }>('customer/healthData/findLatestWeightDetail'),
  getRecentlyHealth: post<RecentRecords | null, { userId: number, dataType: RecordKind }>('customer/healthData/findNewList'),
  findWeightDate: post<WeightTrendAnswer | null, WeightTrendQuery>('customer/healthData/findWeightDate'),
  getStaticDataException: post<AbnormalAnswer | null, AbnormalQuery & { dataType?: RecordType | string }>('customer/healthData/getAbnormalData'),
  getClockTotal: post<string[] | null, { dataType: number, month: string, userId: number }>('customer/healthData/getClockTotal'),
  getClockInTotal: post<string[] | null, { type: number, date: string, id: number }>('customer/healthClockIn/getClockTotal'),
  getHealthDataList: postWithOptions<Paged<HealthDataRecord>, HealthDataQuery>('customer/healthData/list'),
  addHealthSports: post<unknown, SportClockIn>('customer/healthSports/addHealthSports'),
  findHealthSportsList: post<Paged<SportClockInRecord> | null, { userId: number, dates: string, pageNum: number, pageSize: number }>('customer/healthSports/findHealthSportsList'),
  findSportsList: post<Paged<SportItem> | null, object>('customer/healthSports/findSportsList'),
  getUserInfraredRecordPage: post<Paged<InfraredRecord> | null, { userId?: number, pageNum: number, pageSize: number }>('customer/infraredDeviceRecord/findUserInfraredDeviceRecordPage'),
  getUserInfraredRecordCount: get('customer/infraredDeviceRecord/findUserRecordCount'),
  getReportInfo: post<HealthReportInfo | null, OlderReportQuery>('customer/report/getInfo'),
  getWatchAbnormalData: post<AbnormalAnswer | null, AbnormalQuery & { signType?: WatchSignType | string }>('customer/report/getWatchAbnormalData'),
  getReportAvg: post<ReportCategoryCounts | null, OlderReportQuery>('customer/report/percentageNew'),
  get24HourHealhtData: postWithOptions<HealthReportInfo | null, { id: number }>('customer/report/twentyFourHoursReport'),
  getSleepComperaData: post<SleepCompareAnswer | null, CompareQuery>('customer/sleep/findComparData'),
  getSleepData: post<SleepNowAnswer | null, { id: number, date: string }>('customer/sleep/findNow'),
  getSleepWeekData: post('customer/sleep/findSleepTotal'),
  addHealthSleep: post<unknown, ManualSleepEntry>('customer/healthData/addHealthSleep'),
  saveSleep: post('customer/sleep/saveSleep'),
  getSportsRanking: post('customer/step/findDateNew'),
  getStepRank: get('customer/step/rankNew'),
  saveStep: post('customer/step/save'),
  submitUricAcidCalibration: post('customer/uricAcid/addCalibrationData'),
  getUricAcidAdjustHistory: post<Paged<CalibrationRecord>, CalibrationQuery>('customer/uricAcid/calibrationList'),
  deleteUricAcidCalibration: get<unknown, { ids: string }>('customer/uricAcid/delete'),
  getUricAcidComperaData: post<CompareAnswer | null, CompareQuery>('customer/uricAcid/findComparData'),
  getUricAcidReportData: post('customer/uricAcid/findNow'),
  getUricAcidInfo: post<UricAcidProfile | null, { id: number }>('customer/uricAcid/getUserOtherInfo'),
  getUricAcidLastData: post('customer/uricAcid/selectNow'),
  prefectUricAcid: post<unknown, UricAcidProfile & { id: number }>('customer/uricAcid/updateOtherInfo'),
  getTipsData: post('customer/warmTip/list'),
  getWarniingMsgData: post('customer/warningMessage'),
  getWatchSetting: get('customer/watch/list'),
  calibration: post('customer/watchDbp/calibration'),
  deleteDbpCalibration: postForm<unknown, { ids: string }>('customer/watchDbp/deleteDbpCalibration'),
  getDbpCompearData: post<CompareAnswer | null, CompareQuery>('customer/watchDbp/findComparData'),
  getDbpReportData: post('customer/watchDbp/findNowNew'),
  calibrationDbpHisto: post<Paged<CalibrationRecord>, CalibrationQuery>('customer/watchDbp/getDbpCalibrationRecord'),
  getDbpLastData: post('customer/watchDbp/getNewEst'),
  getBloodMeasureRecord: post('customer/watchDbp/lastCalibrationList'),
  // The arguments run form data, file path, field name, so the path is second here, while
  // aiChatUploadImage takes it first. The defaults fill in only for undefined: passing undefined
  // as the first argument sends an empty form, but null is handed on as null. Without a third
  // argument the file goes under the field name files. For example, a call with { id: 5 } and
  // 'a.png' uploads a.png as files with formData { id: 5 }. The upload goes to
  // customer/watchEcg/save, so look there for what the answer holds.
  uploadUserAvatar: (formData: object = {}, filePath = '', name = 'files') => client.upload('customer/watchEcg/save', { filePath, name, formData }),
  handlerReport: post('customer/watchHistory/handlerReport'),
  receiveWatchData: post('customer/watchHistory/receiveWatchData'),
  getHrComperaDate: post<CompareAnswer | null, CompareQuery>('customer/watchHr/findComparData'),
  getHrReportData: post('customer/watchHr/findNowNew'),
  getXlMonitorData: post('customer/watchHr/findNowNew'),
  getHrLastData: post('customer/watchHr/getNewEst'),
  getRespComperaData: post<CompareAnswer | null, CompareQuery>('customer/watchResp/findComparData'),
  getRespReportData: post('customer/watchResp/findNowNew'),
  getRespLastData: post('customer/watchResp/getNewEst'),
  getSoComperaData: post<CompareAnswer | null, CompareQuery>('customer/watchSo/findComparData'),
  getSoReportData: post('customer/watchSo/findNowNew'),
  getSoLastData: post('customer/watchSo/getNewEst'),
  getTempComperaData: post<CompareAnswer | null, CompareQuery>('customer/watchTemp/findComparData'),
  getTempReportData: post('customer/watchTemp/findNowNew'),
  getTempLastData: post('customer/watchTemp/getNewEst'),
  getWeather: get('customer/weather/get'),

  // AI butler, articles, programmes, points, messages, services and orders
  createAIConversation: get('customer/ai/createConversation'),
  searchChatNum: get('customer/ai/getFreeCount'),
  getAIQuickQuestion: get<string[] | null>('customer/ai/getQuickQuestion'),
  getQuickQuestion: get('customer/ai/getQuickQuestion'),
  // Goes through client.request because it needs its own header and platform options. The Accept
  // header asks for an event stream, an answer that arrives as a series of small messages instead
  // of one JSON body. The platform options switch on chunked delivery; in a WeChat mini program,
  // enableChunked is what makes the body available piece by piece while it is still arriving.
  // Dropping either part risks losing the gradual reply. This entry does not join or parse the
  // pieces, so that work falls to whoever uses the returned request.
  sendAiChat: (data: object) => client.request({
    method: 'POST',
    url: 'customer/ai/stream',
    data,
    header: { Accept: 'text/event-stream' },
    platformOptions: { enableChunked: true, enableChunkedCallback: true },
  }),
  // Sends the file alone, with no conversation id or other form fields. It is a separate request
  // from sendAiChat and hands nothing over to it: the caller has to wait for this answer and put
  // whatever the chat needs from it into the data of the next message. The answer has no type
  // here, so check its shape before relying on a field.
  aiChatUploadImage: (filePath: string) => client.upload('customer/ai/uploadFile', { filePath }),
  coupeDetail: get<ScienceArticle | null, { id?: number | string }>('customer/analyse/coupeDetail'),
  getScienceList: post<Paged<ScienceArticle>, { pageNum: number, pageSize: number, appId?: string, classifyId?: number | '', name?: string }>('customer/analyse/coupeList'),
  // The value becomes the last segment of the path, not a query parameter: 3 asks for
  // customer/analyse/rank/3. Keep the encoded tag when editing the path, as the other entries with
  // a value in their path do, instead of joining strings by hand. The caller passes the value
  // itself, not an object as for getStewardInfoList, and has to cope with a null board.
  getAnalyseRank: (value: string | number) => client.get<HealthRankBoard | null>(encoded`customer/analyse/rank/${value}`),
  checkBannerJump: post<boolean, { id: number }>('customer/bannerImg/checkBannerJump'),
  findSecondaryPageDetail: get<LandingPage, { pageId?: string }>('customer/bannerImg/findSecondaryPageDetail'),
  getBannerList: get<HomeBanner[] | null, { userId: number | '', appId: string }>('customer/bannerImg/listNew'),
  getfindPageList: post('customer/dietSleep/findPage'),
  allPlanTotal: get('customer/dietSleep/getAllPlanTotal'),
  // The id and the query travel separately: getDetailById(7, { a: 1 }) puts 7 into the path and
  // a=1 into the query. Leave out the second argument when there is nothing to add; params is then
  // undefined. The id is typed as a number, so one taken from a page's address, which arrives as a
  // string, needs converting first. An id placed inside params would not reach the path.
  getDetailById: (id: number, params?: object) => client.get(encoded`customer/dietSleep/getDetailById/${id}`, { params }),
  udpateTimeByStatus: post('customer/dietSleep/udpateTimeByStatus'),
  addHealthFood: post<unknown, MealEntry>('customer/healthFood/addHealthFood'),
  deleteHealthFood: post<unknown, { id: number }>('customer/healthFood/deleteFood'),
  getDietStatus: post<DietStatus | null, { userId: number, checkDate: string }>('customer/healthFood/diet/status'),
  findFoodList: post<Paged<FoodItem>, { pageNum: number, pageSize: number, foodName: string, typeId: number }>('customer/healthFood/findFoodList'),
  findFoodTypeList: post<Paged<FoodCategory>, { pageNum: number, pageSize: number }>('customer/healthFood/findfoodTypeList'),
  findHealthFoodList: post<Paged<MealRecord>, { userId: number, dates: string, pageNum: number, pageSize: number }>('customer/healthFood/findHealthFoodList'),
  updateFoodTakePhoto: post<unknown, MealEntry & { id: number }>('customer/healthFood/updateFoodTakePhoto'),
  getHealthEquityList: post<Paged<HealthEquity>, { status?: string, pageNum: number, pageSize: number }>('customer/equity/getHealthEquityList'),
  getVideoDoctorToken: post<{ token: string } | null, { selfLogin: 0, thirdUserId: string }>('customer/equity/getToken'),
  getVolunteerApplyList: post<VolunteerApplication[] | null, { pageNum: number, pageSize: number }>('customer/equity/volunteer/findApplyList'),
  execRecordfindPage: post('customer/execRecord/findPage'),
  getChiefExperfList: post<Paged<ChiefExpert>, { pageNum: number, pageSize: number }>('customer/expert/expertInfoList'),
  shareRecord: get('customer/integral/addShareJf'),
  userAddIntegral: post<number | null, { type: number }>('customer/integral/addUserJf'),
  getLastIntegral: get<LastIntegral | null>('customer/integral/findLastIntegralTrans'),
  getUserIntegralInfo: get<UserIntegralInfo>('customer/integral/getUserIntegral'),
  getScore: post('customer/integral/pageList'),
  getMineMsgList: post<{ systemMessage?: SystemMessage[] | null } | null, SystemMessageQuery>('customer/message'),
  getCustomMsg: get('customer/message/unReadCount'),
  // The query is part of the path string, so this entry asks for one fixed type and ignores any
  // argument. To fetch another type, add an entry or turn the number into a parameter; passing
  // params from a page has no effect.
  getFuWuxieyi: () => client.get('customer/operation/agreement?type=16'),
  getDetailForOrderNo: post<{ exchangeCode?: string | null } | null, { orderNo: string }>('customer/order/orderItem'),
  getServiceOrderList: post<Paged<ServiceOrder>, { userId?: number, pageNum: number, pageSize: number }>('customer/order/orderPageList'),
  getprofessionalList: post('customer/programme/list'),
  getexecuteDataTrendList: post<ServicePlanTrend | null, ServicePlanTrendQuery>('customer/programme/professional/executeDataTrend'),
  getprofessionalDetail: get<ServicePlan | null, { id: number | string }>('customer/programme/professional/professionalDetail'),
  getProfessionalList: post<Paged<ServicePlan>, ServicePlanQuery>('customer/programme/professional/professionalList'),
  getDiseaseWarningData: post<DiseaseWarningData | null, { id: number }>('customer/question/diseaseTwo'),
  getQuestionAnswerDetail: get<StoredAnswers | null, { answerId: number | string }>('customer/questionnaire/answerDetail'),
  getAnswerDetail: get<CancerQuestionnaire[] | null, { sex: number }>('customer/questionnaire/list'),
  saveAnswerResult: post<unknown, QuestionnaireAnswers>('customer/questionnaire/saveAnswerResult'),
  deleteMsg: get<unknown, { id: number }>('customer/remove'),
  addSignShareCount: get('customer/sign/service/getSignShareCount'),
  getSignServiceList: post<SignService[] | null, SignServiceQuery>('customer/sign/service/list'),
  getMineRights: get<RightsSummary>('customer/sign/service/userServiceCode'),
  getSignServiceRecommendList: post<SignServiceOffer[] | null, { userId?: number }>('customer/sign/service/pushList'),
  getMineRightsRecords: post<Paged<ServiceCode>, { codeType: number, pageNum: number, pageSize: number }>('customer/sign/service/userServiceCodeList'),
  signInSave: get('customer/signIn/save'),
  smsSettingList: get('customer/smsInform/list'),
  smsSetting: postForm('customer/smsInform/setting'),
  // Posts to the same path as smsSetting, but as an upload with one file. Use smsSetting when
  // there is no picture, since filePath is required here and has no default. The two entries are
  // separate, so a change of path has to be made in both. The form data comes first and the file
  // path second, the same order as in uploadUserAvatar, but no field name can be chosen.
  smsSettingWithImg: (formData: object, filePath: string) => client.upload('customer/smsInform/setting', { filePath, formData }),
  getSurveysDetail: get<SurveyDetail | null, { userId?: number, surveyId: number }>('customer/surveys/detail'),
  getHomeCountReport: get('customer/testRecords/countReport'),
  // Although this is a GET, its path asks for an order to be created. Don't treat it like an
  // ordinary read: calling it to preload a page, or repeating it after a timeout, may not be
  // harmless. The answer carries the orderNo, which is the value getTongueOrderInfo takes to load
  // an order. The wrapper accepts no arguments, so an event object from a button does not leak
  // into the request.
  createTongueFreeOrder: () => client.get<{ orderNo: string }>('customer/tongue/order/createFreeOrder'),
  getTongueOrderInfo: postWithOptions<TongueOrder | null, { orderNo: string }>('customer/tongue/order/findOrderInfo'),
  // The count may be null, which is not the same as zero, and comparisons treat it unevenly: in
  // JavaScript null > 0 is false, but null >= 0 is true. Turn null into a number, or test for it,
  // before deciding anything from the count. Like createTongueFreeOrder it takes no arguments, so
  // there is no way to ask for another user's count through it.
  getUserTongueExpCount: () => client.get<number | null>('customer/tongue/order/getTongueExpCount'),
  getTongueGoodsInfo: post<TongueGoods | null, { appId: string }>('customer/tongue/order/getTongueGoods'),
  getTongueHasNoFinishOrder: post<boolean, object | undefined>('customer/tongue/order/hasNoFinishOrder'),
  getTongueOrderList: post<TongueOrder[] | null, { pageNum: number, pageSize: number, status?: number }>('customer/tongue/order/orderList'),
  submitTongueInquiry: post<unknown, { outId: string, inquiryAnswers: TongueInquiryAnswer[] }>('customer/tongue/order/tongueInquiry'),
  updateTongueInfo: post<unknown, TonguePhotos>('customer/tongue/order/updateOrder'),
  deleteAiCancerImg: get<unknown, { orderNo: string }>('customer/tumor/order/deleteAllImages'),
  deleteCancerQuestionAnswer: get<unknown, { orderNo: string }>('customer/tumor/order/deleteAnswer'),
  deleteAiImgIds: get<unknown, { imageId: number }>('customer/tumor/order/deleteImage'),
  getTrimethylateGoodsOne: post<ConsultationCardGoods | null, object>('customer/tumor/order/getOneCardSolutionGoodsOne'),
  getPayGoods: post<TumorGoods | null, undefined>('customer/tumor/order/getTumorGoods'),
  isCanReservation: get<number | null, undefined>('customer/tumor/order/isCanReservation'),
  getEstimateRecord: post<TumorOrder[] | null, object>('customer/tumor/order/orderList'),
  bloodCollectionList: post<Paged<BloodCollectionBooking>, { pageNum: number, pageSize: number }>('customer/tumor/order/reservationList'),
  saveBloodCollection: post<unknown, Pick<BloodCollectionBooking, 'realName' | 'phone' | 'sex'>>('customer/tumor/order/saveReservationInfo'),
  uploadChecked: post<unknown, LabSheetUpload>('customer/tumor/order/uploadImages'),
  uploadSign: post<unknown, { orderNo: string, signatureUrl: string }>('customer/tumor/order/uploadSignature'),
  readMsg: post<unknown, ReadMark>('customer/updateStatus'),
  getWeightPlanIndex: post('customer/weight/index'),

  // Other path families
  getHomeMenu: post<AppMenuGroup[] | null, { userId: number | '', appId: string, isApp: boolean }>('appMenu/getAppMenuListV2'),
  getAreaCode: get<AreaNode[]>('area/list'),
  getAreaCodeLevel: get<AreaNode[], { pid: number }>('area/listByPid'),
  getbutlerfindPageList: post('butler/dietSleep/findPage'),
  // The caller's params are copied into a new object and version is added last, so the fixed 1
  // wins even if the object passed in happens to carry a version of its own. For example, { type:
  // 2, userId: 8 } is sent as { type: 2, userId: 8, version: 1 }, and the caller's object stays
  // unchanged. Putting the spread after version would let a stray value replace it. The answer is
  // typed as user configuration and limits, so don't expect a plain version number despite the
  // path.
  getVersionOrLimits: (params: { type: number, userId?: number, butlerId?: number }) => client.get<UserConfigAndLimit>('butler/getVersion', { params: { ...params, version: 1 } }),
  deleteMsgs: post<unknown, { id: string }>('butler/message/deleteMsg'),
  getsportsList: post<ExercisePlanItem[] | null, { userId: number | string, userType: 1, pageNum: number, pageSize: number }>('butler/sports/list'),
  getGoodsCategory: post<GoodsCategory[], { appId?: string, assortId: number }>('classify/list'),
  rankingRemind: post('clockrankrule/incentiveRemind'),
  findRankSetting: post<RankSetting | null>('clockranksetting/findRankSetting'),
  getRankingList: post<RankingAnswer | null, { type: RankType }>('clockranscore/ranking'),
  getDynamicGlucomeReport: get<DynamicGlucoseReport[] | null, { id: number }>(({ id }) => encoded`cmg/getReprt/${id}`),
  getDynamicGlucomeAuthorStatu: get<{ status: number, uniqueId?: string } | null, { id: number }>(({ id }) => encoded`cmg/getStatus/${id}`),
  getScienceClassify: post<ScienceClassify[], { appId: string }>('coupe/classify/coupeClassifyList'),
  checkTrimethylateService: post('dhh/checkService'),
  getTrimethylateRecords: post<Paged<ServiceOrder>, { userId?: number, pageNum: number, pageSize: number }>('dhh/findOneCardSolutionOrderPage'),
  getNoUseTrimethylateCode: post<unknown, { userId: number }>('dhh/getNotUseCode'),
  checkTrimethylateGoodsStock: post<number | null, object>('dhh/getOneCardSolutionCode'),
  getTrimethylateService: post<{ url: string } | null>('dhh/getService'),
  activeTrimethylateGoods: post<boolean | null, CardActivation>('dhh/memberActivation'),
  watchSleepData: post('internaltest/watchSleepData'),
  screen4GLightSetting: get('lite/lite4G/lightSetting'),
  wearManagerList: get('lite/lite4G/list'),
  lite4GSetting: get('lite/lite4G/lite4GSetting'),
  screen4GSetting: get('lite/lite4G/screenSetting'),
  getButlerCardDetail: post<ButlerCard | null, { id: string }>('marketing/mobile/user/card/findButlerCardDetail', { baseURL: marketingHost }),
  eventTackSingle: post<void, TrackEvent>('marketing/track/event/report', { baseURL: marketingHost, custom: { noShowErrorToast: true, skipAuthRedirect: true } }),
  getActivityDetail: post<StoreActivityDetail | null, { id: string, userId: number | '' }>('marketing/user/checkin/activity/getActivityDetail', { baseURL: marketingHost }),
  getActivityList: post<Paged<ActivityRegistration>, { pageNum: number, pageSize: number, status?: number }>('marketing/user/checkin/activity/page', { baseURL: marketingHost }),
  activitySignUp: post<SignUpResult, { activityId: string, userId: number | '', inviterId: string, inviterType: string }>('marketing/user/checkin/activity/signUpActivity', { baseURL: marketingHost }),
  getActivityRecordDetail: post<RegistrationDetail | null, { id: string }>('marketing/user/checkin/activity/verification/detail', { baseURL: marketingHost, custom: { loading: false, silent: true } }),
  subscribeActivityNotice: post('marketing/user/checkin/subscribe/notify', { baseURL: marketingHost }),
  msgAutoSend: post<unknown, OpeningMessage>('msg/send'),
  getServiceGoodsPayType: get<PayTypeItem[] | null, { type: number }>('pay/getServiceGoodsPayWayList'),
  payForAiCancer: post<PayOrderResult, ChosenChannel & { goodsId: number, exchangeCode?: string }>('pay/payAiTumorOrder'),
  payFunctionOrder: post<PayOrderResult, ChosenChannel & { goodsId: number, subject: number | string }>('pay/payFunctionOrder'),
  payTongueOrder: post<PayOrderResult, ChosenChannel & { goodsId: number, exchangeCode?: string }>('pay/payTongueOrder'),
  getShopGoodsList: post<Paged<GoodsListItem>, GoodsQuery>('prod/page'),
  getMajordomQiweiKefuUrl: get<string | { type?: string, cropId?: string | null } | null, { userId: number | string }>('qywx/application/getWeixinUrl'),
  getVideoDoctorProtocol: post<ServiceProtocolItem[] | null, { pid: number }>('reportpreset/getReportPreset'),
  getShopChat: post<ShopService | null>('shop/list'),
  getShopCartNum: get<number>('shopCart/prodCount'),
  // Uses the helper for a single file, yet its answer is typed as a list of strings, so a caller
  // that wants one picture still has to take an element and allow for an empty list. The data
  // object comes first and the picture second. The request goes through the uploads module and not
  // through client.upload, so changes to the client's upload call don't necessarily reach it.
  uploadEcgImg: (data: object, uploadImg: string) => uploadImageFile<string[]>({ url: 'upload/UploadFileMultiple', data, uploadImg }),
  uploadMultipleImagesFile: uploadApi.uploadMultipleImagesFile,
  // The reverse of uploadEcgImg: the helper has a plural name, but one path string is passed and
  // the answer is typed as one object with a url. The two entries therefore can't be swapped
  // without changing how the result is read: a list of strings there, a url field here. They also
  // post to different paths, upload/UploadFileMultiple and upload/uploadFileNew, so keep helper,
  // path and answer type together when editing either.
  uploadImage: (data: object, uploadImg: string) => uploadImageFiles<{ url: string }>({ url: 'upload/uploadFileNew', data, uploadImg }),
  getWatchLocation: post<WatchLastLocation | null, { userId?: number }>('user/location/getUserLocation'),
  getMotionTrailRecord: post('user/motion/getUserTrajectoryRecode'),
  orderHealthServiceCard: post<PayOrderResult | null, HealthCardOrder & ChosenChannel>('user/universalservicecard/createOrder'),
  getUserHealthCard: post<UserHealthCard | null, object>('user/universalservicecard/getServiceCard'),
  getHealthServiceCardInfo: post<HealthServiceCard | null, object>('user/universalservicecard/getServiceCardGoods'),
  getHealthManagerList: post<HealthManageItem[], { id?: number | string }>('v2/user/healthdata/healthdatamanage/getUserDateToday'),
  getTcmDetail: post<AcupointDetail | null, { id: string }>('v2/user/healthmanage/report/acupointDetail'),
  getFoodDetail: post<FoodDetail | null, { id?: string }>('v2/user/healthmanage/report/foodDetail'),
  getHealthAssessment: post<HealthAssessmentReport | null, Omit<ReportQuery, 'userId'> & { userId: number | '', hasClient?: 1 }>('v2/user/healthmanage/report/healthAssessment'),
  getReportSportAnalysis: post<MotionAnalysis | null, ReportQuery>('v2/user/healthmanage/report/motionAnalysis'),
  getReportIndicatorData: post<PhysiologicalMetricsReport | null, ReportQuery>('v2/user/healthmanage/report/physiologicalMetrics'),
  getSleepByCycle: post<SleepPeriodSummary | null, ReportQuery>('v2/user/healthmanage/report/rangSummary'),
  setExclusiveButler: post<void, { butlerId: string }>('v2/user/marketing/userbutler/add', { custom: { noShowErrorToast: true } }),
  createAreaConfig: post<void, AreaConfig>('v2/user/my/wearingmanagement/geofence/add'),
  getWarningRecords: post<Partial<Paged<WarningRecord>> | null, AlarmQuery>('v2/user/my/wearingmanagement/geofence/alarm/list'),
  deleteAreaConfig: post('v2/user/my/wearingmanagement/geofence/delete'),
  getUserZe12: post<GuardedMember[] | null>('v2/user/my/wearingmanagement/geofence/family/list'),
  getAreaSettingList: post<AreaConfig[] | null, { targetUserId: number }>('v2/user/my/wearingmanagement/geofence/list'),
  modifyAreaStatus: post<void, { id?: number, exitNotify: number }>('v2/user/my/wearingmanagement/geofence/toggleStatus'),
  modifyAreaConfig: post<void, AreaConfig>('v2/user/my/wearingmanagement/geofence/update'),
  getUserConfig: post<GuardActivationInfo | null, { targetUserId: number }>('v2/user/my/wearingmanagement/geofence/user/info'),
  getVisToken: get<string>('vis/getVisToken'),
  getBaseInfo: post('weixin/basicinfo/getWeixinAccountBasicinfo'),
}
