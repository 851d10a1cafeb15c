import type { HealthManageCard } from '@/domain/clockIn/clockIn'
import { onLoad } from '@dcloudio/uni-app'
import { ref, watch } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { cardPictureOf } from '@/features/clockIn/cardPictures'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { imgUrl } from '@/utils/envConfig'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'

const LEAVE_AFTER_MS = 1500

/** Goes back to the back end as it came, with what the page has added. */
export interface EditedCard extends HealthManageCard {
  uid: number
  cardImg: string
}

function editedCardOf(card: HealthManageCard): EditedCard {
  return { ...card, uid: card.cardType, cardImg: `${imgUrl}/WeChat/newImage/${cardPictureOf(card.cardType)}` }
}

/** Which clock-in cards the health tab shows, and in which order. */
export function useCardEditor() {
  const { data: cards, status, load } = useLoaded(() => ApiModel.main.getUserHealthCardByParam().catch((failure) => {
    console.error('获取健康管理卡片失败:', failure)
    return toastFailure('获取数据失败')(failure)
  }))
  onLoad(load)

  const added = ref<EditedCard[]>([])
  const addable = ref<EditedCard[]>([])
  watch(cards, (loaded) => {
    added.value = loaded?.myList?.map(editedCardOf) ?? []
    addable.value = loaded?.otherList?.map(editedCardOf) ?? []
  })

  const goOn = useWayOut()
  // Locked until the page has left: a second save would go back twice.
  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!added.value.length)
      return toast('请至少保留1个工具')
    lock()
    await ApiModel.main.saveUserHealthCard(added.value).catch((failure) => {
      unlock()
      throw failure
    })
    emitAppEvent('refresh-health-manageList')
    toast('设置成功', { icon: 'success' })
    goOn(leavePage, LEAVE_AFTER_MS)
  })

  const without = (list: EditedCard[], { uid }: EditedCard) => list.filter(card => card.uid !== uid)

  // While the list is being saved a change would look saved, and not be.
  function sort(sorted: EditedCard[]) {
    if (!isSaving.value)
      added.value = sorted
  }

  function add(card: EditedCard) {
    if (isSaving.value)
      return
    addable.value = without(addable.value, card)
    added.value = [...without(added.value, card), card]
  }

  function remove(card: EditedCard) {
    if (isSaving.value)
      return
    if (added.value.length <= 1)
      return toast('最少保留一张卡片哦！')
    added.value = without(added.value, card)
    addable.value = [...without(addable.value, card), card]
  }

  return { status, load, added, addable, sort, add, remove, save }
}
