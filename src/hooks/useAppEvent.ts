import type { AppEvents } from '@/events'
import { onAppEvent } from '@/events'
import { onOwnerEnd } from './onOwnerEnd'

/** Listens for as long as the page or component lives. */
export function useAppEvent<Name extends keyof AppEvents>(name: Name, listener: (payload: AppEvents[Name]) => void) {
  onOwnerEnd(onAppEvent(name, payload => listener(payload)))
}
