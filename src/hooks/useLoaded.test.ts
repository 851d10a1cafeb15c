/*
 * Holds requests open and settles them by index, in whatever order a test needs, to see which
 * outcomes reach `data` and `status`. The tests cover overlapping loads, reloads after success and
 * failure, and loads started in the background.
 */
import { expect, it } from 'vitest'
import { inBackground } from '@/api/background'
import { pendingRequest } from '~tests/unit/pending'
import { useLoaded } from './useLoaded'

it('lets neither a late answer nor a late failure replace a newer answer', async () => {
  const { request, calls } = pendingRequest<string>()
  const { data, status, load } = useLoaded(request)
  load()
  load()
  load()
  // The third call is the latest; the first two settle after it with numbers 1 and 2, which no
  // longer match 3.
  await calls[2].answer('new')
  await calls[0].answer('old')
  await calls[1].fail()

  expect([data.value, status.value]).toEqual(['new', 'loaded'])
})

it('reloads quietly, keeps its data through a failure, and shows the retry as loading', async () => {
  const { request, calls } = pendingRequest<string[]>()
  const { data, status, load } = useLoaded(request, [])
  load()
  await calls[0].answer(['a'])

  // Only a failed status goes back to loading, so this reload leaves the status as it is.
  load()
  expect(status.value).toBe('loaded')
  await calls[1].fail()
  expect([data.value, status.value]).toEqual([['a'], 'failed'])

  load()
  expect(status.value).toBe('loading')
  // A null answer falls back to the initial value, here the empty array, and replaces the kept
  // `['a']`.
  await calls[2].answer(null)
  expect([data.value, status.value]).toEqual([[], 'loaded'])
})

it('asks nothing in the background while the user waits for an answer, and takes nothing from him by a failure there', async () => {
  const { request, calls } = pendingRequest<string>()
  const { data, status, load } = useLoaded(request)
  load()
  // The first call is still awaited, so this one returns before it requests anything, and
  // `calls.length` stays 1.
  inBackground(load)
  await calls[0].answer('his')
  expect([data.value, status.value, calls.length]).toEqual(['his', 'loaded', 1])

  inBackground(load)
  await calls[1].fail()
  expect([data.value, status.value]).toEqual(['his', 'loaded'])
})
