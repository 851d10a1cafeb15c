// The two sheets that hand photos over unchecked and not uploaded, and pass on the files of the page `choseSysFile`.
import type { PostedFile } from '../hostedChooser'
import { nextTick, ref } from 'vue'
import { useAppEvent } from '@/hooks/useAppEvent'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { filesIn } from '../hostedChooser'
import { chooseImagesOrNone } from '../photos'
import { albumSource, documentSource } from './sources'

export interface ChosenPhoto { tempFilePath: string, size: number }

export interface PickerEvents {
  (name: 'chooseImage', photos: ChosenPhoto[]): void
  (name: 'changeFile', files: PostedFile[]): void
}

const ALBUM = '从手机相册选择'

function usePicker(emit: PickerEvents) {
  useAppEvent('checkFile', ({ detail }) => emit('changeFile', filesIn(detail.data[0])))

  /** Says whether any came. Without room the picker still opens: the page tells of its limit when a photo arrives. */
  async function choosePhotos(room: number) {
    const images = await chooseImagesOrNone(Math.max(1, room))
    if (images.length)
      emit('chooseImage', images.map(({ path, size }) => ({ tempFilePath: path, size })))
    return images.length > 0
  }

  return { isShown: ref(false), choosePhotos }
}

export function useSettingSelectFile(emit: PickerEvents) {
  const { isShown, choosePhotos } = usePicker(emit)
  let room = { images: 0, files: 0 }
  // The sheet stays open under the picker, where a double tap would start a second one.
  let isPicking = false

  async function open(imageCount: number, fileCount: number) {
    room = { images: imageCount, files: fileCount }
    isPicking = false
    isShown.value = false
    await nextTick()
    isShown.value = true
  }

  const sources = [
    documentSource('选择文件', () => {
      isShown.value = false
      if (room.files > 0)
        openPage('/setting/component/select-file/choseSysFile')
      else
        toast('最多只能上传5个文件！')
    }),
    albumSource(ALBUM, async () => {
      if (isPicking)
        return
      isPicking = true
      if (await choosePhotos(room.images))
        isShown.value = false
      isPicking = false
    }),
  ]

  return { isShown, sources, open }
}

export function useSelectFileOrder(props: { fileCountOrder: number }, emit: PickerEvents) {
  const { isShown, choosePhotos } = usePicker(emit)
  let room: number | undefined

  /** What is left out stays as it was. */
  function setData({ show, fileCountOrder }: { show?: boolean, fileCountOrder?: number }) {
    isShown.value = show ?? isShown.value
    room = fileCountOrder ?? room
  }

  const sources = [albumSource(ALBUM, () => {
    isShown.value = false
    return choosePhotos(room ?? props.fileCountOrder)
  })]

  return { isShown, sources, setData }
}
