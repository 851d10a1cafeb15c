import type { KinshipRecord, PersonFacts } from '@/domain/membership/kin'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { RIGHTS_DOCUMENT } from '@/domain/membership/equity'
import { emptyPerson, personFrom, personProblem } from '@/domain/membership/kin'
import { useFormProblem } from '@/hooks/useFormProblem'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { openPage, readJsonQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

function read(document: typeof RIGHTS_DOCUMENT[keyof typeof RIGHTS_DOCUMENT], protocolType: string) {
  openPage('/setting/pages/equityAgreement/equityAgreementPage', { ...document, fromPage: 'affectionRedact', protocolType })
}
const readService = () => read(RIGHTS_DOCUMENT.SERVICE, 'userAgreement')
const readPrivacy = () => read(RIGHTS_DOCUMENT.PRIVACY, 'privacyAgreement')

export function useKinForm() {
  const query = usePageQuery()
  const person = ref<PersonFacts>({ ...emptyPerson(), relation: '' })
  /** Of the record that is edited. Without one a relative is added. */
  const id = ref<number>()
  const hasAgreed = ref(false)

  onLoad(() => {
    const { title, isUpdate, data, relation = '' } = query.value ?? {}
    if (title)
      uni.setNavigationBarTitle({ title })
    const record = isUpdate === 'true' ? readJsonQuery<KinshipRecord>(data) : undefined
    id.value = record?.id
    person.value = personFrom(record ?? {}, { relation })
  })

  onShow(() => {
    const read = storage.get('agreementRead')
    if (read?.userAgreementRead && read.privacyAgreementRead)
      hasAgreed.value = true
  })

  function tick() {
    if (storage.get('agreementRead')?.isRead)
      hasAgreed.value = !hasAgreed.value
    else
      readService()
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = personProblem(person.value) || (id.value || hasAgreed.value ? '' : '请勾选用户隐私协议！')
    if (problem)
      return tellProblem(problem)
    lock()
    const { updateAffection, addAffection } = ApiModel.setting
    await (id.value ? updateAffection({ id: id.value, ...person.value }) : addAffection({ ...person.value })).catch((failure) => {
      unlock()
      throw failure
    })
    toast(id.value ? '修改成功' : '添加成功', { icon: 'success' })
    goOn(leavePage)
  })

  return { person, change: (fields: Partial<PersonFacts>) => Object.assign(person.value, fields), isNew: computed(() => !id.value), hasAgreed, tick, readService, readPrivacy, save }
}
