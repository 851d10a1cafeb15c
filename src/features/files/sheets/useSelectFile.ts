/*
 * Builds the entries of a file sheet and ties each to a selector. A tap closes the sheet, runs the
 * selector with the limits of that moment and hands on the files, unless there are none. The
 * platform and the allowed types decide which entries are offered.
 */
import type { SelectedFile } from '../selectFiles/SelectedFile'
import { computed } from 'vue'
import { getPhoneProfile } from '#phone/profile'
import { BrowserFileSelector } from '../selectFiles/BrowserFileSelector'
import { FileSelector } from '../selectFiles/FileSelector'
import { ImageFileSelector } from '../selectFiles/ImageFileSelector'
import { SystemFileSelector } from '../selectFiles/SystemFileSelector'
import { albumSource, documentSource } from './sources'

interface Limits {
  maxCount?: number
  maxImgCount?: number
  maxFileCount?: number
  maxSize?: number
  autoUpload: boolean
  types: readonly string[]
}

/** The entries of `SelectFile`'s sheet. */
export function useSelectFile(limits: Limits, on: { close: () => void, selected: (files: SelectedFile[]) => void }) {
  function choosing(select: (limits: Limits) => Promise<SelectedFile[]>) {
    return async () => {
      // Comes before the picker, so the sheet is closed even when nothing is chosen.
      on.close()
      const files = await select(limits)
      if (files.length)
        on.selected(files)
    }
  }

  const browser = documentSource('选择文件', choosing(options => new BrowserFileSelector(options).select()))
  // With `||`, a picture limit of 0 falls back to `maxCount` just as a missing one does.
  const album = albumSource('从相册中选择', choosing(({ maxImgCount, maxCount, maxSize, autoUpload }) =>
    ImageFileSelector.select({ maxCount: maxImgCount || maxCount, maxSize, autoUpload, sourceType: ['album'] })))
  // `autoUpload` is not passed, as the files of this selector arrive already uploaded.
  const phone = documentSource('从手机文件中选择', choosing(({ maxFileCount, maxCount, maxSize, types }) =>
    SystemFileSelector.select({ maxCount: maxFileCount || maxCount, maxSize, types })))

  return computed(() => {
    if (getPhoneProfile().isWebBuild)
      return [browser]
    // An empty `types` allows pictures too, so the album is then offered.
    return FileSelector.includedImageTypes(limits.types) ? [album, phone] : [phone]
  })
}
