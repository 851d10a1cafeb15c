/*
 * Describes the meal form as data, one entry for each route. The open function turns a stored
 * record into the form's starting values. On the way back toAdd or toChange builds the record to
 * send from an entry, and announce tells the other pages. Nothing is kept between calls, and apart
 * from the events and the clock the functions depend on their arguments alone.
 */
import type { CheckFileItem, CheckFileRecord } from '@/domain/archive/checkFileRecord'
import { MEAL_NAMES } from '@/domain/archive/checkFileRecord'
import { ArchiveKind } from '@/domain/archive/kinds'
import { emitAppEvent } from '@/events'
import { formatNow } from '@/utils/DateUtils'

export type DietRoute = 'editDiet' | 'addDietRecrod'

export interface DietFields {
  /** Counts from 1; 0 until one was chosen. */
  mealType: number
  /** "2026-06-17 07:30:00", or empty. */
  time: string
  mealExplain: string
}

/**
 * The second pair of names is what addDietRecrod reads in place of mealType and time.
 */
export type DietRecord = CheckFileRecord & { eatType?: number, eatTime?: string }
type Entry = DietFields & { userId: number, upType: number, mealList: CheckFileItem[] }

interface DietForm {
  mealNames: string[]
  texts: { mealTitle: string, explain: string, missingPhotos: string, submit: string }
  photosOnly?: true
  /** What the record to change holds, under the names of its opener. */
  open: (record: DietRecord) => { mealType?: number, time?: string | null }
  toAdd: (entry: Entry) => CheckFileRecord
  toChange: (entry: Entry, record: DietRecord) => CheckFileRecord
  announce: (isNew: boolean) => void
}

const dataType = ArchiveKind.Diet

/** Two routes lead to one form. Each has its own words, and its own way of reading, storing and announcing a record. */
export const dietForms: Record<DietRoute, DietForm> = {
  editDiet: {
    mealNames: MEAL_NAMES,
    texts: { mealTitle: '选择用餐类型', explain: '用餐说明', missingPhotos: '请上传图片', submit: '提交' },
    open: ({ mealType, time }) => ({ mealType, time }),
    toAdd: entry => ({ ...entry, dataType }),
    // The entry is laid over the stored record, so fields that the form doesn't know survive. Its
    // upType is dropped first, or a record with upType 2 would take on the one meant for new
    // records.
    toChange: ({ upType: _, ...entry }, record) => ({ ...record, ...entry, dataType }),
    announce: () => emitAppEvent('refresExaminationList', ''),
  },
  addDietRecrod: {
    mealNames: MEAL_NAMES.map(name => name.replace('午餐加餐', '中餐加餐')),
    texts: { mealTitle: '请选择用餐类型', explain: '备注', missingPhotos: '请上传用餐图片', submit: '确定' },
    photosOnly: true,
    // The stored time ends at the minute: "2026-06-16 19:30" becomes "2026-06-16 19:30:00". A
    // missing time is passed on as it is, never as a bare ":00".
    open: ({ eatType, eatTime }) => ({ mealType: eatType, time: eatTime && `${eatTime}:00` }),
    toAdd: entry => ({ ...entry, dataType, createTime: formatNow('YYYY-MM-DD HH:mm:ss') }),
    // Sends the id and the entry, with nothing else of the stored record, and sets createTime anew
    // on a change too.
    toChange: ({ upType: _, ...entry }, { id }) => ({ id, ...entry, dataType, createTime: formatNow('YYYY-MM-DD HH:mm:ss') }),
    // The meal list is refreshed in both cases, the two integral events follow for a new record
    // alone.
    announce(isNew) {
      emitAppEvent('refresMealList', '')
      if (!isNew)
        return
      emitAppEvent('refresh-integral', '')
      emitAppEvent('refresh-integral-mine', '')
    },
  },
}
