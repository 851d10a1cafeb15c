/*
 * Leads through two texts, each with a reading countdown and a signature of its own. `index` picks
 * the text, the countdown and the signature slot together. `goOn` opens the sheet once the
 * countdown is over, and `confirmSignature` files the picture and shows the other document, or
 * finishes when both are signed: it sends the registration, or opens the next page with the
 * pictures' paths.
 */
import type { VolunteerAgreement, VolunteerRequest } from '@/domain/membership/volunteers'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { VOLUNTEER_DOCUMENTS } from '@/domain/membership/volunteers'
import { usePictureSlots } from '@/features/membership/usePictureSlots'
import { useSignaturePage } from '@/features/membership/useSignaturePage'
import { useOpener } from '@/hooks/useOpener'
import { useReadingCountdown } from '@/hooks/useReadingCountdown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage, leavePages } from '@/utils/leavePage'
import { buildUrl, openPageWith, readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

const READING_SECONDS = 5
const SUCCESS_MS = 1040
/**
 * Keeps the order of the documents, so `index` finds the matching signature name.
 */
const SIGNATURES = VOLUNTEER_DOCUMENTS.map(({ signature }) => signature)

/**
 * Both documents of a volunteer are read and signed, one after the other. With a registration, which the register's form
 * hands over, the signatures complete that and it is sent; else the pictures of the applicant follow.
 */
export function useDocumentSigning() {
  const documents = ref<Partial<VolunteerAgreement>[]>([])
  const index = ref(0)
  // One for each document, as each has to be read for the full time.
  const countdowns = VOLUNTEER_DOCUMENTS.map(() => useReadingCountdown(READING_SECONDS))
  const secondsLeft = computed(() => countdowns[index.value].secondsLeft.value)

  const signatures = usePictureSlots<typeof SIGNATURES[number]>()
  const isSigned = () => SIGNATURES.every(signatures.pathOf)
  /** What has been written for the document on the screen, until it is confirmed. */
  const signature = ref('')
  const isSheetOpen = ref(false)
  const { openSignaturePage } = useSignaturePage(path => signature.value = path)

  const opener = useOpener()
  let applicant: object = {}
  let registration: VolunteerRequest | undefined

  function show(next: number) {
    index.value = next
    uni.setNavigationBarTitle({ title: VOLUNTEER_DOCUMENTS[next].title })
    countdowns[next].start()
  }

  onLoad((raw) => {
    const { data, index: first, isVolunteerRegistration, jsonStr, idCard, realName, relation } = readQuery(raw)
    // Anything but 1, a missing value included, starts with the first document.
    const start = Number(first) === 1 ? 1 : 0
    // `data` is either the JSON list of both texts or the plain text of one. Plain text goes to
    // the document shown first, and the other has no content then.
    const given = readJsonQuery<VolunteerAgreement[]>(data)
    if (Array.isArray(given))
      documents.value = given
    else
      documents.value[start] = { content: data }
    applicant = { idCard, realName, relation }
    registration = isVolunteerRegistration === 'true' ? readJsonQuery(jsonStr) : undefined
    show(start)
  })

  function closeSheet() {
    signature.value = ''
    isSheetOpen.value = false
  }

  const signedPaths = () => ({ agreementTempUrl: signatures.pathOf('serviceSignUrl'), commitmentTempUrl: signatures.pathOf('commitmentSignUrl') })
  const tellOpener = () => opener.tell('documentsSigned', { isRead: true, isSelect: true, ...signedPaths() })

  function openMaterials() {
    // Told now, so that the signatures outlast a way back by the arrow.
    tellOpener()
    openPageWith(buildUrl('/setting/pages/uploadingVolunteerMaterial/uploadingVolunteerMaterialPage', { ...applicant, quitIndex: 3 }), 'sendImagePaths', signedPaths())
  }

  const wayOut = useWayOut()
  // The first signature goes up while the second document is being read, which shortens the wait
  // at the end.
  let firstUpload: Promise<unknown> | undefined

  const { trigger: register, locked: isSending } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    // Without this wait, the upload below could overlap with the one still running for the first
    // picture.
    await firstUpload
    const addresses = await signatures.upload(SIGNATURES)
    // A failed upload skips the request, and a failed request is only logged. Either way `answer`
    // is empty and the lock opens for another try.
    const answer = addresses && await ApiModel.setting.applyVolunteer({ ...registration!, ...addresses }).catch(failure => console.warn('提交失败', failure))
    if (!answer)
      return unlock()
    // The lock stays closed from here on, so no tap can send the registration twice while the
    // toast is up.
    toast('提交成功', { icon: 'success', duration: 1000 })
    // The registration's form closes as well.
    wayOut(() => leavePages(2), SUCCESS_MS)
  })

  function confirmSignature() {
    // The second tap of a double tap meets the sheet on its way out.
    if (!isSheetOpen.value)
      return
    if (!signature.value)
      return toast('请签名')
    const name = SIGNATURES[index.value]
    signatures.put(name, signature.value)
    closeSheet()
    if (isSigned())
      return registration ? register() : openMaterials()
    if (registration)
      firstUpload = signatures.upload([name])
    // Switches to the other document from either start: 0 leads to 1 and 1 to 0.
    show(1 - index.value)
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
  }

  const { trigger: goOn } = useSubmitGuard(({ lock }) => {
    if (secondsLeft.value)
      return
    // Both are signed already when sending failed or the user came back from the next page. Then
    // there is nothing left to sign: a registration is sent again, otherwise the opener is told
    // and the page closes.
    if (!isSigned())
      return void (isSheetOpen.value = true)
    if (registration)
      return register()
    lock()
    tellOpener()
    leavePage()
  })

  return {
    content: computed(() => documents.value[index.value]?.content),
    secondsLeft,
    goOn,
    isSending,
    isSheetOpen,
    signature,
    openSignaturePage,
    clearSignature: () => signature.value = '',
    closeSheet,
    confirmSignature,
  }
}
