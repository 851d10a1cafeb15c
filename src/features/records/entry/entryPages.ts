import type { EntryDraft } from '@/domain/records/entry'
import { entryFieldsOf } from '@/domain/records/entryFields'
import { isRecordKind } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'

/** The result page takes the form's place, or the form goes back after a toast. */
type Ending = 'result' | { toast: string, backAfterMs: number }

export interface EntryPage {
  smallestWaist: number
  /** A weight or a waist that is typed above it becomes it. */
  bodyCap?: number
  /** Looks up the last weight: to ask about a large change, and for a height that the profile lacks. */
  knowsLastWeight: boolean
  /** Tells the pages that show points of a new record. */
  refreshesPoints: boolean
  endingOf: (kind: number, formType: number) => Ending
}

/** Who has opened the form. Any other number is a points task. */
const FormType = { Records: 0, Programme: 2 }

const ADDED: Ending = { toast: '添加成功', backAfterMs: 1000 }
const CLOCKED_IN: Ending = { toast: '打卡成功', backAfterMs: 2000 }
const ALWAYS_WITH_RESULT = [RecordType.HeartRate, RecordType.Temperature, RecordType.BloodOxygen, RecordType.Respiration]

/** How the form differs between its two routes, by their packages. */
export const entryPages: Record<'health' | 'program', EntryPage> = {
  health: {
    smallestWaist: 20,
    knowsLastWeight: true,
    refreshesPoints: true,
    endingOf(kind, formType) {
      if (ALWAYS_WITH_RESULT.includes(kind) || (isRecordKind(kind) && formType === FormType.Records))
        return 'result'
      return formType === FormType.Programme ? ADDED : CLOCKED_IN
    },
  },
  program: { smallestWaist: 1, bodyCap: 999, knowsLastWeight: false, refreshesPoints: false, endingOf: () => ADDED },
}

export function resultPageOf({ kind, figures, time, remark }: EntryDraft, userId: number | undefined, tips: string | null) {
  const query = { type: kind, time, userId, ...Object.fromEntries(entryFieldsOf(kind).map(({ name }) => [name, figures[name]])) }
  return kind === RecordType.Glucose || kind === RecordType.BloodPressure
    ? { path: '/health/pages/sugarAddSuccess/sugarAddSuccess', query: { ...query, remark, tips: tips ?? '' } }
    : { path: '/health/pages/submitSuccess/submitSuccess', query }
}
