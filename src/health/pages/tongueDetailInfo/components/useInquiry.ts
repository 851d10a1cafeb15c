import type { TongueOrder } from '@/domain/tongue/order'
import { computed, getCurrentInstance, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { tongueAnswers, tongueQuestions } from '@/domain/tongue/inquiry'
import { TongueOrderStatus } from '@/domain/tongue/order'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

const WITHOUT_QUESTIONS: number[] = [TongueOrderStatus.PhotosRejected, TongueOrderStatus.JudgingPhotos, TongueOrderStatus.Failed, TongueOrderStatus.MakingReport]

export function useInquiry(props: { order: TongueOrder }, onSubmitted: () => void) {
  const questions = ref(tongueQuestions(props.order))

  const isFinished = computed(() => props.order.status === TongueOrderStatus.Finished)
  /** What stands in place of the questions. */
  const notice = computed(() => {
    if (questions.value.length && !WITHOUT_QUESTIONS.includes(props.order.status))
      return ''
    return isFinished.value ? '预判成功，您无需问诊' : '舌诊预判中，请耐心等待'
  })

  const component = getCurrentInstance()?.proxy
  const scrollTop = ref(0)

  /** Not `useFormProblem`: the questions scroll within their step, not with the page. */
  function showFirstOpen() {
    const index = questions.value.findIndex(({ answer }) => !answer)
    uni.createSelectorQuery().in(component).selectAll('.inquiry-question').boundingClientRect((found) => {
      const cards = found as { top: number }[]
      const offset = cards[index].top - cards[0].top
      // An unchanged offset would not move what the user has scrolled since.
      scrollTop.value = offset === scrollTop.value ? offset + 0.1 : offset
    }).exec()
  }

  const { trigger: submit, locked: isSent } = useSubmitGuard(async ({ lock, unlock }) => {
    const inquiryAnswers = tongueAnswers(questions.value)
    if (!inquiryAnswers) {
      showFirstOpen()
      return toast('请作答所有问题再提交')
    }
    // After a success it stays locked until the order has gone on: the answers are final.
    lock()
    await ApiModel.main.submitTongueInquiry({ outId: props.order.orderNo, inquiryAnswers }).catch((failure) => {
      unlock()
      throw failure
    })
    toast('提交成功', { icon: 'success', duration: 1000 })
    emitAppEvent('tongue-submitted', { orderNo: props.order.orderNo })
    onSubmitted()
  })

  watch(() => props.order, (order) => {
    questions.value = tongueQuestions(order)
    isSent.value = false
  })

  return { questions, notice, scrollTop, isOpen: computed(() => !notice.value && !isFinished.value && !isSent.value), submit }
}
