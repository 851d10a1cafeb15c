import type * as Real from '@/platform/calendar'
import { offerControls, phoneState, systemFailure } from './controls'

/** Left alone, the demo is the web page that it is. */
type HostName = 'web' | 'weixin' | 'oldWeixin' | 'android' | 'ios' | 'harmony' | 'alipay'

interface Options {
  /** What the user answers when the app asks for his calendar. */
  grants: boolean
  /** Whether the app's runtime has calls of its own. Without them Android opens its own screen, and iOS is asked directly. */
  runtimeCalls: boolean
}

const calendar = phoneState('calendar', () => ({
  host: 'web' as HostName,
  grants: true,
  runtimeCalls: true,
  events: [] as object[],
}))

/** `demo.setCalendarHost('android', { grants: false, runtimeCalls: false })` */
export function setCalendarHost(host: HostName, options: Partial<Options> = {}) {
  Object.assign(calendar, { host, grants: true, runtimeCalls: true, ...options })
}

/** What has come into the simulated calendar. */
export const calendarEvents = () => calendar.events

function write(event: object) {
  calendar.events.push(event)
  return { errMsg: 'addPhoneCalendar:ok' }
}

async function addWithPermission(options: object) {
  if (!calendar.grants)
    throw systemFailure('addPhoneCalendar', 'auth deny')
  return write(options)
}

function weixin(isOld: boolean): Real.WeixinCalendar {
  return {
    readSettings: async () => ({}),
    async authorize() {
      if (!calendar.grants)
        throw systemFailure('authorize', 'auth deny')
    },
    ...!isOld && { add: async options => write(options) },
  }
}

const android: Real.AndroidCalendar = {
  requestPermissions: async names => calendar.grants ? { granted: names } : { deniedPresent: names },
  openInsertScreen: ({ texts, longs }) => void write({ ...texts, ...longs }),
}

function openIosStore(): Real.IosCalendar {
  return {
    requestAccess: async () => calendar.grants,
    saveEvent: event => !!write(event),
    release() {},
  }
}

export const getCalendarHost: typeof Real.getCalendarHost = () => {
  const { host, runtimeCalls } = calendar
  const isApp = ['android', 'ios', 'harmony'].includes(host)
  return {
    kind: host === 'web' ? 'web' : isApp ? 'app' : host === 'alipay' ? 'miniProgram' : 'weixin',
    system: host === 'android' || host === 'ios' ? host : 'other',
    hasBridge: isApp,
    hasClipboard: true,
    ...host.toLowerCase().includes('weixin') && { weixin: weixin(host === 'oldWeixin') },
    ...isApp && runtimeCalls && { addPhoneCalendar: addWithPermission },
    ...host === 'android' && { android },
    ...host === 'ios' && { openIosStore },
  }
}

offerControls({ setCalendarHost, calendarEvents })
