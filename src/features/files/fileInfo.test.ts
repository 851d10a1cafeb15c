/*
 * Pins the texts, icons and file names that fileInfo derives, chiefly at the edges of its rules.
 */
import { expect, it } from 'vitest'
import { describeFile, formatFileSize, safeFileName } from './fileInfo'

it('chooses the unit of a size before it rounds', () => {
  // 1048575 is one byte short of a megabyte, so it stays in KB and rounds up to 1024. GB is the
  // last unit, hence 1024GB.
  expect([0, 1023, 1024, 1536, 1048575, 10485760, 1024 ** 3, 1024 ** 4].map(formatFileSize)).toEqual(['0B', '1023B', '1KB', '1.5KB', '1024KB', '10MB', '1GB', '1024GB'])
})

// A path with a dot outranks the name. The blob address has dots too, but is passed over for
// x.xls.
it.each([
  [{ path: '/a/1.PDF', name: 'x.doc', size: 2048, remark: '化验单' }, 'pdf', '化验单'],
  [{ path: '/a/1', name: 'x.docx', size: 2048 }, 'doc', '2KB'],
  [{ path: 'blob:https://app.example/1', name: 'x.xls', size: 0 }, 'xls', '0B'],
  [{ path: '/a/report.pdf.txt', name: 'x' }, 'photo', ''],
])('lists %j with the icon %s over "%s"', (file, icon, note) => {
  expect(describeFile(file)).toEqual({ name: file.name, icon: expect.stringContaining(`/WeChat/images/icon_file_${icon}.png`), note })
})

// A name of dots alone or of nothing takes the fallback 12.
it.each([
  ['https://a.example/r/report-7.pdf?name=/../x.pdf', 'report-7.pdf'],
  ['/mobile/报告 7.pdf', '7.pdf'],
  ['https://a.example/r/..', '12'],
  ['https://a.example/%2e%2e%2fhosts', '2e2e2fhosts'],
  ['', '12'],
])('names the file of %s %s', (address, name) => {
  expect(safeFileName(address, 12)).toBe(name)
})
