/*
 * Keeps the current inviter and the stores found for him, whether he comes from the page query,
 * the stored invitation, typed text or a scanned code. All of these ways end in `setInviter`,
 * which replaces the inviter, clears the old stores and looks up new ones. `formFields` then gives
 * the registration whatever inviter and store are current.
 */
import type { InviteStoreEntry } from '@/domain/account/user'
import type { PageQuery } from '@/utils/route'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { InviteType, parseInviteLink } from '@/features/account/inviteLink'
import { useUserStore } from '@/store/modules/user'
import { scanCode } from '@/utils/scanCode'
import { toast } from '@/utils/toast'

const AUTH_CODE_LENGTH = 6
const PHONE_LENGTH = 11

interface Inviter { inviteType: number, authCode: string, invitePhone: string }

/** Who invited the new user, and the store that he will belong to. */
export function useInvitation() {
  const invited = useUserStore().inviteInfo
  const text = ref('')
  const stores = ref<InviteStoreEntry[]>([])
  const storeIndex = ref(0)
  // Undefined while the list is empty or the index lies beyond it, and `formFields` then sends an
  // empty `organizationsId`.
  const store = computed<InviteStoreEntry | undefined>(() => stores.value[storeIndex.value])
  let inviter: Inviter = { inviteType: InviteType.person, authCode: '', invitePhone: '' }

  /** The former inviter's store goes at once, and his late answer is dropped: no one may register under the wrong organisation. */
  async function setInviter(next: Inviter, shown: string) {
    // Must come before the early return below: the new object is what marks an answer still on its
    // way as outdated, even when the new text looks up nothing.
    inviter = next
    text.value = shown
    stores.value = []
    storeIndex.value = 0
    if (!(next.authCode || next.invitePhone) || next.inviteType <= 0)
      return

    // A failed lookup counts as no stores, so callers never see it reject.
    const answer = await ApiModel.login.GetStoreListByInviteCodeAndPhone({ type: next.inviteType, obj: shown }).catch(() => undefined)
    if (inviter === next)
      stores.value = answer?.data ?? []
  }

  /** From the page's query, or else from the link that opened the app. */
  function begin(query: PageQuery) {
    const authCode = query.authCode || invited.authCode
    const invitePhone = query.invitePhone || invited.invitePhone
    const shown = invitePhone || authCode
    // Six characters mean an organisation, whatever type the query names. Otherwise the query's
    // type counts, and when that is absent, unreadable or 0, the stored invitation's. A phone
    // number goes before a code, so with both it is the number's length that decides.
    const inviteType = shown.length === AUTH_CODE_LENGTH ? InviteType.organization : Number.parseInt(query.inviteType ?? '') || invited.inviteType
    return setInviter({ inviteType, authCode, invitePhone }, shown)
  }

  function typeText(typed: string) {
    // Half-typed text clears code and number but keeps the type, so `setInviter` drops the stores
    // without a request.
    const nobody = { inviteType: inviter.inviteType, authCode: '', invitePhone: '' }
    if (typed.length === AUTH_CODE_LENGTH)
      return setInviter({ ...nobody, inviteType: InviteType.organization, authCode: typed }, typed)
    // Length alone decides: 6 is an organisation's code, 11 a phone number, and with 7 there is no
    // inviter.
    if (typed.length !== PHONE_LENGTH)
      return setInviter(nobody, typed)
    // A typed number keeps the special type if the stored invitation had it; any other type
    // becomes an ordinary person.
    const inviteType = invited.inviteType === InviteType.specialPerson ? InviteType.specialPerson : InviteType.person
    return setInviter({ ...nobody, inviteType, invitePhone: typed }, typed)
  }

  async function scanInviteCode() {
    const scanned = await scanCode()
    if (scanned === undefined)
      return
    const { phone, authCode, params } = parseInviteLink(scanned)
    if (!phone && !authCode)
      return toast('未识别到邀请码，邀请失败')
    if (!params.inviteType)
      return toast('邀请类型为空，邀请失败')
    // A type that is no number falls back to a person. '0' passes as 0, and `setInviter` then
    // looks up no stores.
    const inviteType = Number.parseInt(params.inviteType)
    await setInviter({ inviteType: Number.isNaN(inviteType) ? InviteType.person : inviteType, authCode, invitePhone: phone }, authCode || phone)
  }

  return reactive({
    text,
    stores,
    storeIndex,
    store,
    // An invitation to an activity fixes the inviter, and a person's also his store.
    isInviterFixed: !!invited.bizType,
    isStoreFixed: !!invited.bizType && invited.inviteType === InviteType.person,
    begin,
    typeText,
    scanInviteCode,
    // A function, because `inviter` is a plain variable: its fields have to be read at the moment
    // of submitting.
    formFields: () => ({ ...inviter, organizationsId: store.value?.id ?? '' as const }),
  })
}
