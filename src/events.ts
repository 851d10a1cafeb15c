import type { MedicalHistory } from '@/domain/account/medicalHistory'
import type { ElderlyCareDevice } from '@/domain/care/sensors'
import type { ReservationProject } from '@/domain/membership/appointments'
import type { AddressChoice } from '@/domain/safety/places'
import type { ShopAddress } from '@/domain/shop/address'
import type { TongueOrder } from '@/domain/tongue/order'
import type { WatchConnectRequest } from '@/domain/watch/connectState'
import type { Lite4GHeartRateWarning } from '@/domain/watch/lite4G'
import type { WeekDayItem } from '@/domain/watch/timesOfDay'
import type { PermissionGuideRequest } from '@/utils/permissionNew/guide'

/** Every app-wide event with its payload. Pages listen through `useAppEvent`. */
export interface AppEvents {
  /** A form has saved something after the user had gone back from it. */
  'savedLate': void
  /** Someone has signed in. */
  'bindResult': void
  /** The user's feature switches were stored anew. After a sign-in that is later than "bindResult". */
  'userConfigStored': void
  'loadGetUnreadMessageCount': void
  /** The list of system messages reloads. */
  'refresh-msg-sys-list': '' | void
  /** The mine tab reloads the user's settings, or his points. */
  'updateInfo-mine': 'updateInfo-mine' | '' | void
  'refresh-integral-mine': '' | void
  /** The points page reloads. */
  'refresh-integral': '' | void
  /** The user has chosen other tools for the home tab. */
  'refresh-home-menu': ''
  /** The user has chosen other clock-in cards. */
  'refresh-health-manageList': void
  /** Asks for the bound watch to be connected. */
  'watch-bluetooth-connect': WatchConnectRequest | undefined
  /** The watch's new readings have reached the back end. */
  'reportDataSuccess': void
  /** The user's profile was saved, or his watch's location reporting was switched. */
  'updateInfo-health': 'updateInfo-health'
  /** A medical history was saved. */
  'updateInfo-healthRecord': 'updateInfo-healthRecord'
  /** The two pages of the medical history hand it back, unsaved. */
  'medicalHistoryUpdate': MedicalHistory
  'updateMedicalHistory': MedicalHistory
  /** Measurements of a meter were deleted. */
  'refresh-history': 'refresh-history'
  /** The week picker hands all days to the page that has opened it, after each tap. */
  'updateSelectWeek': WeekDayItem[]
  /** One of a 4G watch's heart-rate alarms was changed on its page. */
  'update-hr': Lite4GHeartRateWarning
  /** The user has chosen where an order goes; his addresses have changed. */
  'chooseAddress': ShopAddress
  'refres-address': ''
  /** A question for the permission guide that a page has mounted. */
  'VARN_PERMISSION_GUIDE': PermissionGuideRequest

  // A health record was added, corrected or deleted. `${number}` is its kind.
  'addDataRefresh': `${number}`
  'addDataRefresh-home': `${number}` | undefined
  'addDataRefresh-detail': 'add-detail'
  'addDataRefresh-clockin': 'add-detail'
  'modifyDataRefresh': `${number}`
  'modifyDataRefresh-home': `${number}`
  'modifyDataRefresh-detail': 'modify-detail'
  'modifyDataRefresh-clockin': 'modify-detail'
  'deletData': 'deletData'
  'deleteDataRefresh-detail': void
  /** The user has saved his plan for measuring blood pressure. */
  'refresh-plan': ''

  // A clock-in was saved or deleted. Most also send "addDataRefresh-home".
  'clockin-initData': void
  'addDataRefresh-diet': void
  'addDataRefresh-exercise': void
  'addDataRefresh-sleep': void
  /** The meal camera, opened for nobody, hands its picture back. */
  'chooseImg': { imgUrl: string }

  /** What the hosted page of `choseSysFile` has posted. Every living picker hears it. */
  'checkFile': { detail: { data: unknown[] } }

