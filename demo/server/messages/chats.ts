/*
 * Keeps the conversations between people and staff in one table and answers them by script. Each
 * staff member carries an ordered list of patterns with answers. A text message is stored together
 * with the first answer that fits it, and a goods card together with a fixed greeting. Readers
 * filter the same table, by person alone or by person and staff member.
 */
import type { OpeningMessage } from '@/domain/messages/staffChat'
import { BUTLER_ID, FATHER, MOTHER } from '../data/people'
import { butlers } from '../membership/butlers/butlers'
import { picture } from '../pictures/address'
import { table } from '../state'

export interface ChatMessage {
  personId: number
  staffId: number
  isByStaff: boolean
  text?: string
  /** The goods that the user writes about. */
  card?: OpeningMessage
  isUnread?: boolean
}

interface Staff {
  id: number
  name: string
  avatar: string
  /** The first that fits what the user has written. The last one fits everything. */
  answers: [when: RegExp, answer: string][]
}

export const SHOP_SERVICE_ID = 601

/**
 * The order decides: '血压高，头晕' names blood pressure but also dizziness, so the first row sends it
 * to the emergency answer. The pattern /^/ matches even an empty text and must stay last.
 */
const BUTLERS_ANSWERS: Staff['answers'] = [
  [/胸痛|胸闷|晕|喘不上|麻木/, '这种情况不能等。请马上坐下休息，拨打 120，并告诉家人。'],
  [/血压/, '请先静坐五分钟再量一次，把两次的结果都记下来。如果仍然偏高，或者不舒服，请及时就医。'],
  [/^/, '收到。我看过您的记录后回复您，一般不超过两小时。'],
]

export const staff: Staff[] = [
  ...butlers.map(({ id, realname, avatar }) => ({ id, name: realname, avatar, answers: BUTLERS_ANSWERS })),
  {
    id: SHOP_SERVICE_ID,
    name: '商城客服',
    avatar: picture('avatar', 'woman-office-worker-light'),
    answers: [
      [/发货|物流|快递|几天/, '付款后 48 小时内发货，在“我的订单”里可以看到物流。'],
      [/[退换坏]/, '签收后七天内，可以在订单详情中申请退货。请保留好包装。'],
      [/优惠|便宜|折/, '会员等级越高，价格越优惠。商品页上显示的就是您的价格。'],
      [/^/, '好的，我马上为您核实，请稍等。'],
    ],
  },
]

const GREETING = '您好，很高兴为您服务。请问想了解什么？'

const chatMessages = table<ChatMessage>(() => [
  { personId: FATHER, staffId: BUTLER_ID, isByStaff: true, text: '陈叔叔您好，我是您的健康管家周静。有什么不清楚的，随时问我。' },
  { personId: FATHER, staffId: BUTLER_ID, isByStaff: false, text: '好的，谢谢小周。' },
  { personId: FATHER, staffId: BUTLER_ID, isByStaff: true, text: '这周的记录我看过了。请继续每天早晚各量一次血压。', isUnread: true },
  { personId: MOTHER, staffId: BUTLER_ID, isByStaff: true, text: '林阿姨您好，我是您的健康管家周静。有什么不清楚的，随时问我。' },
])

export const chatOf = (personId: number, staffId: number) => chatMessages.filter(message => message.personId === personId && message.staffId === staffId)

/**
 * Counts over all staff. Scripted answers from `write` leave `isUnread` unset and so don't add to
 * it, while greetings do.
 */
export const unreadChatsOf = (personId: number) => chatMessages.filter(message => message.personId === personId && message.isUnread).length

/** The service greets whoever writes to it about the shop. */
export function openWithCard(personId: number, card: OpeningMessage) {
  // `chatOf` compares with ===, so a staff id kept as the text '601' would match no chat.
  const chat = { personId, staffId: Number(card.sysUserId) }
  chatMessages.push({ ...chat, isByStaff: false, card }, { ...chat, isByStaff: true, text: GREETING, isUnread: true })
}

export function write(personId: number, { id, answers }: Staff, text: string) {
  const chat = { personId, staffId: id }
  // The `!` holds because each list ends with /^/. Without such a row this line would throw before
  // either message is stored.
  const [, answer] = answers.find(([when]) => when.test(text))!
  chatMessages.push({ ...chat, isByStaff: false, text }, { ...chat, isByStaff: true, text: answer })
}
