import type { Ref } from 'vue'
import dayjs from 'dayjs'
import { customRef } from 'vue'
import { toDateText } from './format'

const turns: (() => void)[] = []
let timer: ReturnType<typeof setTimeout> | undefined

/** The day as a text for those whose days begin at `hour`. */
export function dayBeginningAt(hour: number): Readonly<Ref<string>> {
  const present = () => toDateText(dayjs().subtract(dayjs().hour() < hour ? 1 : 0, 'day'))
  return customRef((track, trigger) => {
    let known = present()
    turns.push(() => {
      const day = present()
      if (known !== day) {
        known = day
        trigger()
      }
    })
    return {
      get() {
        track()
        return present()
      },
      set() {},
    }
  })
}

/** "2026-06-17". Whatever shows it, or computes with it, moves on at midnight. */
export const today = dayBeginningAt(0)

/** The app calls this whenever it is shown, since a phone's timers sleep while it is hidden. */
export function followCalendar() {
  turns.forEach(turn => turn())
  clearTimeout(timer)
  timer = setTimeout(followCalendar, dayjs().endOf('hour').diff(dayjs()) + 1)
}
