import type { SignOutcome } from '@/domain/services/signOrder'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { FREE } from '@/domain/services/signService'
import { buildSurveyAnswers, questionsIn, surveyItemsOf, surveyProblem } from '@/domain/services/signSurvey'
import { useSignOrder } from '@/features/services/useSignOrder'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useWayOut } from '@/hooks/useWayOut'
import { replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const SUCCESS_TEXTS = { free: '', covered: '签约成功', paid: '支付成功' }

export function useSignSurvey() {
  const query = usePageQuery()
  const userId = storage.get('userId')
  const user = readUserInfoBean()?.user
  const form = ref({ userName: user?.name ?? '', phone: user?.phone ?? '' })
  const serviceId = () => Number(query.value?.serviceId)

  const { data: items, status, load } = useLoaded(async () => {
    const { data } = await ApiModel.setting.getSignSurveys({ userId, type: 2, serviceId: serviceId() })
    return { data: surveyItemsOf(questionsIn(data)) }
  }, [])
  const isLoaded = () => status.value === 'loaded'
  onLoad(load)

  function problem() {
    if (!form.value.userName)
      return '请输入姓名'
    return form.value.phone ? surveyProblem(items.value) : '请输入手机号'
  }

  async function prepare() {
    const signer = { ...form.value, userId, idCard: '' }
    if (!items.value.length)
      return { ...signer, serviceId: serviceId(), answerId: null }
    const { data: answerId } = await ApiModel.setting.saveAnswer({ ...signer, surveyId: items.value[0].surveysId, questions: buildSurveyAnswers(items.value) })
    return { ...signer, serviceId: serviceId(), answerId }
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  function showResult({ status, haveProgramme, way }: SignOutcome) {
    if (SUCCESS_TEXTS[way])
      toast(SUCCESS_TEXTS[way], { icon: 'success' })
    goOn(() => replacePage('/setting/pages/signSeriveSuccess/signSeriveSuccessPage', { haveProgramme, status, id: serviceId(), userId }), 0, SUCCESS_TEXTS[way] ? '' : '签约服务已提交')
  }

  const { dialog, sign } = useSignOrder()
  async function submit() {
    // Without its survey nothing is ordered. When it brings questions, the user sees them first.
    if (!isLoaded()) {
      await load()
      if (!isLoaded() || items.value.length)
        return
    }
    const text = problem()
    if (text)
      return tellProblem(text)
    await sign({ serviceId: serviceId(), isFree: Number(query.value?.pricetype) === FREE, prepare, onSigned: showResult })
  }

  return { dialog, form, items, status, load, submit }
}
