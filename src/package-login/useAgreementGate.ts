import type { Modal } from '@/hooks/useModalPromise'
import { ref } from 'vue'

/** What an `AgreementTip` exposes. */
export interface Agreement {
  isAgreed: boolean
  setAgreementStatus: (agreed: boolean) => void
}

/** Binds to a form's `AgreementTip` and to the `VarnPopup` that asks whoever has not ticked it. */
export function useAgreementGate() {
  const agreementTip = ref<Agreement>()
  const agreementPopup = ref<Modal>()

  async function askToAgree() {
    const agrees = !!await agreementPopup.value?.showModal({ title: '请先同意协议' })
    if (agrees)
      agreementTip.value?.setAgreementStatus(true)
    return agrees
  }

  return { agreementTip, agreementPopup, hasAgreed: () => !!agreementTip.value?.isAgreed, askToAgree }
}
