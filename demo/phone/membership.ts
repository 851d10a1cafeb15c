import { offerControls } from './controls'

async function tell(event: string, values: object) {
  const { createRequestClient } = await import('@/api/request')
  await createRequestClient().post(`demo/${event}`, values)
}

interface Change { status?: number, endsIn?: number }

offerControls({
  /** Of the user, or of one of his kin by its place in the hub: `{ endsIn: 5, kin: 1 }`. */
  changeRights: (change: Change & { kin?: number }) => tell('changeRights', change),
  changeHealthCard: (change: Change) => tell('changeHealthCard', change),
  setOnSale: (goods: 'rights' | 'healthCard', isOnSale: boolean) => tell('setOnSale', { goods, isOnSale }),
  setBookingRule: (rule: { openDate?: number, reservationDate?: string, reservationType?: number }) => tell('setBookingRule', rule),
  /** The butler answers the newest appointment that waits for him. */
  confirmAppointment: () => tell('answerAppointment', { isConfirmed: true }),
  declineAppointment: () => tell('answerAppointment', { isConfirmed: false }),
  /** The reviewer answers the newest volunteer's application: with a reason it fails. */
  reviewVolunteer: (failReason?: string) => tell('reviewVolunteer', { failReason }),
})
