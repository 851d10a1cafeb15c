// What a 4G watch does reaches the app only through the back end.
import { createRequestClient } from '@/api/request'
import { offerControls } from '../phone/controls'

const tell = (event: string, values: object) => createRequestClient().post(`demo/${event}`, values)

// Each takes the id of a family member as its last argument, and else means the signed-in user.
offerControls({
  /** So many metres east of the wearer's home; beyond his safe area that raises an alarm. */
  walkWatch: (metres = 1200, userId?: number) => tell('walkWatch', { metres, userId }),
  fall: (userId?: number) => tell('fall', { userId }),
  losePosition: (userId?: number) => tell('losePosition', { userId }),
  dismissButler: (userId?: number) => tell('dismissButler', { userId }),
  dropContact: (userId?: number) => tell('dropContact', { userId }),
})
