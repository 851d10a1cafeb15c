/*
 * Gives the pages typed functions for health readings, reports, calibration, check-ins, the AI
 * chat and the home menu. Nearly all come from the `get` and `post` makers: a call passes its
 * parameters through the module's one client and resolves to the response envelope, with the typed
 * data inside. The domain imports are types only, so they are erased from the build and this layer
 * doesn't depend on domain code at run time. Nothing is cached here, and no call relies on an
 * earlier one.
 */
import type { RankScope, StepPeriod, StepRankBoard, StepStats } from '@/domain/activities/ranks'
import type { AiConversationPage, AiStoredMessage } from '@/domain/aiButler/conversations'
import type { CustomCheckinBody, CustomCheckinInfo } from '@/domain/clockIn/customFields'
import type { CustomCheckinList } from '@/domain/clockIn/customRecords'
import type { FamilyMember } from '@/domain/family/family'
import type { AppMenuSetting } from '@/domain/home/home'
import type { CalibrationSubmission, WatchEstimate, WatchReadingQuery } from '@/domain/vitals/calibration'
import type { GlucoseStandard, HealthFunctionList, HealthMainInfo } from '@/domain/vitals/healthIndex'
import type { HrvDailyData } from '@/domain/vitals/hrv'
import type { BloodFatTrend, Hemoglobin, LatestEstimate, LatestGlucose, LatestReading, PeriodReport, PeriodReportParams } from '@/domain/vitals/monitorReports'
import type { PressureQuery, PressureQueryData } from '@/domain/vitals/pressure'
import type { BloodFatKey, BloodFatStandard } from '@/domain/vitals/vitalSigns'
import type { WeatherInfo } from '@/domain/watch/weather'
import { createEndpoints } from '../endpoints'
import { parseUploadResponseFileUrl, uploadFormFiles } from '../uploads'

/**
 * For endpoints that name the person by `id`. Others, such as `GetSugarLastData` and
 * `GetHemoglobinData`, want `userId` instead, so the two can't be swapped: an object literal with
 * the wrong key fails the type check. `GetStepRankStat` joins this with its period, and so needs
 * both.
 */
interface OfPerson { id: number | string }

/**
 * Called without parameters, an endpoint sends `{}`, for GET and POST alike: `GetFamilyList()`
 * posts an empty record. The types allow that only where the parameters admit `undefined`, as they
 * do when none are declared; `GetHrLastData()` doesn't compile, because its `id` is required. The
 * default steps in for `undefined` alone, so a `null` that gets past the types is handed to the
 * client as it is.
 */
const { get, post } = createEndpoints({ missingParams: {} })

/** Most views don't grade by these bounds, so no indicator lies over them meanwhile. */
const unseen = { custom: { loading: false } }

/**
 * Names and paths are independent: renaming a member changes nothing that is sent, and
 * `GetDbpLastData` and `GetUricLastData` end in different path names although their own names
 * match. `GetFamilyList` and `GetFamilyListQuietly` share one path and differ only in options, so
 * a new path must go into both. Where the data type includes `null`, the caller has to handle an
 * empty answer; where no type is given, the data is `unknown` and must be narrowed before use.
 * `updateCustomerCheckin` takes the body of `addCustomerCheckin` plus an `id`, so a field made
 * mandatory in `CustomCheckinBody` becomes mandatory for both.
 */
