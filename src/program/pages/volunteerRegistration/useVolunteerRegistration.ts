import type { VolunteerApplication, VolunteerRequest } from '@/domain/membership/volunteers'
import type { PictureName } from '@/features/membership/useVolunteerPapers'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { SELF } from '@/domain/membership/kin'
import { APPLY_TYPE, REVIEW_STATUS } from '@/domain/membership/volunteers'
import { useVolunteerDocuments } from '@/features/membership/useVolunteerDocuments'
import { useVolunteerPapers } from '@/features/membership/useVolunteerPapers'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { watchTopPage } from '@/utils/functions/pages'
import { leavePage } from '@/utils/leavePage'
import { openPage, readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'
import { useExtraPhotos } from './useExtraPhotos'

const SUCCESS_MS = 1040
const PICTURES: Record<1 | 2, PictureName[]> = {
  [APPLY_TYPE.NEW]: ['idCardPortrait', 'idCardNationalEmblem', 'userPhoto'],
  [APPLY_TYPE.EXISTING]: ['certificate', 'userPhoto'],
}

export function useVolunteerRegistration() {
  const form = reactive({ applyType: APPLY_TYPE.NEW as 1 | 2, realName: '', idCard: '', relation: SELF as string, certNo: '' })
  const { slots, tellProblem, take, pictureProblem, upload, ...papers } = useVolunteerPapers(() => form.idCard)
  const extras = useExtraPhotos(slots)
  const isNew = computed(() => form.applyType === APPLY_TYPE.NEW)
  /** Answers that come late would overwrite what has been typed. */
  const isReady = ref(false)

  function edit(application: VolunteerApplication) {
    const { applyType, realName, idCard, relation, certNo, extraFiles } = application
    Object.assign(form, { realName, idCard, applyType: applyType === APPLY_TYPE.NEW ? APPLY_TYPE.NEW : APPLY_TYPE.EXISTING, relation: relation || SELF, certNo: certNo ?? '' })
    take(application)
    extras.putStored(extraFiles ?? [])
  }

  onLoad(async (raw) => {
    const { idCard, name } = readQuery(raw)
    const { user } = readUserInfoBean() ?? {}
    Object.assign(form, { realName: name || user?.name || '', idCard: idCard || user?.idCard || '' })
    if (idCard) {
      const answer = await ApiModel.programNet.getFindApplyInfo({ idCard }).catch(failure => console.warn('加载失败', failure))
      if (answer?.data)
        edit(answer.data)
    }
    isReady.value = true
  })

  const { withDocuments } = useVolunteerDocuments(() => ApiModel.programNet.getAgreementList())

  const problem = computed(() => (!form.realName && '请填写真实姓名')
    || (!form.idCard && '请填写身份证号')
    || (!isNew.value && !form.certNo && '请填写志愿者编号')
    || pictureProblem(PICTURES[form.applyType]))

  /** The pictures are uploaded, but both documents may still have to be signed. */
  async function buildRequest(): Promise<VolunteerRequest | undefined> {
    const { applyType, realName, idCard, relation, certNo } = form
    const photos = [...extras.photos.value]
    const signatures = { serviceSignUrl: slots.pathOf('serviceSignUrl'), commitmentSignUrl: slots.pathOf('commitmentSignUrl') }
    if (isNew.value) {
      const addresses = await upload(['idCardPortrait', 'idCardNationalEmblem', 'userPhoto'])
      return addresses && { applyType, realName, idCard, relation, ...signatures, ...addresses }
    }
    const addresses = await upload(['certificate', 'userPhoto', ...photos.map(({ slot }) => slot)], false)
    return addresses && {
      applyType,
      realName,
      idCard,
      certNo,
      userPhoto: addresses.userPhoto,
      ...signatures,
      certFiles: [{ imageUrl: addresses.certificate }],
      extraFiles: photos.map(({ slot, name, remark }) => ({ imageUrl: addresses[slot], name, remark, fileType: 1 })),
      guardianSignUrl: '',
    }
  }

  const goOn = useWayOut()
  const { trigger: submit, locked } = useSubmitGuard(async ({ lock, unlock }) => {
    if (problem.value)
      return tellProblem(problem.value)
    lock()
    const page = watchTopPage()
    const request = await buildRequest()
    if (!request)
      return unlock()
    if (!request.serviceSignUrl || !request.commitmentSignUrl) {
      if (page.isStillThere())
        await withDocuments(data => openPage('/setting/pages/readVolunteerAgreement/readVolunteerAgreementPage', { data, isVolunteerRegistration: 'true', index: 0, jsonStr: request }))
      return unlock()
    }
    const answer = await ApiModel.programNet.applyVolunteer(request).catch(failure => console.warn('提交失败', failure))
    if (!answer)
      return unlock()
    toast('提交成功，待审核', { icon: 'success', duration: 1000 })
    goOn(leavePage, SUCCESS_MS)
  })

  return {
    ...papers,
    isReady,
    form,
    isNew,
    isEditable: computed(() => papers.status.value === undefined || papers.status.value === REVIEW_STATUS.FAILED),
    pickPicture: slots.pick,
    removePicture: slots.remove,
    clearSignature: () => slots.remove('guardianSignUrl'),
    extraPhotos: computed(() => extras.photos.value.map(photo => ({ ...photo, path: slots.pathOf(photo.slot) }))),
    addExtraPhoto: extras.add,
    removeExtraPhoto: extras.remove,
    isComplete: computed(() => !problem.value),
    submit,
    locked,
  }
}
