/*
 * Runs `pictureFile` against a fake `plus` whose bitmap logs its calls, so the tests can check the
 * order of load, save and clear as well as the returned path. Without `plus`, text that isn't
 * blank would only come back trimmed, so each test stubs it first.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { pictureFile } from './pictureFile'

afterEach(() => void vi.unstubAllGlobals())

function stubApp(canLoad = true) {
  const calls: unknown[][] = []
  class Bitmap {
    loadBase64Data = (data: string, success: () => void, fail: (failure: Error) => void) => {
      calls.push(['load', data])
      canLoad ? success() : fail(new Error('broken picture'))
    }

    save = (path: string, { format }: { format: string }, success: (file: object) => void) => {
      calls.push(['save', path, format])
      success({ target: `file:///${path}` })
    }

    clear = () => void calls.push(['clear'])
  }
  vi.stubGlobal('plus', { nativeObj: { Bitmap } })
  return calls
}

it.each(['_doc/uniapp_temp/canvas/1.png', 'blob:https://kestova/1', 'https://kestova/1.png', 'file:///1.png', '/1.png', '../1.png'])('leaves %s as it is', async (path) => {
  const calls = stubApp()
  expect([await pictureFile(` ${path}\n`), calls]).toEqual([path, []])
})

// The line break within the data is gone before loading, jpeg gives the extension jpg, and bare
// Base64 counts as PNG.
it.each([
  ['data:image/jpeg;base64,QUJ\nD', 'data:image/jpeg;base64,QUJD', 'jpg'],
  ['QUJD', 'data:image/png;base64,QUJD', 'png'],
])('makes a file of %j', async (given, loaded, format) => {
  // The file name holds `Date.now()`, so a clock fixed at 7 gives `temp_image_7`.
  vi.useFakeTimers({ now: 7 })
  const calls = stubApp()
  const path = `_doc/temp/temp_image_7.${format}`
  expect(await pictureFile(given)).toBe(`file:///${path}`)
  expect(calls).toEqual([['load', loaded], ['save', path, format], ['clear']])
})

it('frees the memory of a picture that is broken', async () => {
  const calls = stubApp(false)
  await expect(pictureFile('QUJD')).rejects.toThrow('broken picture')
  expect(calls.at(-1)).toEqual(['clear'])
  await expect(pictureFile('')).rejects.toThrow()
})
