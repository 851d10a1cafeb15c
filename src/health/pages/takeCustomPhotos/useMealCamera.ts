import { computed, onMounted, ref } from 'vue'
import { emitAppEvent } from '@/events'
import { PHOTO_FORM_PAGE, photoFormQuery } from '@/features/clockIn/meals'
import { checkPhotoSizes, pickPhotos } from '@/features/files/photos'
import { useShutter } from '@/health/components/camera/useShutter'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageQuery } from '@/hooks/usePageQuery'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useQueryDay } from '@/hooks/useQueryDay'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { replacePage } from '@/utils/route'

export const PREVIEW_ID = 'meal-camera-preview'
export const BAR_RPX = 305
const LAYOUT_MS = 100

export function useMealCamera({ isLive }: { isLive: boolean }) {
  const query = usePageQuery()
  const day = useQueryDay()
  const maxCount = computed(() => Math.max(1, Number.parseInt(query.value?.maxCount ?? '') || 1))
  const isReady = ref(!isLive)
  let isDone = false
  const shutter = useShutter()

  const { after } = usePageTimer()
  const goOn = useWayOut()
  if (isLive) {
    onMounted(() => after(LAYOUT_MS, () => {
      shutter.startPreview({ viewId: PREVIEW_ID, barRpx: BAR_RPX, facing: 'back', quality: 'HD' })
      isReady.value = true
    }))
  }
  onOwnerEnd(() => isDone = true)

  function handOn(pictures: string[]) {
    const paths = pictures.filter(Boolean)
    if (!paths.length || isDone)
      return
    const { userId } = query.value ?? {}
    if (userId)
      return goOn(() => replacePage(PHOTO_FORM_PAGE, photoFormQuery({ userId: Number(userId), date: day.value }, paths)))
    // The second shot of a double tap must not close another page.
    isDone = true
    emitAppEvent('chooseImg', { imgUrl: paths[0] })
    goOn(leavePage)
  }

  async function shoot() {
    if (isReady.value)
      handOn(await checkPhotoSizes([await shutter.shoot()].filter(Boolean)))
  }

  return { isReady, shoot, pickFromAlbum: async () => handOn(await pickPhotos(maxCount.value, { sources: ['album'] })) }
}
