/*
 * Taps the entries of the file sheets and checks what each one opens, when the sheet closes and
 * which files are handed on. `host` plays the phone and records choosers and navigations, and
 * `mountPage` gives the hooks a page that can be unloaded.
 */
import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { emitAppEvent } from '@/events'
import { setSystem } from '~demo/phone/profile'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useSelectFileOrder, useSettingSelectFile } from './useRecordPickers'
import { useSelectFile } from './useSelectFile'

const PHOTOS = [{ tempFilePath: '/tmp/photo.png', size: 1024 }]

it('offers a phone the album only for pictures, and hands on no empty choice', async () => {
  setSystem('android', { isWebBuild: false })
  // Reactive, so that a later change of `types` recomputes the entries.
  const limits = reactive({ types: ['pdf'], maxCount: 6, maxImgCount: 2, autoUpload: false })
  const on = { close: vi.fn(), selected: vi.fn() }
  const sources = useSelectFile(limits, on)
  const names = () => sources.value.map(source => source.name)
  expect(names()).toEqual(['从手机文件中选择'])
  limits.types = ['pdf', 'png']
  expect(names()).toEqual(['从相册中选择', '从手机文件中选择'])

  await sources.value[0].choose()
  host.chosenImages = []
  await sources.value[0].choose()
  // Not awaited, because the promise settles only when the chooser page answers or fails to open.
  void sources.value[1].choose()
  expect(host.imageChoosers[0]).toMatchObject({ count: 2, sourceType: ['album'] })
  // `maxFileCount` is missing, so the general 6 applies, and `png` has been dropped from the
  // types.
  expect(host.navigations).toEqual([expect.stringMatching(/maxCount=6&.*types=pdf$/)])
  // Three taps close the sheet three times, but the empty choice is not reported.
  expect([on.close.mock.calls.length, on.selected.mock.calls]).toEqual([3, [[[expect.objectContaining({ path: '/tmp/photo.png', uploaded: false })]]]])

  limits.types = ['png']
  void sources.value[1].choose()
  expect(host.navigations[1]).toMatch(/types=png$/)
})

it('keeps the record sheet to the free places, and open until photos have come', async () => {
  const emit = vi.fn()
  const { open, isShown, sources: [files, album] } = mountPage(() => useSettingSelectFile(emit)).state
  // Room for two photos and no file, so the document entry shows the limit instead of opening a
  // page.
  await open(2, 0)
  files.choose()
  expect([toastTexts(), host.navigations, isShown.value]).toEqual([['最多只能上传5个文件！'], [], false])

  await open(2, 5)
  host.chosenImages = []
  await album.choose()
  expect([isShown.value, emit.mock.calls]).toEqual([true, []])
  host.chosenImages = ['/tmp/photo.png']
  // The second tap finds the first pick still running and returns at once, so the photos are
  // emitted only once.
  await Promise.all([album.choose(), album.choose()])
  expect([isShown.value, host.imageChoosers[1].count, emit.mock.calls]).toEqual([false, 2, [['chooseImage', PHOTOS]]])
})

it('bounds a pick by the last count that was given', async () => {
  const { setData, sources: [album] } = mountPage(() => useSelectFileOrder({ fileCountOrder: 9 }, vi.fn())).state
  // The first round falls back to the 9 of the props, the second sets 3, and the third leaves the
  // count out, which keeps 3.
  for (const data of [{ show: true }, { show: true, fileCountOrder: 3 }, { show: true }]) {
    setData(data)
    await album.choose()
  }
  expect(host.imageChoosers.map(chooser => chooser.count)).toEqual([9, 3, 3])
})

it('passes on the first message of the chooser page, for as long as the sheet lives', () => {
  const emit = vi.fn()
  const { unload } = mountPage(() => useSettingSelectFile(emit))
  const first = [{ url: '/files/1.pdf', name: '1.pdf', size: 1 }]
  // Only the first element of `data` is passed on, so the list with `2.pdf` is dropped; an empty
  // `data` gives an empty list.
  emitAppEvent('checkFile', { detail: { data: [first, [{ url: '/files/2.pdf' }]] } })
  emitAppEvent('checkFile', { detail: { data: [] } })
  unload()
  emitAppEvent('checkFile', { detail: { data: [first] } })
  expect(emit.mock.calls).toEqual([['changeFile', first], ['changeFile', []]])
})
