/*
 * Keeps the cancer screening orders and the answers to their questionnaires, and moves orders
 * along as time passes. No timer runs: reading orders through `screeningsOf` first brings them up
 * to date from `workingSince`, and the functions that find an order for a person go through it.
 * They hand out the stored objects themselves, so changing a found order changes the table. `sent`
 * takes off the internal fields.
 */
import type { Person } from '../data/people'
import type { LabSheetUpload, TumorOrder, TumorOrderImage } from '@/domain/screening/order'
import type { QuestionnaireAnswers } from '@/domain/screening/questionnaire'
import dayjs from 'dayjs'
import { ScreeningStatus as Status } from '@/domain/screening/order'
import { QuestionType } from '@/domain/screening/questionnaire'
import { DAUGHTER, FATHER, MOTHER } from '../data/cast'
import { refuse } from '../endpoint'
import { table } from '../state'
import { questionnaires } from './questionnaires'

/** How long the sheets are read, and how long after that the report takes. */
const STEP_MS = 20_000

interface StoredOrder extends TumorOrder {
  userId: number
  status: number
  images: TumorOrderImage[]
  /** Since when its sheets are being read. An order that begins without it stands still until its owner acts. */
  workingSince?: number
}

/**
 * `id` is what an order holds as its `questionnaireId`.
 */
interface StoredAnswer extends Pick<QuestionnaireAnswers, 'directoryId' | 'answerReqList'> {
  id: number
  userId: number
}

const timeText = (date: dayjs.ConfigType) => dayjs(date).format('YYYY-MM-DD HH:mm:ss')
const signature = '/mobile/static/camera/signature.png'

const reportPathOf = (orderNo: string) => `/mobile/reports/screening-${orderNo}.pdf`

/**
 * The parity of the id picks one of two pictures, so 210 shows the first and 211 the second.
 * `more` comes last and can replace any default.
 */
const sheet = (id: number, more: Partial<TumorOrderImage> = {}): TumorOrderImage => ({ id, imageUrl: `/mobile/static/camera/lab_sheet_${id % 2 + 1}.png`, name: null, fileSize: null, remark: null, status: 1, ...more })
const pdfSheet = (id: number): TumorOrderImage => sheet(id, { imageUrl: `/mobile/reports/labsheet-${id}.PDF`, name: '血常规检验单.PDF', fileSize: '126KB' })

/** `row` makes the ids of what belongs to the order. */
function past(userId: number, userName: string, row: number, status: number, daysAgo: number, more: Partial<StoredOrder> = {}): StoredOrder {
  // The row serves as the minute too, so row 21 was paid at 09:21. Times ten it starts the ids of
  // the sheets, here 210 to 212, so rows must differ between orders.
  const paid = dayjs().subtract(daysAgo, 'day').hour(9).minute(row)
  const orderNo = `KVCANCER${userId}${row}`
  // Leans on the numbers behind the statuses: anything above `Paid` counts as having its sheets,
  // signature and questionnaire.
  const hasSheets = status > Status.Paid
  const isFinished = status === Status.Finished
  return {
    userId,
    userName,
    orderNo,
    status,
    payTime: status === Status.Unpaid ? null : timeText(paid),
    uploadTime: hasSheets ? timeText(paid.add(1, 'day')) : null,
    images: hasSheets ? [sheet(row * 10), sheet(row * 10 + 1), pdfSheet(row * 10 + 2)] : [],
    esignature: hasSheets ? signature : null,
    questionnaireId: hasSheets ? row : null,
    questionnaireStatus: null,
    reportUrl: isFinished ? reportPathOf(orderNo) : null,
    reportTime: isFinished ? timeText(paid.add(3, 'day')) : null,
    ...more,
  }
}

const mothers = (row: number, status: number, daysAgo: number, more?: Partial<StoredOrder>) => past(MOTHER, '林秀英', row, status, daysAgo, more)

/**
 * Each person's orders stand from oldest to newest, as `screeningsOf` merely reverses them. None
 * has a `workingSince`, so they keep their status until sheets are uploaded.
 */
