// What the host offers for its calendar. `calendarService` decides which of it to use.
import { askAndroidPermissions } from '#phone/permissions'
import { getPhoneProfile } from '#phone/profile'

/** Takes the options of the host's own call. Rejects with the host's failure. */
type AddEvent = (options: object) => Promise<unknown>

export interface WeixinCalendar {
  /** Whether the user has granted a scope, by its name. */
  readSettings: () => Promise<Record<string, boolean | undefined>>
  authorize: (scope: string) => Promise<unknown>
  add?: AddEvent
  addRepeating?: AddEvent
}

export interface AndroidCalendar {
  requestPermissions: (names: string[]) => Promise<unknown>
  /** Opens the system's screen for a new event. Throws when it can't. `longs` are 64-bit integers. */
  openInsertScreen: (extras: { texts: Record<string, string>, longs: Record<string, number>, flags: Record<string, boolean> }) => void
}

interface IosEvent {
  title: string
  startSec: number
  endSec: number
  notes: string
  location: string
  /** 0 for none. */
  alarmOffsetSec: number
}

export interface IosCalendar {
  requestAccess: () => Promise<boolean>
  /** False when the system declines to save it. Throws for any other failure. */
  saveEvent: (event: IosEvent) => boolean
  release: () => void
}

export interface CalendarHost {
  kind: 'weixin' | 'miniProgram' | 'app' | 'web' | 'unknown'
  system: 'android' | 'ios' | 'other'
  /** The bridge of the app's runtime to the system. */
  hasBridge: boolean
  weixin?: WeixinCalendar
  /** The runtime's own call. */
  addPhoneCalendar?: AddEvent
  /** The runtime's calendar manager, whose call may be missing. */
  manager?: { addPhoneCalendar?: AddEvent }
  android?: AndroidCalendar
  /** Each opens a store of events of its own. */
  openIosStore?: () => IosCalendar
  hasClipboard: boolean
}

const FIRST_IOS_WITH_FULL_ACCESS = 17

type Call = (options: object) => void

// What is missing there can't be asked of `uni`, which has a function for every name.
declare const wx: { addPhoneCalendar?: Call, addPhoneRepeatCalendar?: Call }

function asPromise(call: Call | undefined): AddEvent | undefined {
  return call && (options => new Promise((success, fail) => call({ ...options, success, fail })))
}

function weixinCalendar(): WeixinCalendar | undefined {
  // #ifdef MP-WEIXIN
  return {
    readSettings: async () => (await uni.getSetting()).authSetting as unknown as Record<string, boolean | undefined>,
    authorize: scope => new Promise((success, fail) => uni.authorize({ scope, success, fail })),
    add: asPromise(wx.addPhoneCalendar),
    addRepeating: asPromise(wx.addPhoneRepeatCalendar),
  }
  // #endif
}

function androidCalendar(): AndroidCalendar | undefined {
  if (typeof plus === 'undefined' || plus.os?.name !== 'Android' || !plus.android)
    return undefined
  return {
    requestPermissions: askAndroidPermissions,
    openInsertScreen({ texts, longs, flags }) {
      const Intent = plus.android.importClass('android.content.Intent') as any
      const Long = plus.android.importClass('java.lang.Long') as any
      const TimeZone = plus.android.importClass('java.util.TimeZone') as any
      const intent = new Intent(Intent.ACTION_INSERT)
      intent.setType('vnd.android.cursor.item/event')
      Object.entries(texts).forEach(([name, text]) => intent.putExtra(name, text))
      // A number would cross the bridge as a 32-bit integer or a double.
      Object.entries(longs).forEach(([name, value]) => intent.putExtra(name, Long.valueOf(String(Math.floor(value)))))
      Object.entries(flags).forEach(([name, flag]) => intent.putExtra(name, flag))
      const zone = TimeZone?.getDefault?.()?.getID?.()
      if (zone)
        intent.putExtra('eventTimezone', zone)
      const activity = plus.android.runtimeMainActivity() as any
      activity.startActivity(intent)
    },
  }
}

function openIosStore(): IosCalendar {
  const { ios } = plus
  const invoke = (target: unknown, selector: string, ...values: unknown[]) => (ios.invoke as (...call: unknown[]) => any)(target, selector, ...values)
  const store = ios.newObject('EKEventStore')
  const dateOf = (seconds: number) => invoke('NSDate', 'dateWithTimeIntervalSince1970:', seconds)

  function tryText(event: unknown, selector: string, text: string) {
    try {
      if (text)
        invoke(event, selector, text)
    }
    catch (failure) {
      console.warn('日程内容未能写入', failure)
    }
  }

  return {
    requestAccess: () => new Promise((resolve) => {
      const tell = (granted: unknown) => resolve(!!granted)
      // From this version on, the older call is refused without asking the user.
      if (Number.parseInt(plus.os.version ?? '') >= FIRST_IOS_WITH_FULL_ACCESS)
        invoke(store, 'requestFullAccessToEventsWithCompletion:', tell)
      else
        invoke(store, 'requestAccessToEntityType:completion:', 0, tell)
    }),
    saveEvent({ title, startSec, endSec, notes, location, alarmOffsetSec }) {
      const event = invoke('EKEvent', 'eventWithEventStore:', store)
      try {
        const calendar = invoke(store, 'defaultCalendarForNewEvents')
        if (calendar)
          invoke(event, 'setCalendar:', calendar)
        invoke(event, 'setTitle:', title)
        invoke(event, 'setStartDate:', dateOf(startSec))
        invoke(event, 'setEndDate:', dateOf(endSec))
        tryText(event, 'setNotes:', notes)
        tryText(event, 'setLocation:', location)
        if (alarmOffsetSec > 0)
          invoke(event, 'addAlarm:', invoke('EKAlarm', 'alarmWithRelativeOffset:', -alarmOffsetSec))
        return !!invoke(store, 'saveEvent:span:commit:error:', event, 0, true, null)
      }
      finally {
        ios.deleteObject(event)
      }
    },
    release: () => ios.deleteObject(store),
  }
}

export function getCalendarHost(): CalendarHost {
  const { uniPlatform, osName } = getPhoneProfile()
  const runtime = uni as unknown as { addPhoneCalendar?: Call, getCalendarManager?: () => { addPhoneCalendar?: Call } | undefined }
  const manager = runtime.getCalendarManager?.()
  const hasBridge = typeof plus !== 'undefined'
  const isWeixin = uniPlatform === 'mp-weixin'
  return {
    kind: isWeixin ? 'weixin' : uniPlatform.startsWith('mp-') ? 'miniProgram' : uniPlatform.startsWith('app') ? 'app' : uniPlatform === 'web' ? 'web' : 'unknown',
    system: osName === 'android' || osName === 'ios' ? osName : 'other',
    hasBridge,
    weixin: weixinCalendar(),
    addPhoneCalendar: isWeixin ? undefined : asPromise(runtime.addPhoneCalendar),
    manager: manager && { addPhoneCalendar: asPromise(manager.addPhoneCalendar?.bind(manager)) },
    android: androidCalendar(),
    openIosStore: hasBridge && plus.os?.name === 'iOS' ? openIosStore : undefined,
    hasClipboard: typeof uni.setClipboardData === 'function',
  }
}
