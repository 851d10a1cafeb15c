import type { VolunteerApplication } from '@/domain/membership/volunteers'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { SELF } from '@/domain/membership/kin'
import { useVolunteerPapers } from '@/features/membership/useVolunteerPapers'
import { useOpener } from '@/hooks/useOpener'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { imgUrl } from '@/utils/envConfig'
import { leavePages } from '@/utils/leavePage'
import { readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

const SUCCESS_MS = 1040
const OWN_PICTURES = ['idCardPortrait', 'idCardNationalEmblem', 'userPhoto'] as const
const AGREEMENT_SIGNATURES = ['serviceSignUrl', 'commitmentSignUrl'] as const

export function useMaterials() {
  const applicant = reactive({ realName: '', idCard: '', relation: SELF as string })
  const { slots, tellProblem, take, pictureProblem, upload, placeholders, ...papers } = useVolunteerPapers(() => applicant.idCard)
  let pagesToLeave = 1

  const opener = useOpener()
  onLoad((raw) => {
    opener.hear('sendImagePaths', ({ agreementTempUrl, commitmentTempUrl }) => {
      slots.put('serviceSignUrl', agreementTempUrl)
      slots.put('commitmentSignUrl', commitmentTempUrl)
    })
    const query = readQuery(raw)
    const application = readJsonQuery<VolunteerApplication>(query.data)
    const { realName = '', relation } = application ?? query
    Object.assign(applicant, { realName, idCard: query.idCard ?? '', relation: relation || SELF })
    pagesToLeave = Number(query.quitIndex) || 1
    if (application)
      take(application)
  })

  function removePicture(name: string) {
    slots.remove(name)
    if (name === 'userPhoto')
      placeholders.value.userPhoto = `${imgUrl}/WeChat/images/ic_portrait.png`
  }

  const problem = computed(() => pictureProblem(OWN_PICTURES))

  const goOn = useWayOut()
  const { trigger: submit, locked } = useSubmitGuard(async ({ lock, unlock }) => {
    if (problem.value)
      return tellProblem(problem.value)
    lock()
    const addresses = await upload([...OWN_PICTURES, ...AGREEMENT_SIGNATURES])
    const answer = addresses && await ApiModel.setting.applyVolunteer({ ...applicant, ...addresses }).catch(failure => console.warn('提交失败', failure))
    if (!answer)
      return unlock()
    toast('提交成功,待审核', { icon: 'success', duration: 1000 })
    goOn(() => leavePages(pagesToLeave), SUCCESS_MS)
  })

  return { ...papers, applicant, pickPicture: slots.pick, removePicture, clearSignature: () => slots.remove('guardianSignUrl'), isComplete: computed(() => !problem.value), submit, locked }
}
