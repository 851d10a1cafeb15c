/*
 * Keeps the demo's tongue orders and moves them from payment over photos and questions to a
 * report. No timer runs: takePhotos and takeAnswers stamp `workingSince`, and goOn settles the
 * outcome when an order is next read after the working time. So every reader has to pass through
 * goOn before it looks at a status, which tongueOrdersOf and tongueOrderFor see to. The prepared
 * orders carry no stamp and therefore keep their status until someone acts on them. Changes go
 * through ownOrder, while a finished report can be read by others too.
 */
import type { Person } from '../data/people'
import type { TongueInquiryAnswer, TongueInquiryQuestion, TongueOrder, TonguePhotos } from '@/domain/tongue/order'
import dayjs from 'dayjs'
import { hasTongueOrderFailed, TongueOrderStatus as Status } from '@/domain/tongue/order'
import { FATHER, MOTHER } from '../data/cast'
import { refuse } from '../endpoint'
import { nextId, table } from '../state'
import { constitutions } from './constitutions'
import { reportOn, tonguePicture, tongueReport } from './report'

/** Typed as the name into the base information, they show what else may become of two photos. */
export const SPECIAL_NAMES = { rejectedOnce: '照片模糊', failed: '识别失败', withoutQuestions: '无需问诊' }

/**
 * How long the photos, and later the answers, appear to be worked on. The tests wait exactly this
 * long.
 */
const WORK_MS = 8000

/**
 * The order as the server keeps it. The three extra fields are taken off again by `sent` before an
 * order goes out.
 */
interface StoredOrder extends TongueOrder {
  userId: number
  /** Since when the photos or the answers are being worked on. An order that begins without it stands still until its owner acts. */
  workingSince?: number
  /**
   * How often photos were handed in. goOn compares it with 1, so that the name for a single
   * rejection gets through at the second try.
   */
  submissions?: number
}

/**
 * The options are one string with commas between them, so an option cannot contain an ASCII comma.
 */
const QUESTIONS: TongueInquiryQuestion[] = [
  { questionIndex: 1, questionContent: '最近一个月，您睡得怎么样？', answerOptions: '一觉到天亮,容易醒,很难入睡' },
  { questionIndex: 2, questionContent: '您平时怕冷还是怕热？', answerOptions: '怕冷,怕热,都还好' },
  { questionIndex: 3, questionContent: '您早上起来会觉得口干、口苦吗？', answerOptions: '经常,偶尔,不会' },
  { questionIndex: 4, questionContent: '您的大便是什么样的？', answerOptions: '成形顺畅,偏干,偏稀' },
]
/**
 * Questions and answers are stored as JSON text, and whoever reads the order parses them.
 */
const inquiryQuestion = JSON.stringify(QUESTIONS)
/**
 * For the prepared orders, the first option of each question is the answer: question 1 gets 一觉到天亮.
 */
const inquiryAnswer = JSON.stringify(QUESTIONS.map(({ questionIndex, answerOptions }): TongueInquiryAnswer => ({ questionIndex, answerCode: answerOptions!.split(',')[0] })))

const timeText = (date: dayjs.ConfigType) => dayjs(date).format('YYYY-MM-DD HH:mm:ss')

const fathersData = { userId: FATHER, userName: '陈建国', realName: '陈建国', sex: 1, age: 68 }
const mothersData = { userId: MOTHER, userName: '林秀英', realName: '林秀英', sex: 2, age: 66 }
const photosOf = (look: number) => ({ imageUrl: tonguePicture('top', look), backImageUrl: tonguePicture('under', look) })

