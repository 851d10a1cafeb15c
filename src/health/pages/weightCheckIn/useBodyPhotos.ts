import type { Ref } from 'vue'
import type { LatestWeightDetail } from '@/domain/scale/latestWeight'
import { computed, reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { BodyPhotoType } from '@/domain/scale/latestWeight'
import { ImageFileSelector } from '@/features/files/selectFiles/ImageFileSelector'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { formatNow } from '@/utils/DateUtils'
import { pictureOf } from './weightLook'

const SIDES = [
  { name: '正面', fileType: BodyPhotoType.Front, urlField: 'frontUrl', idField: 'frontId', placeholder: pictureOf('bodily_form_full_face_photo') },
  { name: '侧面', fileType: BodyPhotoType.Side, urlField: 'backUrl', idField: 'backId', placeholder: pictureOf('bodily_form_profile') },
] as const

export type BodyPhotoTile = typeof SIDES[number] & { url?: string | null, id?: number | null }

/** The front and the side photo, which come with the latest weight. */
export function useBodyPhotos(userId: Ref<number>, detail: Ref<LatestWeightDetail | undefined>, reload: () => unknown) {
  // Kept apart from the detail, which is loaded anew when the picker gives the page back.
  const beingSaved = reactive<Partial<Record<BodyPhotoType, string>>>({})
  const tiles = computed(() => SIDES.map((side): BodyPhotoTile => ({
    ...side,
    url: beingSaved[side.fileType] ?? detail.value?.[side.urlField],
    id: detail.value?.[side.idField],
  })))

  /** The tile is right even if the reload fails. */
  function showSaved({ urlField, idField }: BodyPhotoTile, url: string | null) {
    detail.value = { ...detail.value, [urlField]: url, [idField]: null }
    reload()
  }

  async function openOrTake(tile: BodyPhotoTile) {
    const { url, fileType } = tile
    if (url)
      return void uni.previewImage({ urls: [url], current: url })
    const [file] = await ImageFileSelector.select({ autoUpload: true, maxCount: 1, sourceType: ['album', 'camera'] })
    if (!file)
      return
    beingSaved[fileType] = file.path
    try {
      await ApiModel.main.addClockInFile({ fileType, time: formatNow('YYYY-MM-DD HH:mm:ss'), userId: userId.value, files: [{ imageUrl: file.path }] })
      showSaved(tile, file.path)
    }
    catch (failure) {
      console.warn('保存体型图失败', failure)
    }
    finally {
      delete beingSaved[fileType]
    }
  }

  const { trigger: remove } = useSubmitGuard(async ({ lock, unlock }, tile: BodyPhotoTile) => {
    lock()
    try {
      await ApiModel.main.deleteHealthCheckFiles({ ids: tile.id! })
      showSaved(tile, null)
    }
    catch (failure) {
      console.warn('删除体型图失败', failure)
    }
    finally {
      unlock()
    }
  })

  return reactive({ tiles, openOrTake, remove })
}
