import type { AppEvents } from '@/events'
import { onScopeDispose } from 'vue'
import { onAppEvent } from '@/events'

/** Listens for as long as the page or component lives. */
export function useAppEvent<Name extends keyof AppEvents>(name: Name, listener: (payload: AppEvents[Name]) => void) {
  onScopeDispose(onAppEvent(name, payload => listener(payload)))
}
