import type { Routes } from '../endpoint'
import type { Order } from '../pay/orders'
import type { BloodCollectionBooking, TumorGoods } from '@/domain/screening/order'
import dayjs from 'dayjs'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { ScreeningStatus } from '@/domain/screening/order'
import { FATHER, MOTHER, UNCLE } from '../data/cast'
import { open, pageOf, refuse } from '../endpoint'
import { requireSelf } from '../family/family'
import { exchangeCode } from '../membership/codes/codes'
import { placeOrder, placePaidOrder } from '../pay/orders'
import { CANCER_SCREENING } from '../pay/serviceGoods'
import { completeTask } from '../points/tasks'
import { table } from '../state'
import { answersOf, deleteSheet, finishedScreening, forgetAnswers, openScreening, ownScreening, saveAnswers, saveSheets, screeningsOf, sent } from './orders'
import { questionnaires } from './questionnaires'

const TASK = 36

const bookings = table<BloodCollectionBooking & { userId: number }>(() => [
  ...Array.from({ length: 14 }, (_, index) => ({
    userId: FATHER,
    realName: index % 4 === 3 ? '林秀英' : '陈建国',
    phone: index % 4 === 3 ? '13800000002' : '13800000001',
    sex: index % 4 === 3 ? 2 : 1,
    status: index ? 1 + Number(index % 5 === 2) : 0,
    createTime: dayjs().subtract(2 + index * 27, 'day').hour(9).minute(12 + index).format('YYYY-MM-DD HH:mm:ss'),
  })),
  { userId: MOTHER, realName: '林秀英', phone: '13800000002', sex: 2, status: 1, createTime: dayjs().subtract(41, 'day').format('YYYY-MM-DD HH:mm:ss') },
])

export const screening: Routes = {
  // A guest sees the product too.
  'POST customer/tumor/order/getTumorGoods': open((): TumorGoods =>
    ({ id: CANCER_SCREENING.id, price: CANCER_SCREENING.price, advUrl: '/mobile/static/products/screening_guide.png' })),

  'POST pay/payAiTumorOrder': ({ user, params }) => {
    if (Number(params.goodsId) !== CANCER_SCREENING.id)
      refuse('商品不存在或已下架')
    if (params.channelName === 'EXCHANGE_CODE') {
      const code = exchangeCode(user, params.exchangeCode, SERVICE_CODE.SCREENING)
      const { orderNo, payTime } = placePaidOrder(user, 'EXCHANGE_CODE', { ...CANCER_SCREENING, exchangeCode: code })
      openScreening(user, orderNo, payTime)
      return { orderNo }
    }
    const answer = placeOrder(user, params, {
      ...CANCER_SCREENING,
      onPaid({ orderNo, payTime }: Order) {
        Object.assign(ownScreening(user, orderNo), { status: ScreeningStatus.Paid, payTime })
        completeTask(user, TASK)
      },
    })
    openScreening(user, answer.orderNo, null)
    return answer
  },

  'POST customer/tumor/order/orderList': ({ user }) => screeningsOf(user).map(sent),
  'POST customer/tumor/order/uploadSignature': ({ user, params }) => {
    const order = ownScreening(user, params.orderNo)
    if (order.status !== ScreeningStatus.Paid || !params.signatureUrl)
      refuse('当前状态不能签署同意书')
    order.esignature = params.signatureUrl
  },

  'GET customer/questionnaire/list': () => questionnaires,
  'POST customer/questionnaire/saveAnswerResult': ({ user, params }) => {
    requireSelf(user, params.userId)
    saveAnswers(user, params as Parameters<typeof saveAnswers>[1])
  },
  'GET customer/questionnaire/answerDetail': ({ user, params }) => answersOf(user, Number(params.answerId)),

  'POST customer/tumor/order/uploadImages': ({ user, params }) => saveSheets(user, params as Parameters<typeof saveSheets>[1]),
  'GET customer/tumor/order/deleteImage': ({ user, params }) => deleteSheet(user, Number(params.imageId)),
  'GET customer/tumor/order/deleteAllImages': ({ user, params }) => void (finishedScreening(user, params.orderNo).images = []),
  'GET customer/tumor/order/deleteAnswer': ({ user, params }) => forgetAnswers(finishedScreening(user, params.orderNo)),

  'GET customer/tumor/order/isCanReservation': ({ user }) => Number(user.id !== UNCLE),
  'POST customer/tumor/order/saveReservationInfo': ({ user, params: { realName, phone, sex } }) => {
    if (!realName || !phone)
      refuse('请填写姓名和手机号')
    bookings.unshift({ userId: user.id, realName, phone, sex: Number(sex), status: 0, createTime: dayjs().format('YYYY-MM-DD HH:mm:ss') })
  },
  'POST customer/tumor/order/reservationList': ({ user, params }) =>
    pageOf(bookings.filter(booking => booking.userId === user.id).map(({ userId, ...booking }) => booking), params),
}
