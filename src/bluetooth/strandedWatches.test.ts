/*
 * Checks how long the note about a half upgraded watch lasts, and that each watch has its own.
 */
import { expect, it } from 'vitest'
import { appCache } from '@/utils/cache'
import { connectAndReport, startWithWatch } from '~tests/unit/watches'
import { noteStranded, strandedWatch } from './strandedWatches'

const NOTE = { deviceId: 'id', firmwareUrl: 'https://a/b.zip', imagePath: 'app.bin', strangers: [] }

it('remembers a half upgraded watch over a sign-out, until it connects as usual', async () => {
  const { mac } = startWithWatch('T1')
  noteStranded(mac, NOTE)
  noteStranded('AA:BB:CC:DD:EE:FF', NOTE)
  appCache.clear()
  // Found in lower case too, since the key is built from the address in upper case.
  expect(strandedWatch(mac.toLowerCase())).toEqual(NOTE)

  startWithWatch('T1')
  await connectAndReport()
  // Only the watch that connected loses its note.
  expect([strandedWatch(mac), strandedWatch('AA:BB:CC:DD:EE:FF')]).toEqual([undefined, NOTE])
})