export const health = {
  BloodFatCalibration: post<unknown, CalibrationSubmission<'list', BloodFatKey | 'bpTime'>>('/v2/user/calibration/bloodFatCalibration'),
  CreateAISession: get<string | null, { fileUrl?: string }>('/customer/ai/createConversation'),
  DbpCalibration: post<unknown, CalibrationSubmission<'calibrations', 'hsbp' | 'hdbp' | 'bpTime'>>('/v2/user/calibration/dbpCalibration'),
  GetAIChatConversations: post<AiConversationPage | null, { limit: number, lastId?: string }>('/ai/chat/conversations'),
  GetAIChatMessages: post<{ data?: AiStoredMessage[] | null } | null, { conversationId: string, limit: number }>('/ai/chat/messages'),
  GetAIFreeCount: get<number | string | null, { userId?: number | string }>('/customer/ai/getFreeCount'),
  GetAISearchSuggest: get<string[] | null>('/customer/ai/getQuickQuestion'),
  GetBloodFatLastData: post<LatestEstimate<BloodFatKey>, OfPerson>('/customer/bloodfat/selectNow'),
  GetBloodFatMeasureRecord: post<WatchEstimate | null, WatchReadingQuery>('/customer/bloodfat/lastCalibrationList'),
  GetBloodFatReportData: post('/customer/bloodfat/findNow'),
  GetBloodMeasureRecord: post<WatchEstimate | null, WatchReadingQuery>('/customer/watchDbp/lastCalibrationList'),
  GetBloodSugarStandardValue: get<GlucoseStandard | null, { id: number | '' }>('/customer/bloodsugar/getBloodSugarStandardValue', unseen),
  GetDbpLastData: post<LatestReading<'gdbp' | 'ddbp'>, OfPerson>('/customer/watchDbp/getNewEst'),
  GetDbpReportData: post<PeriodReport, PeriodReportParams>('/customer/watchDbp/findNowNew'),
  GetFamilyList: post<FamilyMember[]>('/customer/family/list'),
  GetFamilyListQuietly: post<FamilyMember[]>('/customer/family/list', { custom: { loading: false, silent: true } }),
  GetHealth24HReport: post('/customer/report/twentyFourHoursReport'),
  GetHealthFunctionList: post<HealthFunctionList | null, { id: number | '' }>('/customer/user/getDeviceFuncListMini'),
  GetHealthMainInfo: post<HealthMainInfo, { id: number | '' }>('/customer/index'),
  GetHealthTips: post<{ content?: string | null }[] | null>('/customer/warmTip/list'),
  GetHemoglobinData: get<Hemoglobin, { userId: number | string }>('/customer/bloodsugar/hemoglobin'),
  GetHrLastData: post<LatestReading<'hrData'>, OfPerson>('/customer/watchHr/getNewEst'),
  GetHrReportData: post<PeriodReport, PeriodReportParams>('/customer/watchHr/findNowNew'),
  GetHrvData: get<HrvDailyData, { date: string, familyUserId: number | string }>('v2/user/healthmanage/hrv/daily-data'),
  GetPayWayList: get('/pay/getServiceGoodsPayWayList'),
  GetPressureData: post<PressureQueryData, PressureQuery>('v2/user/healthmanage/pressure-met/query'),
  GetPressureLastData: post('/customer/watchPressure/getNewEst'),
  GetPressureReportData: post('/customer/watchPressure/findNowNew'),
  GetRespLastData: post<LatestReading<'respiratory'>, OfPerson>('/customer/watchResp/getNewEst'),
  GetRespReportData: post<PeriodReport, PeriodReportParams>('/customer/watchResp/findNowNew'),
  GetSleepReport: post('/customer/sleep/findNow'),
  GetSleepReportByDateType: post('/customer/sleep/findSleepTotal'),
  GetSoLastData: post<LatestReading<'soData'>, OfPerson>('/customer/watchSo/getNewEst'),
  GetSoReportData: post<PeriodReport, PeriodReportParams>('/customer/watchSo/findNowNew'),
  GetStepRank: get<StepRankBoard | null, { type: RankScope, userId: number }>('/customer/step/rankNew'),
  GetStepRankStat: post<StepStats | null, StepPeriod & OfPerson>('/customer/step/findDateNew'),
  GetSugarLastData: post<LatestGlucose, { userId: number | string }>('/customer/bloodsugar/selectNow'),
  GetSugarMeasureRecord: post<WatchEstimate | null, WatchReadingQuery>('/customer/bloodsugar/lastCalibrationList'),
  GetSugarReportData: post<PeriodReport, PeriodReportParams>('/customer/bloodsugar/findNowNew'),
  GetTempLastData: post<LatestReading<'esTemp'>, OfPerson>('/customer/watchTemp/getNewEst'),
  GetTempReportData: post<PeriodReport, PeriodReportParams>('/customer/watchTemp/findNowNew'),
  GetUricLastData: post<LatestEstimate<'uaValue'>, OfPerson>('/customer/uricAcid/selectNow'),
  GetUricMeasureRecord: post<WatchEstimate | null, WatchReadingQuery>('/customer/uricAcid/lastCalibrationList'),
  GetUricReportData: post<PeriodReport, PeriodReportParams>('/customer/uricAcid/findNow'),
  GetWeatherInfo: get<WeatherInfo | null, { lat: number, lng: number }>('/customer/weather/get', { custom: { loading: false, silent: true } }),
  SaveBluetoothHealthData: post('/customer/watchHistory/receiveWatchData'),
  SaveBluetoothSleepData: post('/customer/sleep/saveSleep'),
  SaveStepData: post('/customer/step/save'),
  SugarCalibration: post<unknown, CalibrationSubmission<'bloodsugarModels', 'tag' | 'bloodsugar' | 'hour'>>('/v2/user/calibration/bloodSugarCalibration'),
  // Not built by a maker, since it takes the path of a file instead of a record: it accepts
  // neither parameters nor `loading`, and its result is whatever `uploadFormFiles` returns. The
  // middle argument is left `undefined` because this upload has nothing to pass there.
  // `parseUploadResponseFileUrl` is handed on unchanged at the end of the object, so that callers
  // can reach both through `health`.
  UploadAIImage: (filePath = '') => uploadFormFiles('upload/UploadFileMultiple', undefined, filePath),
  UricCalibration: post<unknown, CalibrationSubmission<'list', 'uaValue' | 'bpTime'>>('/v2/user/calibration/uricAcidCalibration'),
  getBloodFatStandardValue: post<BloodFatStandard | null, { id: number }>('v2/user/healthmanage/bloodfat/getBloodFatStandar', unseen),
  getBloodFatTrend: post<BloodFatTrend, PeriodReportParams>('v2/user/healthmanage/bloodfat/trend'),
  getCheckinTypeInfo: post<CustomCheckinInfo | null, { dataType: number, userId?: number }>('v2/user/healthdata/customercheckin/getCheckinTypeInfo'),
  findCustomerCheckinInfo: post<CustomCheckinInfo | null, { id: number }>('v2/user/healthdata/customercheckin/findCustomerCheckinInfo'),
  findUserCustomerCheckinList: post<CustomCheckinList, { dataType: number, dates: string, userId: number }>('v2/user/healthdata/customercheckin/findUserCustomerCheckinList'),
  addCustomerCheckin: post<unknown, CustomCheckinBody>('v2/user/healthdata/customercheckin/add'),
  updateCustomerCheckin: post<unknown, CustomCheckinBody & { id: number }>('v2/user/healthdata/customercheckin/update'),
  findHealthDataTips: post<{ tipsText?: string | null } | null, { userId: number, tipsDate: string, dataType: number }>('customer/healthData/findHealthDataTips'),
  getUserAppMenuSetting: post<AppMenuSetting, { isApp: boolean }>('appMenu/getUserAppMenuSetting'),
  saveAppMenuSetting: post<unknown, { menuId: number }[]>('appMenu/saveAppMenuSetting'),
  parseUploadResponseFileUrl,
}
