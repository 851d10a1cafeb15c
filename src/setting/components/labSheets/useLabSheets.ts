import type { TumorOrder } from '@/domain/screening/order'
import type { PostedFile } from '@/features/files/hostedChooser'
import type { ChosenPhoto } from '@/features/files/sheets/useRecordPickers'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { ScreeningStatus, splitSheets } from '@/domain/screening/order'
import { emitAppEvent } from '@/events'
import { formatFileSize } from '@/features/files/fileInfo'
import { uploadPhotos } from '@/features/files/photos'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'

const MOST = 5
const REVIEW_FAILED = 2

interface Sheet {
  /** Only of a sheet that the back end has stored. */
  id?: number
  imageUrl: string
  name: string
  fileSize: string
  hasFailed?: boolean
}

export function useLabSheets({ order, isNew }: { order: TumorOrder, isNew: boolean }) {
  const stored = (isNew ? [] : order.images ?? []).map(({ id, imageUrl, name, fileSize, status }): Sheet =>
    ({ id, imageUrl: imageUrl ?? '', name: name ?? '', fileSize: fileSize ?? '', hasFailed: status === REVIEW_FAILED }))
  const split = splitSheets(stored)
  const pictures = ref(split.pictures)
  const pdfs = ref(split.pdfs)
  const areDeleted = ref(!isNew && order.status === ScreeningStatus.Finished && !stored.length)
  /** Stored sheets that the user has taken out. */
  const removedIds: number[] = []

  const canBeChanged = isNew || (order.status !== ScreeningStatus.SheetsRead && order.status !== ScreeningStatus.Finished)

  function addPhotos(photos: ChosenPhoto[]) {
    if (pictures.value.length >= MOST)
      return toast('最多选择五张图片')
    pictures.value = [...photos.map(({ tempFilePath }) => ({ imageUrl: tempFilePath, name: '', fileSize: '' })), ...pictures.value]
  }

  function addFiles(files: PostedFile[]) {
    if (pdfs.value.length >= MOST)
      return toast('最多选择五个文件')
    const added = files.filter(({ name }) => !pdfs.value.some(pdf => pdf.name === name))
    pdfs.value = [...added.map(({ url, path, name, size }) => ({ imageUrl: url || path || '', name, fileSize: formatFileSize(size) })), ...pdfs.value]
  }

  function remove(sheets: Sheet[], index: number) {
    const [{ id }] = sheets.splice(index, 1)
    if (id !== undefined)
      removedIds.push(id)
  }

  const isAdded = ({ id }: Sheet) => id === undefined

  const goOn = useWayOut()
  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!pictures.value.length && !pdfs.value.length)
      return toast('请上传检验单')
    lock()
    try {
      const photos = pictures.value.filter(isAdded)
      const addresses = await uploadPhotos(photos.map(({ imageUrl }) => imageUrl))
      if (addresses.length < photos.length)
        return unlock()
      const fileList = pdfs.value.filter(isAdded).map(({ imageUrl, name, fileSize }) => ({ imageUrl, name, fileSize, isUpload: true, isLocal: true }))
      await ApiModel.main.uploadChecked({ orderNo: order.orderNo, images: addresses.join(','), fileList })
    }
    catch (failure) {
      unlock()
      throw failure
    }
    // Only now: a save that fails must not have lost what it was to replace.
    await Promise.allSettled(removedIds.map(imageId => ApiModel.main.deleteAiImgIds({ imageId })))
    emitAppEvent('updateCancerList')
    goOn(leavePage, 0, '上传成功')
  })

  const dialog = ref<Modal>()
  const { trigger: deleteAll } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!await dialog.value?.showModal({ content: '删除后无法恢复，确定要删除检验单吗？' }))
      return
    lock()
    await ApiModel.main.deleteAiCancerImg({ orderNo: order.orderNo }).finally(unlock)
    toast('删除成功', { icon: 'success' })
    emitAppEvent('deleteChecked')
    emitAppEvent('deleteCheckedRecord')
    areDeleted.value = true
  })

  return {
    dialog,
    pictures,
    pdfs,
    areDeleted,
    canBeChanged,
    canDeleteAll: !isNew && order.status === ScreeningStatus.Finished,
    /** Where a paid order has no result yet, there is none to show. */
    remark: order.status === ScreeningStatus.Paid ? undefined : (order.images ?? []).find(sheet => sheet.remark)?.remark ?? '',
    room: computed(() => [MOST - pictures.value.length, MOST - pdfs.value.length] as const),
    addPhotos,
    addFiles,
    removePicture: (index: number) => remove(pictures.value, index),
    removePdf: (index: number) => remove(pdfs.value, index),
    save,
    deleteAll,
  }
}
