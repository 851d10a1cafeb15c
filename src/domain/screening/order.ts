import { orDashes } from '@/utils/numbers'

export const ScreeningStatus = {
  Unpaid: 0,
  /** Consent, questionnaire and lab sheets are due. */
  Paid: 1,
  ReadingSheets: 2,
  SheetsRead: 3,
  SheetsUnreadable: 4,
  Finished: 5,
} as const

/** An uploaded lab sheet. */
export interface TumorOrderImage {
  id: number
  imageUrl?: string | null
  /** Of PDF files. */
  name?: string | null
  fileSize?: string | null
  /** What the reviewer wrote. */
  remark?: string | null
  /** 2 when the review failed. */
  status?: number | null
}

/** One screening. A pushed one may hold nothing but its number. */
export interface TumorOrder {
  orderNo: string
  status?: number | null
  payTime?: string | null
  uploadTime?: string | null
  images?: TumorOrderImage[] | null
  /** The picture of the signature under the consent letter. */
  esignature?: string | null
  /** Of the answers. */
  questionnaireId?: number | string | null
  /** 1 when the answers were deleted. */
  questionnaireStatus?: number | null
  reportUrl?: string | null
  reportTime?: string | null
  userName?: string | null
}

/** The new lab sheets of an order. Those that it has already stay. */
export interface LabSheetUpload {
  orderNo: string
  /** The addresses of the pictures, joined by ",". */
  images: string
  fileList: { imageUrl: string, name: string, fileSize: string }[]
}

/** The product. Its picture carries the whole description. */
export interface TumorGoods {
  id: number
  price: number | string
  advUrl?: string | null
}

export interface BloodCollectionBooking {
  realName: string
  phone: string
  /** 2 is a woman, anything else a man. */
  sex: number | string
  /** 0 to be confirmed, 1 booked, 2 failed. */
  status: number
  createTime: string
}

const LABELS: Record<number, [text: string, tone: 'caution' | 'good' | 'danger' | undefined] | undefined> = {
  [ScreeningStatus.Unpaid]: ['未支付', 'caution'],
  [ScreeningStatus.Paid]: ['去上传', undefined],
  [ScreeningStatus.ReadingSheets]: ['识别中', 'caution'],
  [ScreeningStatus.SheetsRead]: ['识别成功', 'good'],
  [ScreeningStatus.SheetsUnreadable]: ['识别失败', 'danger'],
  [ScreeningStatus.Finished]: ['已完成', 'good'],
}

export function screeningLabel({ status, payTime, uploadTime }: TumorOrder) {
  const [text, tone] = LABELS[status ?? -1] ?? ['识别中', undefined]
  const isPaid = status === ScreeningStatus.Paid
  return {
    text,
    tone,
    /** The text is a button. */
    isButton: isPaid,
    time: isPaid ? `购买时间：${orDashes(payTime)}` : `上传时间：${orDashes(uploadTime)}`,
    isUnderReview: !isPaid && status !== ScreeningStatus.Unpaid && status !== ScreeningStatus.Finished,
  }
}

/** The page that goes on with an order, for `openPage(path, query)`. Nothing when its sheets only wait to be read. */
export function screeningPage(order: TumorOrder): { path: string, query: Record<string, unknown> } | undefined {
  const { orderNo, status, esignature, questionnaireId, images } = order
  if (status !== ScreeningStatus.Paid)
    return { path: '/setting/pages/aiCancerReport/aiCancerReport', query: { orderBean: order } }
  // The consent is signed anew before a questionnaire that was never finished.
  if (!esignature || !questionnaireId)
    return { path: '/setting/pages/agreeLitter/agreeLitter', query: { orderNo } }
  if (!images?.length)
    return { path: '/setting/pages/cancerUploadCheck/cancerUploadCheck', query: { orderNo } }
}

/** Buying another one while this one is open asks first. */
export const isScreeningOpen = ({ status }: TumorOrder) => status !== ScreeningStatus.Finished

const isPdfSheet = (address: string) => /\.pdf$/i.test(address)

/** Any kind of sheet record, as pictures and PDF files. One without an address is neither. */
export function splitSheets<Sheet extends { imageUrl?: string | null }>(sheets: Sheet[] | null | undefined) {
  const stored = (sheets ?? []).filter(({ imageUrl }) => imageUrl)
  return {
    pictures: stored.filter(({ imageUrl }) => !isPdfSheet(imageUrl!)),
    pdfs: stored.filter(({ imageUrl }) => isPdfSheet(imageUrl!)),
  }
}
