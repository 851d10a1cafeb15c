import { onLoad } from '@dcloudio/uni-app'
import { getCurrentInstance } from 'vue'

type Channel = Partial<UniApp.EventChannel>

/** For a page that answers its opener, who hears it in the `events` of `openPage`, or that hears what the opener hands over. */
export function useOpener() {
  const page = getCurrentInstance()?.proxy as { getOpenerEventChannel?: () => Channel | undefined } | undefined
  let channel: Channel | undefined
  // Taken now: on the web a closing page would be given the channel of the page under it.
  onLoad(() => channel = page?.getOpenerEventChannel?.())

  return {
    tell: (event: string, ...payload: unknown[]) => channel?.emit?.(event, ...payload),
    /** From the page's `onLoad` on. */
    hear: (event: string, listener: (payload: any) => void) => channel?.on?.(event, listener),
  }
}
