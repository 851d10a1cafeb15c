import { parseDateValue } from '@/utils/DateUtils'

/** A saved clock-in of a user-defined kind, as the day's list gives it. */
export interface CustomCheckinRecord {
  id?: number | null
  /** Seconds, milliseconds or a date-time text, as is `time`. */
  createTime?: number | string | null
  time?: number | string | null
  clockDate?: string | null
  images?: (string | null)[] | null
}

export type CustomCheckinList = CustomCheckinRecord[] | { records?: CustomCheckinRecord[] | null } | null

const SHOWN_IMAGES = 3

/** "上午 9:40". A text that is no date stays as it is. */
function timeTextOf({ createTime, time, clockDate }: CustomCheckinRecord) {
  const text = String(createTime || time || clockDate || '')
  if (!text)
    return '--'
  const date = new Date(/^\d+$/.test(text) ? Number(text) * (text.length === 10 ? 1000 : 1) : parseDateValue(text))
  const hour = date.getHours()
  return Number.isNaN(hour) ? text : `${hour < 12 ? '上午' : '下午'} ${hour % 12 || 12}:${String(date.getMinutes()).padStart(2, '0')}`
}

function cardOf(record: CustomCheckinRecord) {
  const images = (Array.isArray(record.images) ? record.images : []).filter((image): image is string => !!image)
  return {
    id: record.id,
    clockDate: record.clockDate,
    timeText: timeTextOf(record),
    images,
    imagePreviewList: images.slice(0, SHOWN_IMAGES),
    imageRemainCount: Math.max(0, images.length - SHOWN_IMAGES),
  }
}

export type CustomCheckinCard = ReturnType<typeof cardOf>

export function customCardsOf(list: CustomCheckinList) {
  const records = Array.isArray(list) ? list : list?.records
  return Array.isArray(records) ? records.filter(Boolean).map(cardOf) : []
}
