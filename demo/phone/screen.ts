/*
 * Holds in memory whether the screen is kept on and how many page guards stand, until a phone
 * reset clears both.
 */
import type * as Real from '@/platform/screen'
import { onPhoneReset } from './controls'

let isKeptOn = false
let guards = 0

export const keepScreenOn: typeof Real.keepScreenOn = (on) => {
  isKeptOn = on
}

export const isScreenKeptOn = () => isKeptOn

export const guardPage: typeof Real.guardPage = () => {
  guards++
  return () => void guards--
}

export const isPageGuarded = () => guards > 0

onPhoneReset(() => {
  isKeptOn = false
  guards = 0
})