/** `finding` is a place in `constitutions`. */
function finished(id: number, owner: typeof fathersData, daysAgo: number, finding: number, spread: number, hasQuestions = true): StoredOrder {
  // The id shifts the minute, so order 1 has its photos at 7:11, its payment at 6:51 and its
  // report at 7:14.
  const made = dayjs().subtract(daysAgo, 'day').hour(7).minute(10 + id).second(0)
  return {
    id,
    orderNo: `KVTONGUE${owner.userId}${String(id).padStart(2, '0')}`,
    ...owner,
    status: Status.Finished,
    payTime: timeText(made.subtract(20, 'minute')),
    uploadTime: timeText(made),
    ...photosOf(finding + 1),
    ...hasQuestions && { inquiryQuestion, inquiryAnswer },
    ...reportOn(constitutions[finding], spread, timeText(made.add(3, 'minute'))),
  }
}

/** From the first report on: what changes over the months is what the comparison is for. */
const FATHERS_REPORTS: [daysAgo: number, finding: number, spread: number][] = [
  [402, 5, 2],
  [371, 5, -3],
  [340, 4, 1],
  [308, 4, -4],
  [277, 3, 3],
  [246, 2, 5],
  [214, 2, 5],
  [183, 2, -2],
  [121, 1, 4],
  [74, 2, -4],
  [30, 1, -1],
  [9, 0, 3],
]

/**
 * An order of hers at a given status. `more` is spread last and can override anything before it.
 */
function mothersOrder(id: number, status: number, more: Partial<StoredOrder> = {}): StoredOrder {
  // Higher ids are more recent: order 21 was paid 9 days ago, order 26 would be 4 days ago.
  const paid = dayjs().subtract(30 - id, 'day').hour(8)
  // Relies on the numbering of the statuses, in which those above Paid come after the upload.
  const hasPhotos = status > Status.Paid
  return {
    ...{ id, orderNo: `KVTONGUE${MOTHER}${id}`, ...mothersData, status, payTime: status ? timeText(paid) : null, uploadTime: timeText(paid.add(1, 'hour')) },
    ...hasPhotos && photosOf(4),
    ...more,
  }
}

/**
 * Ids rise with time, since lists are sorted by them. The father's fourth, eighth and twelfth
 * reports (`index % 4` is 3) come without questions. After these seeds, nextId gives 27 to the
 * first new order.
 */
export const tongueOrders = table<StoredOrder>(() => [
  ...FATHERS_REPORTS.map(([daysAgo, finding, spread], index) => finished(index + 1, fathersData, daysAgo, finding, spread, index % 4 !== 3)),
  finished(20, mothersData, 39, 3, 0),
  mothersOrder(21, Status.Failed, { preMsg: '照片里没有找到舌头，请重新拍摄。' }),
  mothersOrder(22, Status.PhotosRejected, { preMsg: '舌面照片反光，看不清舌苔。请换个光线均匀的地方重拍。' }),
  mothersOrder(23, Status.JudgingPhotos),
  mothersOrder(24, Status.Questionnaire, { inquiryQuestion }),
  mothersOrder(25, Status.Paid),
  mothersOrder(26, Status.Unpaid),
])

/** What has become of the order by now. */
function goOn(order: StoredOrder) {
  // Nothing to do for an order that waits for its owner, or whose time is not up. At exactly 8000
  // ms the work counts as done.
  if (!order.workingSince || Date.now() - order.workingSince < WORK_MS)
    return
  // The report bears the moment when the work ended, not the moment when somebody looked, which
  // may be days later.
  const finishedAt = order.workingSince + WORK_MS
  const isFirst = order.submissions === 1
  // Removed so that the outcome is settled once. With the stamp left in place, each later read
  // would settle it again.
  delete order.workingSince
  // Stored answers mean that the questions are behind us, so this comes first. Otherwise the name
  // typed with the photos decides, and an ordinary name leads to the questions.
  if (order.inquiryAnswer || order.realName === SPECIAL_NAMES.withoutQuestions)
    Object.assign(order, { status: Status.Finished }, tongueReport(order.orderNo, timeText(finishedAt)))
  else if (order.realName === SPECIAL_NAMES.rejectedOnce && isFirst)
    Object.assign(order, { status: Status.PhotosRejected, preMsg: '舌面照片有些模糊，请拿稳手机重拍。' })
  else if (order.realName === SPECIAL_NAMES.failed)
    Object.assign(order, { status: Status.Failed, preMsg: '照片里没有找到舌头，请重新拍摄。' })
  else
    Object.assign(order, { status: Status.Questionnaire, inquiryQuestion })
}

