/** Text only, unless an icon is asked for: the platform's default is a tick, which would be wrong for most messages. */
export function toast(title: string, options: { icon?: 'success' | 'error' | 'none', duration?: number } = {}) {
  uni.showToast({ title, icon: 'none', ...options })
}
