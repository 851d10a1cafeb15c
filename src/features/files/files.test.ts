/*
 * Follows a document's address through its three uses: encoded into a preview link, checked by
 * documentAddressOf, and opened by viewDocument. The demo server answers the requests, and the
 * host stub records navigations and toasts.
 */
import { Buffer } from 'node:buffer'
import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { decodeBase64, encodeBase64 } from '@/utils/base64'
import { storageHost } from '@/utils/editions'
import { buildUrl } from '@/utils/route'
import { server } from '~demo/server'
import { MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { documentAddressOf } from './documents'
import { previewLinkOf } from './preview'
import { viewDocument } from './viewDocument'

// One and two letters end in two and one padding signs. In the last address ~~~ starts at byte 24,
// a multiple of three, and becomes fn5+, whose plus sign would be read as a space if the query did
// not escape it.
it.each(['', 'a', 'ab', 'https://a.example/报告~~~?.pdf'])('hands "%s" to the preview service as Base64 that survives the query', (address) => {
  const base64 = Buffer.from(address).toString('base64')
  expect([encodeBase64(address), new URL(previewLinkOf(address), 'http://demo').searchParams.get('url')]).toEqual([base64, base64])
  expect(decodeBase64(base64)).toBe(address)
})

it('previews a report of the glucose monitor', async () => {
  signInAs(MOTHER)
  const [report] = (await ApiModel.main.getDynamicGlucomeReport({ id: MOTHER })).data!
  // Requesting the link itself proves that the server can decode it back to this report's path.
  expect(await (await server.request(previewLinkOf(report.filePath))).text()).toContain(report.dateRange)
})

it('takes web addresses and paths of our own host for documents, and nothing else', () => {
  expect(['https://a.example/r.pdf', '/mobile/r.pdf'].map(documentAddressOf)).toEqual(['https://a.example/r.pdf', `${storageHost}/mobile/r.pdf`])
  // A second slash or a backslash after the first keeps a text from counting as a path on the file
  // host, since browsers read both as the start of another host.
  expect(['//a.example/r.pdf', '/\\a.example', 'file:///etc/hosts', 'javascript:alert(1)', '_doc/r.pdf', '', null].filter(documentAddressOf)).toEqual([])
})

it('shows a document in the phone\'s viewer, and in the preview when it can\'t be had', async () => {
  const opened = vi.fn()
  // Here the viewer shows a document through the global open, so its first argument tells which
  // address was shown.
  vi.stubGlobal('open', opened)
  await viewDocument('/mobile/papers/summary.pdf')
  expect([opened.mock.calls[0]?.[0], host.navigations]).toEqual([`${storageHost}/mobile/papers/summary.pdf`, []])
  await viewDocument('/mobile/papers/none.pdf')
  expect(host.navigations).toEqual([`navigateTo ${buildUrl('/package-other/pages/h5/h5', { link: previewLinkOf(`${storageHost}/mobile/papers/none.pdf`) })}`])
  await viewDocument('file:///etc/hosts')
  // Still one navigation, the one from before: an invalid address gets a toast and no preview.
  expect([host.navigations.length, host.toasts.at(-1)?.title]).toEqual([1, '文件地址无效'])
})
