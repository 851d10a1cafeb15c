import type { VolunteerApplication } from '@/domain/membership/volunteers'
import { computed, ref, shallowRef } from 'vue'
import { isMinor } from '@/domain/membership/idCard'
import { REVIEW_STATUS } from '@/domain/membership/volunteers'
import { useFormProblem } from '@/hooks/useFormProblem'
import { usePictureSlots } from './usePictureSlots'
import { useSignaturePage } from './useSignaturePage'
import { VOLUNTEER_PICTURES } from './volunteerPictures'

export type PictureName = keyof typeof VOLUNTEER_PICTURES

/** The pictures and the guardian's signature of a volunteer's application, which may have been reviewed. */
export function useVolunteerPapers(idCard: () => string) {
  const slots = usePictureSlots<string>()
  const tellProblem = useFormProblem()
  const { openSignaturePage } = useSignaturePage(path => slots.put('guardianSignUrl', path))
  const former = shallowRef<VolunteerApplication>()
  const status = computed(() => former.value?.reviewStatus)
  const isUnderAge = computed(() => isMinor(idCard()))
  const guardianSignature = computed(() => slots.pathOf('guardianSignUrl'))
  /** What shows in the place of a missing picture, where it isn't the usual one. */
  const placeholders = ref<Partial<Record<string, string>>>({})

  /** Its signatures stay valid. Its pictures go out again only when the review has failed; else they are just shown. */
  function take(application: VolunteerApplication) {
    former.value = application
    const { serviceSignUrl, commitmentSignUrl, guardianSignUrl, idCardPortrait, idCardNationalEmblem, userPhoto, certFiles } = application
    slots.putStored({ serviceSignUrl, commitmentSignUrl, guardianSignUrl })
    const pictures: Record<PictureName, string | undefined> = { idCardPortrait, idCardNationalEmblem, userPhoto, certificate: certFiles?.[0]?.imageUrl }
    if (application.reviewStatus === REVIEW_STATUS.FAILED)
      slots.putStored(pictures)
    else
      placeholders.value = pictures
  }

  /** What to tell the user of the first of these that he has not added yet; empty when they are all there. */
  function pictureProblem(names: readonly PictureName[]) {
    const missing = names.find(name => !slots.pathOf(name))
    return missing ? VOLUNTEER_PICTURES[missing].missing : ''
  }

  /** The addresses of these, and of the guardian's signature where one is needed. Nothing, after a word to the user, when that or an upload is missing. */
  async function upload<Name extends string>(names: readonly Name[], needsGuardian = isUnderAge.value) {
    if (needsGuardian && !guardianSignature.value)
      return void tellProblem('请监护人签名')
    const addresses = await slots.upload(needsGuardian ? [...names, 'guardianSignUrl'] : names) as Record<Name, string> | undefined
    return addresses && { guardianSignUrl: '', ...addresses }
  }

  return {
    slots,
    tellProblem,
    take,
    pictureProblem,
    upload,
    status,
    failReason: computed(() => former.value?.failReason),
    isPending: computed(() => status.value === REVIEW_STATUS.PENDING),
    isUnderAge,
    placeholders,
    /** For a `PictureCard`. */
    picturesOf: (...names: PictureName[]) => names.map(name => ({ name, ...VOLUNTEER_PICTURES[name], path: slots.pathOf(name), placeholder: placeholders.value[name] || VOLUNTEER_PICTURES[name].placeholder })),
    guardianSignature,
    openSignaturePage,
  }
}
