import type { CalendarHost } from '#phone/calendar'
import dayjs from 'dayjs'
import { parseDateValue } from '@/utils/DateUtils'
import { toast } from '@/utils/toast'
import { getCalendarHost } from '#phone/calendar'

/** Seconds or milliseconds, a date or a date text. */
type TimeValue = number | string | Date | null

export interface CalendarEventInput {
  title?: string
  startDate?: TimeValue
  /** Read only without a `startDate`; so with `endTime` and the others. */
  startTime?: TimeValue
  endDate?: TimeValue
  endTime?: TimeValue
  /** How many calendar days the event covers. */
  durationDays?: number | string
  daySpan?: number | string
  /** Minutes before the start; 15 unless given. */
  remindMinutes?: number | string
  remindTime?: number | string
  description?: string
  location?: string
}

export interface CalendarEventNormalized {
  title: string
  description: string
  location: string
  startMs: number
  endMs: number
  startSec: number
  endSec: number
  /** Before the start. */
  alarmOffsetSec: number
}

type TimeUnit = 'ms' | 'sec'

export interface CalendarAddResult {
  mode: 'weixin' | 'app' | 'clipboard' | 'modal'
  /** The host's answer. */
  res?: { via?: string } | unknown
  timeUnit?: TimeUnit
  via?: 'top'
}

const SCOPE = 'scope.addPhoneCalendar'
const WRITE_CALENDAR = 'android.permission.WRITE_CALENDAR'
const GRANTED = 0
const DAY = 24 * 3600_000

type Answer = Record<string, unknown> | undefined

/** Puts an event with a reminder into the phone's calendar, by whatever way the host has; where it has none, the user gets a text to paste. */
export class CalendarService {
  /** NaN for what is no time. */
  _toMs(value: TimeValue | undefined) {
    if (typeof value === 'number')
      return value < 1e12 ? value * 1000 : value
    return value ? Number(typeof value === 'string' ? parseDateValue(value) : value) : Number.NaN
  }

  _normalize(input: CalendarEventInput): CalendarEventNormalized {
    const startMs = this._toMs(input.startDate ?? input.startTime)
    if (Number.isNaN(startMs))
      throw new Error('开始时间无效')
    const start = dayjs(startMs)
    const days = Number(input.durationDays ?? input.daySpan ?? Number.NaN)
    let endMs = this._toMs(input.endDate ?? input.endTime)
    if (days > 0)
      endMs = start.add(days - 1, 'day').valueOf()
    if (!(endMs > startMs))
      endMs = (days === 1 ? start.endOf('day') : start.add(1, 'day')).valueOf()

    const minutes = Number(input.remindMinutes ?? input.remindTime ?? 15)
    const shownDays = days > 0 ? days : Math.max(1, Math.floor((endMs - startMs) / DAY) + 1)
    const span = `（${this._formatZhDateTime(startMs)} ～ ${this._formatZhDateTime(endMs)}，共 ${shownDays} 天）`
    return {
      title: input.title || '日程提醒',
      description: [input.description, span].filter(Boolean).join(' '),
      location: input.location ?? '',
      startMs,
      endMs,
      startSec: Math.floor(startMs / 1000),
      endSec: Math.floor(endMs / 1000),
      alarmOffsetSec: Math.max(0, 60 * (Number.isNaN(minutes) ? 15 : minutes)),
    }
  }

  _formatZhDateTime(ms: number) {
    return dayjs(ms).format('YYYY-MM-DD HH:mm')
  }

  async _weixinAuth({ weixin } = getCalendarHost()) {
    if (!weixin)
      throw new Error('非微信环境')
    if ((await weixin.readSettings())[SCOPE])
      return
    await weixin.authorize(SCOPE).catch((failure) => {
      throw failure ?? new Error('未获得日历授权')
    })
  }

  async _addWeixin(event: CalendarEventNormalized, host = getCalendarHost()): Promise<CalendarAddResult> {
    await this._weixinAuth(host)
    const { add, addRepeating } = host.weixin!
    const { title, startSec, endSec, description, location, alarmOffsetSec } = event
    const options = { title, startTime: startSec, endTime: endSec, description, location, alarm: true, alarmOffset: alarmOffsetSec, allDay: false }
    if (add)
      return { mode: 'weixin', res: await add(options) }
    if (addRepeating)
      return { mode: 'weixin', res: await addRepeating({ ...options, repeatInterval: 'day' }) }
    throw new Error('请升级微信以使用日历能力')
  }

  /** Runtimes word this answer in several ways. */
  _androidWriteCalGranted(answer: unknown) {
    const { allGranted, granted } = (answer ?? {}) as { allGranted?: boolean, granted?: unknown }
    const marks = [(answer as Answer)?.[WRITE_CALENDAR], Array.isArray(granted) ? granted.includes(WRITE_CALENDAR) : (granted as Answer)?.[WRITE_CALENDAR]]
    return !!allGranted || marks.some(mark => mark === true || mark === GRANTED)
  }

  async _requestAndroidCalPermission({ android } = getCalendarHost()) {
    const answer = await android?.requestPermissions(['android.permission.READ_CALENDAR', WRITE_CALENDAR]).catch((failure) => {
      throw failure ?? new Error('申请日历权限失败')
    })
    if (!this._androidWriteCalGranted(answer))
      throw new Error('日历权限被拒绝，请在系统设置中开启')
  }

  _buildAddPhoneOptions({ title, startMs, endMs, startSec, endSec, description, location, alarmOffsetSec }: CalendarEventNormalized, unit: TimeUnit) {
    const [startTime, endTime] = unit === 'ms' ? [startMs, endMs] : [startSec, endSec]
    return { title, startTime, endTime, description, location, alarm: true, alarmOffset: alarmOffsetSec }
  }

