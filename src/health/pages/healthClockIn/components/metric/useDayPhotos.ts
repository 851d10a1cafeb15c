import { computed, reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { clockInTimeOn } from '@/domain/clockIn/entries'
import { BodyPhotoType } from '@/domain/scale/latestWeight'
import { pickPhotos, uploadPhotos } from '@/features/files/photos'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'

export const MAX_PHOTOS = 5

/** A person's body-shape photos of one day. */
export function useDayPhotos(userId: number) {
  const fileType = BodyPhotoType.Front
  const { answer, status, choose, reload } = usePeriodAnswer(async (day: string) => {
    const { data } = await ApiModel.main.findHealthFileList({ fileType, userId, dates: day })
    return { day, photos: data ?? [] }
  })

  const { trigger: add } = useSubmitGuard(async ({ lock, unlock }) => {
    const { day, photos } = answer.value!
    // Not locked yet: a browser may never tell that its picker was closed.
    const paths = await pickPhotos(MAX_PHOTOS - photos.length, { anySize: true })
    lock()
    try {
      const addresses = await uploadPhotos(paths)
      if (!addresses.length)
        return
      await ApiModel.main.addClockInFile({ fileType, time: clockInTimeOn(day), userId, files: addresses.map(imageUrl => ({ imageUrl })) })
      await reload()
    }
    catch (failure) {
      console.warn('保存图片失败', failure)
    }
    finally {
      unlock()
    }
  })

  const { trigger: remove } = useSubmitGuard(async ({ lock, unlock }, index: number) => {
    const { id } = answer.value!.photos[index]
    lock()
    try {
      await ApiModel.main.deleteHealthCheckFiles({ ids: id })
      if (answer.value?.photos.some(photo => photo.id === id))
        answer.value = { ...answer.value, photos: answer.value.photos.filter(photo => photo.id !== id) }
    }
    catch (failure) {
      console.warn('删除图片失败', failure)
    }
    finally {
      unlock()
    }
  })

  return reactive({ addresses: computed(() => answer.value?.photos.map(photo => photo.imageUrl)), status, choose, reload, add, remove })
}
