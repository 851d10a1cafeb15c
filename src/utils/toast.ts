import { isMiniProgram } from './tools/system'

/** Under an icon WeChat shows one line of seven characters, of which a Latin letter is half, and cuts the rest off. */
const isCutByIcon = (title: string) => isMiniProgram() && title.replace(/[^\x20-\x7E]/g, '..').length > 14

let isMuted = false

/** Text only, unless an icon is asked for: the platform's default is a tick, which would be wrong for most messages. */
export function toast(title: string, options: { icon?: 'success' | 'error' | 'none', duration?: number, mask?: boolean } = {}) {
  if (!isMuted)
    uni.showToast({ title, icon: 'none', ...options, ...options.icon && isCutByIcon(title) && { icon: 'none' } })
}

/** Keeps the toast on the screen from being replaced by whatever else the current event sets off, awaited or not. */
export function muteToastsForThisTurn() {
  isMuted = true
  setTimeout(unmuteToasts)
}

/** For an event with words of its own: on a busy phone it may come before the timer. */
export function unmuteToasts() {
  isMuted = false
}
