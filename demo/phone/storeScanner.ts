import { createRequestClient } from '@/api/request'
import { offerControls } from './controls'

offerControls({
  /** A store scans a participation code and writes it off: the given one, or the one that the user got last. */
  writeOffCode: (code?: string) => createRequestClient().post('demo/writeOffCode', { code }),
})
