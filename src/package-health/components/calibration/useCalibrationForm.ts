import type { CalibrationKindName, ValueKey } from './checks'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { imgUrl } from '@/utils/envConfig'
import { leavePage } from '@/utils/leavePage'
import { numberToChineseOrdinal } from '@/utils/numbers'
import { openPage, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { checkReadings, NO_VALUES } from './checks'
import { calibrationKinds, withSeconds } from './kinds'
import { describeEstimate, toMinuteText } from './wording'

export type CalibrationFormState = ReturnType<typeof useCalibrationForm>['form']
export type CalibrationRow = CalibrationFormState['cards'][number]

/** `form` is for `CalibrationForm`, `dialog` for the page's `VarnPopup`. */
export function useCalibrationForm(kindName: CalibrationKindName) {
  const kind = calibrationKinds[kindName]
  const dialog = ref<Modal>()
  let userId: number | string = ''
  let isFromTaskList = false

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    userId = query.userId || storage.get('user-id') || ''
    isFromTaskList = Number.parseInt(query.formType ?? '') === 1
  })

  function newCard(ordinal: number) {
    const reading = reactive({ ...NO_VALUES, frequency: `第${numberToChineseOrdinal(ordinal)}次`, mearsureTime: '', tag: kind.tags?.[0] ?? '' })
    const { data: lastMearsureBean, load } = useLoaded(() => kind.loadEstimate({ userId, bpTime: withSeconds(reading.mearsureTime) }))
    return {
      reading,
      estimate: computed(() => lastMearsureBean.value && describeEstimate(kind, lastMearsureBean.value)),
      fill: (key: ValueKey | 'tag', text: string) => void (reading[key] = text),
      setTime(time: string) {
        reading.mearsureTime = toMinuteText(time)
        return load()
      },
    }
  }

  const firstCardAlone = () => [reactive(newCard(1))]
  const cards = ref(firstCardAlone())
  const hasRoom = computed(() => cards.value.length < kind.cardLimit)

  function addCard() {
    if (hasRoom.value)
      cards.value.push(reactive(newCard(cards.value.length + 1)))
    else
      toast(kind.limitText)
  }

  const openRecords = () => openPage(kind.recordPage, { userId })
  const openGuide = () => openPage('/package-health/pages/calib-guide/index', { imgUrl: `${imgUrl}/calibrationGuide/${kind.guidePicture}` })

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const { accepted, complaint, faultyCard } = checkReadings(kindName, cards.value.map(card => ({ ...card.reading })))
    if (complaint)
      tellProblem(complaint, faultyCard)
    if (!accepted.length)
      return

    lock()
    try {
      if (!await dialog.value?.showModal({ content: '请确保输入数据的准确性，确认是否提交？' }))
        return
      await kind.submit(userId, accepted)
    }
    catch (failure) {
      return console.warn('提交校准失败', failure)
    }
    finally {
      unlock()
    }

    cards.value = firstCardAlone()
    goOn(async () => {
      if (await dialog.value?.showModal({ content: `尊敬的用户您好，系统将在${kind.waitingTime}后完成${kind.name}校准，请您耐心等待！`, showCancel: false }))
        return isFromTaskList ? leavePage() : openRecords()
    }, 0, '校准已提交')
  })

  return { dialog, form: reactive({ kind, cards, hasRoom, addCard, openRecords, openGuide, submit }) }
}