export const screenings = table<StoredOrder>(() => [
  past(FATHER, '陈建国', 10, Status.Finished, 21),
  mothers(20, Status.Finished, 96),
  mothers(21, Status.SheetsUnreadable, 40, { images: [sheet(210, { status: 2, remark: '照片太暗，看不清数值，请重新上传。' }), sheet(211)] }),
  mothers(22, Status.SheetsRead, 12),
  mothers(23, Status.ReadingSheets, 8, { images: [sheet(230), sheet(231, { status: 2, remark: '缺少血生化的第二页，请补充。' }), pdfSheet(232)] }),
  // Everything but the sheets is there.
  mothers(24, Status.Paid, 5, { esignature: signature, questionnaireId: 24 }),
  mothers(25, Status.Paid, 2),
  mothers(26, Status.Unpaid, 1),
  past(DAUGHTER, '陈晓雯', 30, Status.Finished, 90),
])

/** What each has typed: sex, age, and height with weight. */
const TYPED: Record<number, string[]> = { [FATHER]: ['男', '68', '171,74.5'], [MOTHER]: ['女', '66', '158,58.2'], [DAUGHTER]: ['女', '39', '164,55.6'] }

/** Answers that hide all that the short questionnaire can hide. */
function plausibleAnswers(userId: number) {
  // Questions from 27 on are answered for `FATHER` alone.
  return questionnaires[0].questionList
    .filter(({ typeId, titleSort }) => typeId !== QuestionType.Switch && ![10, 11, 12, 14, 15, 16, 17, 18].includes(titleSort) && (userId === FATHER || titleSort < 27))
    .map(({ id, typeId, titleSort, descAnswer }) => {
      // The options are a JSON string. A multiple choice takes the last one and other choices the
      // first, while a text question takes what was typed: for `FATHER`, question 3 gets
      // '171,74.5'.
      const options: { value: string }[] = JSON.parse(descAnswer)
      return { questionId: id, option: typeId === QuestionType.Text ? TYPED[userId][titleSort - 1] : typeId === QuestionType.Multiple ? options.at(-1)!.value : options[0].value }
    })
}

/**
 * Built from the orders above, so each answer's id matches the `questionnaireId` of its order.
 */
const answers = table<StoredAnswer>(() => screenings.filter(order => order.questionnaireId).map(({ userId, questionnaireId }) =>
  ({ id: Number(questionnaireId), userId, directoryId: questionnaires[0].questionList[0].directoryId, answerReqList: plausibleAnswers(userId) })))

/** What has become of the order by now. */
function goOn(order: StoredOrder) {
  if (!order.workingSince)
    return
  // Whole steps since the upload: after 25 seconds it is 1 and the sheets are read, after 45 it is
  // 2 and the report is there.
  const steps = Math.floor((Date.now() - order.workingSince) / STEP_MS)
  if (steps >= 1)
    order.status = Status.SheetsRead
  if (steps >= 2) {
    // The time of the report is counted from the upload, not from now, so an order first looked at
    // an hour later still shows the moment 40 seconds after its upload. Deleting `workingSince`
    // then ends the clock, and later calls return at once.
    Object.assign(order, { status: Status.Finished, reportUrl: reportPathOf(order.orderNo), reportTime: timeText(order.workingSince + 2 * STEP_MS) })
    delete order.workingSince
  }
}

/** Newest first. */
export function screeningsOf(person: Person) {
  // `filter` makes a new array, so reversing it leaves the table in its order, which new orders
  // rely on when they are pushed to the end. The orders in it are still the stored ones.
  const own = screenings.filter(order => order.userId === person.id)
  own.forEach(goOn)
  return own.reverse()
}

export const sent = ({ userId, workingSince, ...order }: StoredOrder): TumorOrder => order

/**
 * Searches this person's orders only, so somebody else's order number is refused just like an
 * unknown one.
 */
export const ownScreening = (person: Person, orderNo: string) => screeningsOf(person).find(order => order.orderNo === orderNo) ?? refuse('防癌预警订单不存在')

