import type { Ref } from 'vue'
import { watch } from 'vue'
import { onOwnerEnd } from './onOwnerEnd'

/**
 * A view that shows the `current` day, week or month goes over to the next one when its time has come: `keepCurrent(day, () => today.value)`.
 * Any other that the user has chosen stays. `show` is for a view that has more to do than to change the date.
 */
export function keepCurrent<Period>(shown: Readonly<Ref<Period>>, current: () => Period, show: (period: Period) => unknown = period => (shown as Ref<Period>).value = period) {
  onOwnerEnd(watch(() => JSON.stringify(current()), (_, before) => {
    if (JSON.stringify(shown.value) === before)
      show(current())
  }))
}
