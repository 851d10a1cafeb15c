import { expect, it, vi } from 'vitest'
import { getCurrentInstance } from 'vue'
import { storage } from '@/utils/storage'
import { FATHER } from '~demo/server/data/people'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useChooseSystemFile } from './useChooseSystemFile'

const file = (name: string) => ({ path: `/files/${name}`, name, size: 9 })

function open(query: Record<string, string> = {}) {
  const emit = vi.fn()
  const page = mountPage(() => {
    getCurrentInstance()!.appContext.config.globalProperties.getOpenerEventChannel = () => ({ emit })
    return useChooseSystemFile()
  }, query)
  return { ...page, emit }
}

it.each([['doc,pdf', '.doc,.pdf'], ['', '']])('hands the limits and the types "%s" to the hosted page', (types, accept) => {
  signInAs(FATHER)
  const { pathname, searchParams } = new URL(open({ maxCount: '2', maxSize: '99', types }).state.address.value, 'https://host')
  expect(pathname).toBe('/h5/pages/mini/chooseSystemFile/index')
  expect([...searchParams]).toEqual(Object.entries({ maxCount: '2', maxSize: '99', accept, token: storage.get('token'), userId: `${FATHER}`, isAndroid: 'true', _t: expect.stringMatching(/^\d{13}$/) }))
})

it.each([
  ['no message', [], []],
  ['the later of two messages', [[[file('a.pdf')], [file('b.pdf')]]], [file('b.pdf')]],
  ['an empty event after a choice', [[[file('a.pdf')]], []], []],
  ['a message that is no list', [[{ action: 'log' }]], []],
  ['entries without an address', [[[null, { name: 'x' }, file('a.pdf')]]], [file('a.pdf')]],
])('answers once, on closing: %s', (_, events, files) => {
  const { state, emit, unload } = open()
  events.forEach(messages => state.keep(messages))
  expect(emit).not.toHaveBeenCalled()
  unload()
  expect(emit.mock.calls).toEqual([['complete', files]])
})
