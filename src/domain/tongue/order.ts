import type { TongueResult } from './result'
import { orDashes, withNumbers } from '@/utils/numbers'

export const TongueOrderStatus = {
  Unpaid: 0,
  /** The base information and the photos are due. */
  Paid: 1,
  PhotosRejected: 2,
  /** What exactly is going on shows in the questions and answers: see `awaitedStep`. */
  Questionnaire: 3,
  JudgingPhotos: 4,
  Finished: 5,
  Failed: 6,
  /** Never sent by the back end: the order's page sets it until the next answer comes. */
  MakingReport: 7,
} as const

export interface TongueOrder {
  id: number
  orderNo: string
  status: number
  payTime?: string | null
  uploadTime?: string | null
  /** As typed into the base information. */
  userName?: string | null
  /** The person on the report. */
  realName?: string | null
  /** 2 is a woman, anything else a man. */
  sex?: number | null
  age?: number | string | null
  /** The tongue from above, and its underside. */
  imageUrl?: string | null
  backImageUrl?: string | null
  /** Why the photos were rejected. */
  preMsg?: string | null
  /** JSON texts: lists of `TongueInquiryQuestion` and `TongueInquiryAnswer`. */
  inquiryQuestion?: string | null
  inquiryAnswer?: string | null
  reportTime?: string | null
  /** The solar term in which the report was made. */
  solartermsName?: string | null
  goodList?: { imageUrl: string, name: string }[] | null
  tongueResultJson?: TongueResult | null
}

export interface TongueInquiryQuestion {
  questionIndex: number
  questionContent: string
  /** Separated by ",". An option's text is also its code. */
  answerOptions?: string | null
}

export interface TongueInquiryAnswer {
  questionIndex: number
  answerCode: string
}

/** What the user submits with his two photos. */
export interface TonguePhotos {
  orderNo: string
  realName: string
  age: number | string
  sex: number | string
  imageUrl: string
  backImageUrl: string
}

/** The product, with the trial that this user is offered. */
export interface TongueGoods {
  id: number
  price: number | string
  /** 1 while trials are offered. */
  expStatus?: number | null
  /** 1 a free order, 2 a lower price. */
  expType?: number | null
  expPrice?: number | string | null
  /** Free orders that the organisation has left. */
  remainingStock?: number | null
}

export type TongueStep = 'baseInfo' | 'inquiry' | 'report'

export const tongueOrderFrom = (sent: TongueOrder) => withNumbers(sent, 'id', 'status')

/** How a list shows the state of an order. */
export type StatusLook = 'button' | 'outline' | 'accent' | 'caution' | 'danger' | 'plain'

const LABELS: Record<number, [text: string, look: StatusLook] | undefined> = {
  [TongueOrderStatus.Unpaid]: ['未支付', 'accent'],
  [TongueOrderStatus.Paid]: ['上传', 'button'],
  [TongueOrderStatus.PhotosRejected]: ['审核失败', 'danger'],
  [TongueOrderStatus.Questionnaire]: ['去问诊', 'outline'],
  [TongueOrderStatus.JudgingPhotos]: ['预判中', 'caution'],
  [TongueOrderStatus.Finished]: ['查看报告', 'outline'],
  [TongueOrderStatus.Failed]: ['失败', 'danger'],
}

export function tongueOrderLabel({ status, payTime, uploadTime }: TongueOrder) {
  const [text, look] = LABELS[status] ?? ['识别中', 'plain']
  const hasPhotos = status !== TongueOrderStatus.Paid
  return {
    text,
    look,
    /** Such a card has a divider and an icon before its time. */
    hasPhotos,
    time: hasPhotos ? uploadTime ?? '' : `购买时间：${orDashes(payTime)}`,
    note: status === TongueOrderStatus.PhotosRejected ? '*请重新上传检验单' : '',
  }
}

const ORDER_PAGE = '/health/pages/tongueDetailInfo/tongueDetailInfo'

/** The page that goes on with an order, for `openPage(path, query)`. */
export function tongueOrderPage(order: TongueOrder): { path: string, query: Record<string, unknown> } {
  const { orderNo, status } = order
  switch (status) {
    case TongueOrderStatus.Paid:
      return { path: '/health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo', query: { orderNo } }
    case TongueOrderStatus.Questionnaire:
      return { path: ORDER_PAGE, query: { orderNo, active: 'inquiry' } }
    case TongueOrderStatus.JudgingPhotos:
    case TongueOrderStatus.Finished:
      return { path: ORDER_PAGE, query: { orderNo, active: 'report', data: order, isProcess: true } }
    default:
      return { path: ORDER_PAGE, query: { orderNo } }
  }
}

/** The photos must be taken again. */
export function hasTongueOrderFailed({ status }: Pick<TongueOrder, 'status'>) {
  return status === TongueOrderStatus.PhotosRejected || status === TongueOrderStatus.Failed
}

/** The step that the back end is working on: its questions, or the report. Nothing while it is the user's turn or all is done. */
export function awaitedStep({ status, inquiryQuestion, inquiryAnswer }: Pick<TongueOrder, 'status' | 'inquiryQuestion' | 'inquiryAnswer'>): TongueStep | undefined {
  const isQuestionnaire = status === TongueOrderStatus.Questionnaire
  if (status === TongueOrderStatus.JudgingPhotos || (isQuestionnaire && !inquiryQuestion && !inquiryAnswer))
    return 'inquiry'
  if (status === TongueOrderStatus.MakingReport || (isQuestionnaire && inquiryQuestion && inquiryAnswer))
    return 'report'
}