  async _invokeAppAddPhoneCalendar(event: CalendarEventNormalized, unit: TimeUnit, { manager } = getCalendarHost()): Promise<CalendarAddResult> {
    if (!manager?.addPhoneCalendar)
      throw new Error(manager ? 'calendar manager: no addPhoneCalendar' : 'no calendar manager')
    return { mode: 'app', res: await manager.addPhoneCalendar(this._buildAddPhoneOptions(event, unit)), timeUnit: unit }
  }

  async _tryTopLevelAddPhoneCalendar(event: CalendarEventNormalized, unit: TimeUnit, { addPhoneCalendar } = getCalendarHost()): Promise<CalendarAddResult> {
    if (!addPhoneCalendar)
      throw new Error('no uni.addPhoneCalendar')
    return { mode: 'app', res: await addPhoneCalendar(this._buildAddPhoneOptions(event, unit)), timeUnit: unit, via: 'top' }
  }

  /** The user still has to save the event there, and the reminder is left to him. */
  async _addAndroidInsertIntent({ title, location, description, startMs, endMs }: CalendarEventNormalized, { android } = getCalendarHost()): Promise<CalendarAddResult> {
    if (!android)
      throw new Error('无 Android 运行环境')
    const [begin, end] = [startMs, endMs]
    android.openInsertScreen({
      texts: { title, eventLocation: location, description },
      longs: {
        'android.intent.extra.eventBeginTime': begin,
        'android.intent.extra.eventEndTime': end,
        'beginTime': begin,
        'endTime': end,
        'android.intent.extra.BEGIN_TIME': begin,
        'android.intent.extra.END_TIME': end,
      },
      flags: { allDay: false },
    })
    return { mode: 'app', res: { via: 'android-intent' } }
  }

  async _addIOSEKEvent({ title, startSec, endSec, description, location, alarmOffsetSec }: CalendarEventNormalized, { openIosStore } = getCalendarHost()): Promise<CalendarAddResult> {
    if (!openIosStore)
      throw new Error('无 iOS 运行环境')
    const store = openIosStore()
    try {
      if (!await store.requestAccess())
        throw new Error('请在系统设置中允许「日历」访问')
      if (!store.saveEvent({ title, startSec, endSec, notes: description, location, alarmOffsetSec }))
        throw new Error('保存到日历失败，请检查默认日历账户')
      return { mode: 'app', res: { via: 'ios-ek' } }
    }
    finally {
      store.release()
    }
  }

  /** Each attempt only after the one before has failed. The failure of the last one is the caller's. */
  async _addApp(event: CalendarEventNormalized, host = getCalendarHost()): Promise<CalendarAddResult> {
    if (host.system === 'android')
      await this._requestAndroidCalPermission(host).catch(failure => console.warn('[calendar] 日历权限未完美授予:', failure))

    const attempts = [
      () => this._tryTopLevelAddPhoneCalendar(event, 'ms', host),
      () => this._tryTopLevelAddPhoneCalendar(event, 'sec', host),
      () => this._invokeAppAddPhoneCalendar(event, 'ms', host),
      () => this._invokeAppAddPhoneCalendar(event, 'sec', host),
      ...host.system === 'android' ? [() => this._addAndroidInsertIntent(event, host)] : [],
      ...host.system === 'ios' ? [() => this._addIOSEKEvent(event, host)] : [],
    ]
    return attempts.slice(1).reduce((former, next) => former.catch(next), attempts[0]())
  }

  _formatCopyText({ title, startMs, endMs, description }: CalendarEventNormalized) {
    const [start, end] = [startMs, endMs].map(ms => new Date(ms).toLocaleString())
    return [title, `开始：${start}`, `结束：${end}`, ...description ? [`说明：${description}`] : []].join('\n')
  }

  async _addCopyFallback(event: CalendarEventNormalized, host = getCalendarHost()): Promise<CalendarAddResult> {
    const text = this._formatCopyText(event)
    const isCopied = host.hasClipboard && await new Promise<boolean>(resolve => uni.setClipboardData({ data: text, showToast: false, success: () => resolve(true), fail: () => resolve(false) }))
    if (isCopied) {
      toast('已复制日程，可粘贴到日历', { duration: 3000 })
      return { mode: 'clipboard' }
    }
    uni.showModal({ title: event.title, content: text, showCancel: false })
    return { mode: 'modal' }
  }

  _addH5(event: CalendarEventNormalized, host?: CalendarHost) {
    return this._addCopyFallback(event, host)
  }

  /** Rejects with a text for the user in `errMsg` or `message`. */
  async addEvent(input: CalendarEventInput): Promise<CalendarAddResult> {
    const event = this._normalize(input)
    const host = getCalendarHost()
    const hasWeixinCalls = !!(host.weixin?.add || host.weixin?.addRepeating)
    const hasRuntimeCalls = !!(host.addPhoneCalendar || host.manager)

    if (host.kind === 'weixin' && hasWeixinCalls)
      return this._addWeixin(event, host)
    if (host.kind === 'app' && !host.hasBridge)
      return this._addCopyFallback(event, host)
    if (host.kind === 'app' && hasRuntimeCalls)
      return this._addApp(event, host)
    if (host.kind === 'web')
      return this._addH5(event, host)
    if (host.kind === 'weixin' || host.kind === 'miniProgram')
      return this._addCopyFallback(event, host)
    if (host.hasBridge)
      return this._addApp(event, host)
    if (hasWeixinCalls)
      return this._addWeixin(event, host)
    return hasRuntimeCalls ? this._addApp(event, host) : this._addCopyFallback(event, host)
  }
}

export const calendarService = new CalendarService()
