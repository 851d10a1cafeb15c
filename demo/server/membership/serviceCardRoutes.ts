import type { Routes } from '../endpoint'

// No one in the demo holds a card.
export const serviceCards: Routes = {
  'POST dhh/checkService': () => null,
  'POST dhh/getService': () => null,
  'POST user/universalservicecard/getServiceCard': () => null,
}
