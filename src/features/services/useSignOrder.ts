import type { ResponseEnvelope } from '@/api/types'
import type { SignOrder, SignOrderResult, SignOutcome } from '@/domain/services/signOrder'
import type { Modal } from '@/hooks/useModalPromise'
import { ref } from 'vue'
import { refusalText } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { signOutcome, unorderableText } from '@/domain/services/signOrder'
import { notePayment } from '@/features/pay/recentPayments'
import { useCheckout } from '@/features/pay/useCheckout'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'

interface Signing {
  serviceId: number
  isFree: boolean
  /** Saves what has to be there before the order. Resolving with nothing ends the signing: the page has told the user why. */
  prepare: () => SignOrder | undefined | Promise<SignOrder | undefined>
  /** Leaves the page within three seconds: so long the button stays locked. */
  onSigned: (outcome: SignOutcome) => unknown
}

/** Orders and pays a package. `dialog` is for the `VarnPopup` that names the goods which can't be ordered. */
export function useSignOrder() {
  const dialog = ref<Modal>()
  const checkOut = useCheckout()

  const { trigger: sign, locked } = useSubmitGuard((guard, { serviceId, isFree, prepare, onSigned }: Signing) => {
    const things = [`package ${serviceId}`]
    return checkOut<ResponseEnvelope<SignOrderResult | null>>(guard, {
      things,
      async order({ channelName: payChannel, openId }) {
        const order = await prepare()
        const answer = order && await ApiModel.setting.createOrder({ ...order, payChannel, openId }).catch((failure) => {
          // What costs nothing may be signed although no answer has come.
          if (!refusalText(failure))
            notePayment(things)
          throw failure
        })
        const goods = typeof answer?.data === 'object' && answer.data?.signProjectVos
        if (!goods || !goods.length)
          return answer
        dialog.value?.showModal({ content: unorderableText(goods), alignStyle: 'left', showCancel: false, confirmText: '知道了' })
      },
      needsNoPayment: ({ data }) => isFree || data === 1,
      onPaid: ({ data }) => onSigned(signOutcome(data, isFree)),
    })
  })

  return { dialog, sign, isSigning: locked }
}