/** Without a `payTime` it waits to be paid. */
export function openScreening(person: Person, orderNo: string, payTime: string | null) {
  screenings.push({ userId: person.id, userName: person.name, orderNo, status: payTime ? Status.Paid : Status.Unpaid, payTime, uploadTime: null, images: [], esignature: null, questionnaireId: null, questionnaireStatus: null, reportUrl: null, reportTime: null })
}

export function saveAnswers(person: Person, { orderNo, directoryId, answerReqList }: QuestionnaireAnswers) {
  const order = ownScreening(person, orderNo)
  if (order.status !== Status.Paid)
    refuse('当前状态不能填写问卷')
  // The directory id is compared as a number, since it may arrive as text. A questionnaire is
  // known by the directory id of its first question.
  if (!questionnaires.some(({ questionList }) => questionList[0].directoryId === Number(directoryId)) || !answerReqList?.length)
    refuse('问卷内容不完整')
  const id = Math.max(...answers.map(answer => answer.id)) + 1
  // Each saving adds a row, and the order then points to the newest.
  answers.push({ id, userId: person.id, directoryId: Number(directoryId), answerReqList })
  order.questionnaireId = id
}

export function answersOf(person: Person, id: number) {
  // The id has to belong to this person as well, or the questionnaire counts as not found.
  const stored = answers.find(answer => answer.id === id && answer.userId === person.id) ?? refuse('问卷不存在')
  // Always found for saved answers, because `saveAnswers` refuses an unknown directory id.
  const { questionList } = questionnaires.find(({ questionList }) => questionList[0].directoryId === stored.directoryId)!
  return { questionList, answerDetailList: stored.answerReqList.map(({ questionId, option }) => ({ questionId, optiont: option })) }
}

/** They add to the order's sheets, which are then read anew. */
export function saveSheets(person: Person, { orderNo, images, fileList }: LabSheetUpload) {
  const order = ownScreening(person, orderNo)
  // Sheets may still be added while others are being read; this starts the clock again.
  if (([Status.Unpaid, Status.SheetsRead, Status.Finished] as number[]).includes(order.status))
    refuse('当前状态不能上传检验单')
  // `images` is a list of addresses joined by commas. Splitting an empty string gives one empty
  // entry, which `filter(Boolean)` removes.
  const added = [
    ...(images || '').split(',').filter(Boolean).map(imageUrl => ({ imageUrl })),
    ...(fileList ?? []).map(({ imageUrl, name, fileSize }) => ({ imageUrl, name, fileSize })),
  ]
  // An upload without new files is accepted if the order already has sheets, which are then read
  // again.
  if (!added.length && !order.images.length)
    refuse('请上传检验单')
  // The highest id over the orders of everybody, since `deleteSheet` finds a sheet by its id
  // alone. If it is 302, two new sheets get 303 and 304.
  const lastId = Math.max(...screenings.flatMap(({ images }) => images.map(image => image.id)))
  order.images.push(...added.map((file, index) => sheet(lastId + 1 + index, file)))
  Object.assign(order, { status: Status.ReadingSheets, uploadTime: timeText(Date.now()), workingSince: Date.now() })
}

export function deleteSheet(person: Person, id: number) {
  const order = screeningsOf(person).find(({ images }) => images.some(image => image.id === id)) ?? refuse('检验单不存在')
  // `screeningsOf` has just brought the order up to date, so sheets whose reading ended a moment
  // ago are refused here too.
  if (order.status === Status.SheetsRead || order.status === Status.Finished)
    refuse('检验单已经识别，不能单独删除')
  order.images = order.images.filter(image => image.id !== id)
}

export function finishedScreening(person: Person, orderNo: string) {
  const order = ownScreening(person, orderNo)
  return order.status === Status.Finished ? order : refuse('报告完成后才能删除')
}

export function forgetAnswers(order: StoredOrder) {
  const index = answers.findIndex(({ id }) => id === order.questionnaireId)
  // The count is 1 for a found row and 0 otherwise. Without that, an index of -1 would make
  // `splice` remove the last row, which belongs to another order.
  answers.splice(index, Number(index >= 0))
  order.questionnaireStatus = 1
}
