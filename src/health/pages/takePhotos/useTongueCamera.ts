import type { PageQuery } from '@/utils/route'
import { computed, ref } from 'vue'
import { emitAppEvent } from '@/events'
import { pickPhotos } from '@/features/files/photos'
import { useShutter } from '@/health/components/camera/useShutter'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { checkCameraPermission } from '@/utils/permissionNew/checks'
import { replacePage } from '@/utils/route'
import { toast } from '@/utils/toast'

export const PREVIEW_ID = 'tongue-camera-preview'
export const BAR_RPX = 400

/** The page has slid in by then. */
const PREVIEW_DELAY_MS = 800
const HINT_MS = 5000
const HAND_ON_MS = 1100
/** The second tap of a shaky finger must not take the next photo. */
const PAUSE_MS = 1000

/** The query's `shootingDirection`. */
const BOTH = 0
const TOP = 1
const UNDER = 2

const directionIn = (text = '') => [TOP, UNDER].find(direction => direction === Number.parseInt(text)) ?? BOTH

/** Takes the photos of a tongue, on a live preview or with the system's camera. */
export function useTongueCamera({ query, isLive }: { query: PageQuery, isLive?: boolean }) {
  const direction = directionIn(query.shootingDirection)
  const photos = ref<string[]>([])
  const isUnder = computed(() => direction === UNDER || (direction === BOTH && photos.value.length > 0))
  const isDone = computed(() => photos.value.length === (direction === BOTH ? 2 : 1))
  const showsHint = ref(!query.shootingDirection || !query.isEdit || query.isEdit === 'false')
  const isReady = ref(!isLive)
  const isRefused = ref(false)
  const shutter = useShutter()
  const { after } = usePageTimer()
  const goOn = useWayOut()

  async function openCamera() {
    isRefused.value = !await checkCameraPermission().catch(() => false)
    // Not when the user has left meanwhile.
    after(0, () => {
      if (!isRefused.value)
        shutter.startPreview({ viewId: PREVIEW_ID, barRpx: BAR_RPX, facing: 'front', quality: 'FHD' })
      isReady.value = true
    })
  }

  /** A phone's preview would cover the hint, so it starts only now. */
  function closeHint() {
    if (showsHint.value && isLive)
      openCamera()
    showsHint.value = false
  }

  if (showsHint.value)
    after(HINT_MS, closeHint)
  else if (isLive)
    after(PREVIEW_DELAY_MS, openCamera)

  function handOn() {
    const [upImg, downImg] = photos.value
    const { userName, age, sex, orderNo, isFirst = '' } = query
    if (Number.parseInt(isFirst) === 0)
      return replacePage('/health/pages/chooseTongeImage/chooseTongeImage', { userName, age, sex, orderNo, upImg, downImg })
    emitAppEvent('updateImg', { upImg, downImg })
    leavePage()
  }

  function keep(path: string) {
    toast(isUnder.value ? '舌下拍照成功' : '舌面拍照成功', { icon: 'success' })
    photos.value.push(path)
    if (direction === BOTH)
      return isDone.value && goOn(handOn, HAND_ON_MS)
    emitAppEvent('shootingDirection', direction === TOP ? { upImg: path, shootingDirection: TOP } : { downImg: path, shootingDirection: UNDER })
    goOn(leavePage)
  }

  const { trigger: take } = useSubmitGuard(async ({ lock, unlock }, source: () => Promise<string | undefined>) => {
    if (showsHint.value || !isReady.value || isDone.value)
      return
    lock()
    const path = await source()
    if (!path)
      return unlock()
    after(0, () => keep(path))
    after(PAUSE_MS, unlock)
  })

  return {
    isUnder,
    showsHint,
    isRefused,
    canFlip: shutter.isLive,
    closeHint,
    /** Once the camera was refused, the shutter asks for it again. */
    shoot: () => isRefused.value ? openCamera() : take(shutter.shoot),
    pickFromAlbum: () => take(async () => (await pickPhotos(1, { anySize: true, sources: ['album'] }))[0]),
    flip: shutter.flip,
  }
}
