import { offerControls } from './controls'

async function tell(event: string, values: object) {
  const { createRequestClient } = await import('@/api/request')
  await createRequestClient().post(`demo/${event}`, values)
}

// Without an order's number, each means the user's newest order that waits for it.
offerControls({
  shipOrder: (orderNumber?: string) => tell('shipOrder', { orderNumber }),
  approveRefund: (orderNumber?: string) => tell('reviewRefund', { orderNumber, isApproved: true }),
  refuseRefund: (orderNumber?: string) => tell('reviewRefund', { orderNumber, isApproved: false }),
  refundOrder: (orderNumber?: string) => tell('refundOrder', { orderNumber }),
  /** A store scans a participation code and writes it off; without one, the code that the user got last. */
  writeOffCode: (code?: string) => tell('writeOffCode', { code }),
  async setPointsShop(isOpen: boolean) {
    await tell('setPointsShop', { isOpen })
    // The app asks for its switches only as it starts.
    uni.reLaunch({ url: '/pages/start/start' })
  },
})