  // A meter was bound by its serial number.
  'bindBloodMonitor-device': { msg: 'device' }
  'bindBloodMonitor-home': { msg: 'home' }
  'bindBloodMonitor-list': { msg: 'list' }

  /** The back end has stored these settings of a care sensor. */
  'careSensorSaved': Pick<ElderlyCareDevice, 'id' | 'warningSettingList' | 'paramSetting'>

  /** The middle of a safe area was chosen among the places of the search. */
  'changeAddress': AddressChoice

  // Codes and service orders
  /** A code was exchanged for a tongue diagnosis or a screening: the first for the product pages, the second for the lists of codes. */
  'refresh-mine-rights-records': void
  'refresh-tongueList': ''
  /** A service that an order of the shop leads to has moved on. */
  'refresh-shop-order-detail': ''
  /** The list of the shop's orders reloads. */
  'refresh-shop-order': ''
  /** The consultation card with this code was activated: its order shows that, and the list under it makes way for the service. */
  'closeDetail': string
  'closeList': ''
  /** The sign-project page shows this tab. */
  'switchSignTab': { tabName: string, isShowToast: boolean }
  /** The terms of a weight programme were agreed to: its purchase page ticks them. */
  'changeWeightPlanSign': void
  /** A weight programme was bought. */
  'refresh-home-guanjia': ''
  /** A lesson was started or reported: the list of lessons reloads. */
  'refreshExerciseProgramList': ''

  // The health archive
  /** A paper, a diet record, body data or an execution record was saved: their lists reload. */
  'refresExaminationList': ''
  /** A diet record was saved by the form that nothing links to. */
  'refresMealList': ''

  // Tongue diagnosis
  /** An order has moved on. */
  'refreshTongueList': ''
  /** An order's photos or answers are on their way, so its base information has no more to do. */
  'tongue-submitted': { orderNo?: string }
  /** The camera page hands back both photos, or a single one: 1 is from above, 2 the underside. */
  'updateImg': { upImg: string, downImg: string }
  'shootingDirection': { upImg: string, shootingDirection: 1 } | { downImg: string, shootingDirection: 2 }
  /** The report that was chosen to compare with. */
  'addReport': TongueOrder

  /** A health risk assessment was handed in. */
  'refresh-risk': ''

  // Cancer screening: the first of each pair is for the open report, the second for the list under it.
  'updateCancerList': void
  'deleteAnswerReport': ''
  'deleteAnswerReportRecord': ''
  'deleteChecked': void
  'deleteCheckedRecord': void
  /** A blood collection was booked. */
  'refreshBloodCollection': 'refreshBloodCollection'

  // Membership
  /** A project was chosen for an appointment with the butler. */
  'orderMajordomServiceSelected': ReservationProject
  /** The user has read the health notice of the rights and meets it. */
  'agreementConfirmed': { isRead: boolean, checked: boolean }
  /** A service at home has another butler: the first for the list of orders, the second for the open one. */
  'refresh-order': ''
  'refresh-detail': '' | void

  /** The user has confirmed an assessment report. */
  'assessmentConfirmed': void

  // Family applications were accepted (the first three) or refused.
  'refresh-family-health': ''
  'refresh-family-home': ''
  'refresh-family-mine': ''
  'refresh-family': ''
}

type Payload<Name extends keyof AppEvents> = undefined extends AppEvents[Name] ? [AppEvents[Name]?] : [AppEvents[Name]]

export function emitAppEvent<Name extends keyof AppEvents>(name: Name, ...[payload]: Payload<Name>) {
  uni.$emit(name, payload)
}

/** Returns the function that removes this listener, and no other. */
export function onAppEvent<Name extends keyof AppEvents>(name: Name, listener: (payload: AppEvents[Name]) => void) {
  uni.$on(name, listener)
  return () => uni.$off(name, listener)
}
