import type { NormalRanges } from '@/domain/vitals/healthIndex'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useAnswer } from '@/hooks/useAnswer'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'

/** What the bounds grade, by the `type` of its tile and its view. */
const GRADED_BY = { sugar: 'glucose', bloodFat: 'bloodFat' } as const

export const isGradedByBounds = (type: string): type is keyof typeof GRADED_BY => type in GRADED_BY

function storeBounds({ glucose, bloodFat }: NormalRanges) {
  const stored = { sugarMin: Number(glucose?.min), sugarMax: Number(glucose?.max), bloodFatStandardValue: bloodFat }
  for (const key of Object.keys(stored) as (keyof typeof stored)[]) {
    if (stored[key])
      storage.set(key, stored[key])
    else
      storage.remove(key)
  }
}

const ownRanges = () => appCache.get('health-normal-ranges') || {}

/** For a page that grades a reading of the user's own: the health tab may have left the bounds of a member. */
export const restoreOwnRanges = () => storeBounds(ownRanges())

/** Keeps the glucose and blood-fat bounds in storage, by which every screen grades, those of the person shown. */
export function useNormalRanges(id: () => number, isSelf: () => boolean) {
  /** Storage is not reactive: what is graded by it follows this count. */
  const version = ref(0)
  let ranges: NormalRanges = {}

  function store(next: NormalRanges) {
    ranges = next
    storeBounds(next)
    version.value++
  }

  function take(part: NormalRanges) {
    store({ ...ranges, ...part })
    if (isSelf())
      appCache.set('health-normal-ranges', ranges)
  }

  const glucose = useAnswer(() => ApiModel.health.GetBloodSugarStandardValue({ id: id() || '' }), glucose => take({ glucose }))
  const bloodFat = useAnswer(() => ApiModel.health.getBloodFatStandardValue({ id: id() }), bloodFat => take({ bloodFat }))

  return {
    version,
    /** Whether a metric's bounds have not come, so that a grade would be a guess. An answer without any leaves the usual ones. */
    lacksBoundsOf(type: string) {
      void version.value
      return isGradedByBounds(type) && !(GRADED_BY[type] in ranges)
    },
    /** Takes away the bounds of whoever was shown before, be it in an earlier run of the app. */
    startOver: () => store(isSelf() ? ownRanges() : {}),
    /** Never rejects. */
    load() {
      // Another page may have shown another person meanwhile.
      store(ranges)
      return Promise.all([glucose.load(), bloodFat.load()])
    },
  }
}
