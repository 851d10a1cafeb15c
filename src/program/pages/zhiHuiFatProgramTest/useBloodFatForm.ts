import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { bloodFatCaps } from '@/domain/records/entryFields'
import { useFormProblem } from '@/hooks/useFormProblem'
import { usePresentTime } from '@/hooks/usePresentTime'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { holdsNumber } from '@/utils/cleanNumber'
import { formatNow } from '@/utils/DateUtils'
import { replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

interface Lipid {
  key: 'tc' | 'tg' | 'hdl' | 'ldl'
  label: string
  /** What the user is asked for when it is missing. */
  name: string
  max: number
  /** While typing, and when it is sent. The last one is only checked then. */
  typingNotice?: string
  notice: string
}

export const LIPIDS: Lipid[] = [
  { key: 'tc', label: '总胆固醇(TC)', name: '总胆固醇', max: bloodFatCaps.tc, typingNotice: '数值不超过30.0mmol/L', notice: '总胆固醇数值不超过30.0mmol/L' },
  { key: 'tg', label: '甘油三酯(TG)', name: '甘油三酯', max: bloodFatCaps.tg, typingNotice: '数值不超过100mmol/L', notice: '甘油三酯数值不超过100.0mmol/L' },
  { key: 'hdl', label: '高密度脂蛋白(HDL-C)', name: '高密度脂蛋白', max: bloodFatCaps.hdl, typingNotice: '数值不超过5.0mmol/L', notice: '高密度数值不超过5.0mmol/L' },
  { key: 'ldl', label: '低密度脂蛋白(LDL-C)', name: '低密度脂蛋白', max: bloodFatCaps.ldl, notice: '低密度脂蛋白数值不超过30mmol/L' },
]

const REPORT_PAUSE_MS = 2000

function blankForm() {
  const { name, sex, age, phone } = readUserInfoBean()?.user ?? {}
  return { realName: name ?? '', sex: Number(sex) || 0, age: String(age ?? ''), phone: phone ?? '', tc: '', tg: '', hdl: '', ldl: '' }
}

type Form = ReturnType<typeof blankForm> & { checkTime: string }

function problemOf(form: Form) {
  const [ldl] = LIPIDS.slice(-1)
  const missing = ({ key, name }: Lipid) => holdsNumber(form[key]) ? '' : `请输入${name}`
  return (!form.realName && '请输入姓名')
    || (!form.age && '请输入年龄')
    || (!form.phone && '请输入电话')
    || LIPIDS.slice(0, -1).map(missing).find(Boolean)
    || (!form.checkTime && '请选择检查时间')
    || missing(ldl)
    || LIPIDS.find(({ key, max }) => Number(form[key]) > max)?.notice
}

export function useBloodFatForm() {
  const { time: checkTime } = usePresentTime(() => formatNow('YYYY-MM-DD HH:mm:ss'))
  const form = ref({ ...blankForm(), checkTime })
  const isPickingTime = ref(false)
  const isGenerating = ref(false)
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  function enter({ key, max, typingNotice }: Lipid, text: string) {
    form.value[key] = text
    if (typingNotice && Number(text) > max)
      toast(typingNotice)
  }

  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = problemOf(form.value)
    if (problem)
      return tellProblem(problem)
    const { realName, sex, age, phone, checkTime, tc, tg, hdl, ldl } = form.value
    lock()
    isGenerating.value = true
    try {
      const { data: id } = await ApiModel.programNet.submitBooldFatDisease({ type: 1, realName, sex: sex || null, age, phone, checkTime, dataValue: JSON.stringify({ tc, tg, hdl, ldl }) })
      goOn(() => replacePage('/program/pages/zhiHuiTestReport/zhiHuiTestReport', { id }), REPORT_PAUSE_MS, '提交成功')
    }
    catch (failure) {
      isGenerating.value = false
      unlock()
      throw failure
    }
  })

  return { form, isPickingTime, isGenerating, enter, submit }
}
