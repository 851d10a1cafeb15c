import { presentTimeOn } from '@/domain/clockIn/entries'
import { findMeal, MOST_MEAL_PHOTOS } from '@/domain/clockIn/meals'
import { usePhotoDraft } from '@/features/files/usePhotoDraft'
import { RESULT_PAGE } from '@/health/components/clockIn/clockInLinks'
import { useWayOut } from '@/hooks/useWayOut'
import { readJsonQuery, replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { useMealForm } from '../addMealExplain/useMealForm'

const EDIT_PAUSE_MS = 2000

function pathsIn(tempFiles: string | undefined) {
  const files = readJsonQuery<({ tempFilePath?: string } | null)[]>(tempFiles)
  return Array.isArray(files) ? files.flatMap(file => file?.tempFilePath || []) : []
}

export function usePhotoMeal() {
  const { paths: photos, setStored, addLocal, pick, remove, upload } = usePhotoDraft(MOST_MEAL_PHOTOS)
  const goOn = useWayOut()

  const { form, dialog } = useMealForm({
    open(query, record) {
      if (!record) {
        addLocal(pathsIn(query.tempFiles))
        return { mealType: 0, time: presentTimeOn(query.date) }
      }
      setStored(record.imageList ?? [])
      return { mealType: findMeal(record.mealType)?.type ?? 0, time: record.createTime || record.time || '' }
    },
    lastComplaint: () => !photos.value.length && '请至少上传一张食物图片',
    async content() {
      const imageList = await upload()
      return imageList && { imageList }
    },
    leave({ isEdit, result, content }) {
      const showResult = () => replacePage(RESULT_PAGE, { ...result, foodImageList: content.imageList })
      if (!isEdit)
        return goOn(showResult, 0, '打卡成功')
      goOn(() => {
        toast('修改成功', { icon: 'success' })
        showResult()
      }, EDIT_PAUSE_MS, '修改成功')
    },
  })

  return { form, dialog, photos, addPhotos: pick, removePhoto: remove }
}