/** Newest first. */
export function tongueOrdersOf(person: Person) {
  // filter makes a new array, so the sort below leaves the table in its own order.
  const own = tongueOrders.filter(order => order.userId === person.id)
  own.forEach(goOn)
  return own.sort((a, b) => b.id - a.id)
}

export const sent = ({ userId, workingSince, submissions, ...order }: StoredOrder): TongueOrder => order

/** The user's own order, or anyone's finished report: that is what a shared link opens. */
export function tongueOrderFor(person: Person, orderNo: string) {
  const order = tongueOrders.find(order => order.orderNo === orderNo)
  // Brought up to date before the check below, so a report that has just become ready opens for
  // others at once.
  if (order)
    goOn(order)
  return order && (order.userId === person.id || order.status === Status.Finished) ? order : refuse('舌诊订单不存在')
}

/**
 * For changes. tongueOrderFor lets others through to a finished report, so the owner is checked
 * once more here.
 */
function ownOrder(person: Person, orderNo: string) {
  const order = tongueOrderFor(person, orderNo)
  return order.userId === person.id ? order : refuse('舌诊订单不存在')
}

/** For whatever sells a tongue diagnosis, under the number of its own order. Without a `payTime` it waits to be paid. */
export function openTongueOrder(person: Person, orderNo: string, payTime: string | null) {
  // The id has to be the highest so far, because the lists take it for the newest.
  const order: StoredOrder = { id: nextId(tongueOrders), orderNo, userId: person.id, status: payTime ? Status.Paid : Status.Unpaid, payTime, uploadTime: timeText(Date.now()) }
  tongueOrders.push(order)
  return order
}

export function takePhotos(person: Person, { orderNo, realName, age, sex, imageUrl, backImageUrl }: TonguePhotos) {
  const order = ownOrder(person, orderNo)
  // The checks rely on `refuse` ending the call, since the code after them carries on without a
  // return.
  if (order.status === Status.Unpaid)
    refuse('订单还没有支付')
  // New photos are taken for a paid order, or again after one that went wrong. While work is under
  // way, or once there is a report, they are refused.
  if (order.status !== Status.Paid && !hasTongueOrderFailed(order))
    refuse('照片已经提交，请稍后查看结果')
  if (!realName || !imageUrl || !backImageUrl)
    refuse('请填写姓名并上传两张照片')
  // A fresh attempt: the message of an earlier rejection is cleared, the clock starts again and
  // the attempt is counted. The typed name replaces both names on the order.
  Object.assign(order, { userName: realName, realName, age: Number(age), sex: Number(sex), imageUrl, backImageUrl, preMsg: null, status: Status.JudgingPhotos, uploadTime: timeText(Date.now()), workingSince: Date.now(), submissions: (order.submissions ?? 0) + 1 })
}

export function takeAnswers(person: Person, orderNo: string, answers: TongueInquiryAnswer[]) {
  const order = ownOrder(person, orderNo)
  // The status stays at Questionnaire while the answers are worked on, so the stored answers are
  // what shows a second submission.
  if (order.status !== Status.Questionnaire || order.inquiryAnswer)
    refuse('问卷已经提交')
  // Each question needs an answer with its number; a missing list fails here too. The order of the
  // answers does not matter.
  if (!QUESTIONS.every(({ questionIndex }) => answers?.some(answer => answer.questionIndex === questionIndex)))
    refuse('请作答所有问题')
  Object.assign(order, { inquiryAnswer: JSON.stringify(answers), workingSince: Date.now() })
}
