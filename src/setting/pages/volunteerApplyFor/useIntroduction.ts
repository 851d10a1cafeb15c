import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useVolunteerDocuments } from '@/features/membership/useVolunteerDocuments'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageQuery } from '@/hooks/usePageQuery'
import { buildUrl, openPage, openPageWith } from '@/utils/route'
import { toast } from '@/utils/toast'

/** The answer of the page on which both documents are signed. */
interface SignedDocuments { isRead: boolean, isSelect: boolean, agreementTempUrl: string, commitmentTempUrl: string }

export function useIntroduction() {
  const query = usePageQuery()
  const applicant = () => {
    const { idCard, realName, relation } = query.value ?? {}
    return { idCard, realName, relation }
  }

  const { data: introduction, status, load } = useLoaded(() => ApiModel.setting.getVolunteerInfo({}))
  onLoad(load)
  const { withDocuments } = useVolunteerDocuments(() => ApiModel.setting.getAgreementList({ idCard: applicant().idCard }))

  const signed = ref<SignedDocuments>()
  const isTicked = ref(false)

  function take(answer: SignedDocuments) {
    signed.value = answer.isRead ? answer : undefined
    isTicked.value = answer.isSelect
  }

  const read = (index: number) => withDocuments(data => openPage('/setting/pages/readVolunteerAgreement/readVolunteerAgreementPage', { data, index, ...applicant() }, { documentsSigned: take }))

  function tick() {
    if (signed.value)
      isTicked.value = !isTicked.value
    else
      read(0)
  }

  /** False when the documents have to be read first. */
  function join() {
    if (!signed.value)
      return false
    const { agreementTempUrl, commitmentTempUrl } = signed.value
    if (isTicked.value)
      openPageWith(buildUrl('/setting/pages/uploadingVolunteerMaterial/uploadingVolunteerMaterialPage', { ...applicant(), quitIndex: 2 }), 'sendImagePaths', { agreementTempUrl, commitmentTempUrl })
    else
      toast('请勾选志愿者服务协议和兼职人员任职承诺书')
    return true
  }

  return { introduction, status, load, isTicked, read, tick, join }
}
