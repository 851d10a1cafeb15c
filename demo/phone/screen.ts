import type * as Real from '@/platform/screen'
import { onPhoneReset } from './controls'

let isKeptOn = false

export const keepScreenOn: typeof Real.keepScreenOn = (on) => {
  isKeptOn = on
}

export const isScreenKeptOn = () => isKeptOn

onPhoneReset(() => isKeptOn = false)
