import type { MutualAidApplication, PersonFacts } from '@/domain/membership/kin'
import type { ListedFile } from '@/features/files/fileInfo'
import { reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { emptyPerson, personProblem } from '@/domain/membership/kin'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'

const SUCCESS_MS = 1040

type AidForm = Omit<MutualAidApplication, 'fileList'>

function aidProblem({ realName, relation, phone, idCard, province, city, district, cooperationReason, thingHappened, amount }: AidForm) {
  return personProblem({ realName, relation, phone, idCard })
    || (!cooperationReason.trim() && '请输入救助原因')
    || personProblem({ province, city, district })
    || (!thingHappened.trim() && '请输入事情经过')
    || (!(Number(amount) > 0) && '请输入申请救助金额')
}

const listed = ({ path, name }: ListedFile) => ({ imageUrl: path, name, fileType: /\.pdf$/i.test(name) ? 2 : 1 } as const)

export function useAidApplication() {
  const form = reactive<AidForm>({ ...emptyPerson(), relation: '', cooperationReason: '', thingHappened: '', amount: '' })
  const files = ref<ListedFile[]>([])

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit, locked } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = aidProblem(form)
    if (problem)
      return tellProblem(problem)
    lock()
    const answer = await ApiModel.setting.submitMutualApply({ ...form, fileList: files.value.map(listed) }).catch(failure => console.warn('申请失败', failure))
    if (!answer)
      return unlock()
    toast('申请成功', { icon: 'success', duration: 1000 })
    goOn(leavePage, SUCCESS_MS)
  })

  return { form, change: (fields: Partial<PersonFacts>) => Object.assign(form, fields), files, submit, locked }
}
