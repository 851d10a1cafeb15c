/*
 * Holds the two photos of a tongue order, from above and of the underside, until they are
 * submitted. They come from the order, from the props, from the album or by events from the camera
 * page, and each new source replaces the last. Submitting uploads what is still local, then sends
 * both addresses with the person's data, and finally tells the other pages and the caller.
 */
import type { TongueOrder } from '@/domain/tongue/order'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { hasTongueOrderFailed } from '@/domain/tongue/order'
import { emitAppEvent } from '@/events'
import { pickPhotos, uploadPhotos } from '@/features/files/photos'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

export interface PhotoStepProps {
  /** Before the first photos are sent, only what the user has typed. */
  order: Partial<TongueOrder>
  /** For the first submission: from above, then the underside. */
  taken?: string[]
}

/** As the camera page counts them. */
export type Side = 1 | 2

/**
 * A photo already on the server has an address in `shown` and an empty `local`. A new one has its
 * path in both.
 */
interface Photo {
  shown: string
  /** Set for a photo that is still to be uploaded. */
  local: string
}

export function usePhotoStep(props: PhotoStepProps, onSubmitted: (orderNo: string) => void) {
  const top = ref<Photo>({ shown: '', local: '' })
  const under = ref<Photo>({ shown: '', local: '' })
  const photoOf = (side: Side) => side === 1 ? top : under
  // Without a path both fields are emptied, which is how a photo is removed.
  const setLocal = (side: Side, path = '') => photoOf(side).value = { shown: path, local: path }

  const hasFailed = computed(() => !props.taken && hasTongueOrderFailed({ status: props.order.status ?? 0 }))

  // Runs at once and whenever the order is replaced by another object, which also drops photos
  // chosen meanwhile. With `taken` given, the order's own addresses are ignored.
  watch(() => props.order, ({ imageUrl, backImageUrl }) => {
    if (props.taken) {
      setLocal(1, props.taken[0])
      setLocal(2, props.taken[1])
    }
    else {
      top.value = { shown: imageUrl ?? '', local: '' }
      under.value = { shown: backImageUrl ?? '', local: '' }
    }
  }, { immediate: true })

  // Sets both sides, so a side without a path in the event is emptied.
  useAppEvent('updateImg', ({ upImg, downImg }) => {
    setLocal(1, upImg)
    setLocal(2, downImg)
  })
  useAppEvent('shootingDirection', photo => photo.shootingDirection === 1 ? setLocal(1, photo.upImg) : setLocal(2, photo.downImg))

  async function pick(side: Side) {
    const [path] = await pickPhotos(1)
    // When nothing was picked, the photo already there stays.
    if (path)
      setLocal(side, path)
  }

  /** Both photos, or one. */
  function retake(side?: Side) {
    const { orderNo, userName, age, sex } = props.order
    const aim = side ? { isFirst: 0, shootingDirection: side, isEdit: true } : { isFirst: 1 }
    openPage('/health/pages/takePhotos/takeAppPhotos', { userName, age, sex, orderNo, ...aim })
  }

  async function uploadNewPhotos() {
    const fresh = [top, under].filter(photo => photo.value.local)
    const addresses = await uploadPhotos(fresh.map(photo => photo.value.local), { maskTitle: '图片上传中' })
    // Addresses come in the order of `fresh`, not of the sides: if only the underside is new, the
    // first address is its own. `local` stays set, so a retry uploads the photo again.
    fresh.forEach((photo, index) => addresses[index] && (photo.value.shown = addresses[index]))
    return addresses.length === fresh.length
  }

  // After a success it stays locked: the next step takes its place.
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    // Both checks come before the lock, so a missing photo leaves the button usable.
    if (!top.value.shown)
      return toast('请重新选择舌面照片')
    if (!under.value.shown)
      return toast('请重新选择舌下照片')
    lock()
    try {
      // Must be done before the update, which sends `shown`: until then that is a path on the
      // phone. When an address is missing, the step unlocks and sends nothing.
      if (!await uploadNewPhotos())
        return unlock()
      const { orderNo = '', userName, realName, age, sex } = props.order
      await ApiModel.main.updateTongueInfo({ orderNo, sex: sex ?? '', age: age || '', realName: userName ?? realName ?? '', imageUrl: top.value.shown, backImageUrl: under.value.shown })
      toast('提交成功', { icon: 'success', duration: 1000 })
      emitAppEvent('tongue-submitted', { orderNo })
      onSubmitted(orderNo)
    }
    catch (failure) {
      // Unlocks for another try, and passes the failure on to whoever called submit.
      unlock()
      throw failure
    }
  })

  return { top, under, hasFailed, pick, remove: (side: Side) => setLocal(side), retake, submit }
}
