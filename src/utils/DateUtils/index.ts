// All in the phone's local time. Hand date texts to these functions and never to `new Date`: iOS can't read most of them.
export * from './calendar'
export * from './dateHelper'
export { countdownParts, formatDateByIndex, formatDateByPattern, formatDateTime, formatNow, formatTimestamp, getWeekdayName, labelChartTimes, toDateText } from './format'
export { type DateValue, getTimeStamp, isStartBeforeEnd, parseDateValue, toDateObject } from './parse'
export * from './ranges'
export * from './today'
