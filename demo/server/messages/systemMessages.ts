/*
 * Builds the system messages of two people from notices dated in days before today, so that they
 * stay recent whenever the demo runs. Notices and weekly reports are merged, sorted and marked as
 * read or unread before they enter the table. Reading and deleting then work on that one table by
 * person.
 */
import type { SystemMessage } from '@/domain/messages/systemMessages'
import dayjs from 'dayjs'
import { daysAgo } from '../account/organizations'
import { FATHER, MOTHER } from '../data/people'
import { table } from '../state'

interface StoredMessage extends SystemMessage {
  personId: number
}

type Notice = [daysAgo: number, time: string, title: string, content: string]

const WEEKS = 12

function weeklyReports() {
  // Days back to the last Monday before today: Wednesday gives (3 + 6) % 7 = 2, Sunday 6. Monday
  // would give 0, but a report dated today at 08:00 could still lie in the future, so it takes 7.
  const latestMonday = dayjs().day() === 1 ? 7 : (dayjs().day() + 6) % 7
  return Array.from({ length: WEEKS }, (_, week): Notice =>
    [latestMonday + 7 * week, '08:00:00', '健康周报', '您上一周的健康周报已生成。打开“健康”页，点“查看健康报告”，就能看到睡眠、血压和运动的变化。'])
}

const notices: Notice[] = [
  [1, '19:20:00', '家人关心您', '您的女儿陈晓雯查看了您今天的健康数据。\n有空时给她报个平安吧。'],
  [2, '10:05:00', '社区健步走活动', '本周六上午九点，西湖文三路店组织健步走，全程约三公里。\n请穿防滑的鞋，带好水杯。在“服务活动”中可以报名。'],
  [5, '16:40:00', '积分到账', '您参加健康打卡获得的积分已到账，可以在积分商城兑换商品。'],
  [9, '09:30:00', '测量提醒', '为了看清血压的变化，请尽量在每天的同一时间测量。\n测量前静坐五分钟，手臂与心脏同高。'],
  [13, '11:15:00', '订单已签收', '您在健康商城购买的商品已签收。收到后请检查是否完好，有问题可以在订单中联系客服。'],
  [18, '15:00:00', '高温天气提醒', '近日气温较高，请避开中午外出，每次少量、多次喝水。\n出现头晕、恶心时，请立即到阴凉处休息，并联系家人。'],
  [24, '20:10:00', '手表电量低', '您的手表电量不足两成。请在睡觉前充好电，以免漏掉夜里的睡眠数据。'],
  [31, '09:00:00', '年度体检', '社区卫生服务中心的免费体检已开始预约。体检前一晚十点后请不要进食。'],
  [38, '14:25:00', '管家回访', '您的健康管家周静已完成本月回访，建议已写入您的健康档案。'],
  [46, '10:50:00', '服务协议更新', '《用户服务协议》已更新。您可以在“我的”“设置”中查看全文。'],
  [55, '17:35:00', '新的家人', '陈晓雯已成为您的家人。你们现在可以互相查看健康数据。'],
  [63, '08:45:00', '健康讲座', '“怎样吃得少盐又有味”讲座的录像已上线，可以在“发现”页观看。'],
  [72, '13:10:00', '会员等级', '感谢您坚持记录健康数据。等级越高，商城的会员价越优惠。'],
]

const UNREAD = 2

function messagesFor(personId: number, own: Notice[], unread: number) {
  // Sorts a copy, fewest days ago first and then the later time. Times compare as text because
  // they are padded with zeros. The unread ones are counted from the front, so this must come
  // before the mapping.
  const newestFirst = [...own].sort(([daysA, timeA], [daysB, timeB]) => daysA - daysB || timeB.localeCompare(timeA))
  return newestFirst.map(([days, time, notifyTitle, notifyContent], index) =>
    ({ personId, notifyTitle, notifyContent, notifyCreateTime: daysAgo(days, time), notifyStatus: index < unread ? 0 as const : 1 as const }))
}

/** Of each person the newest comes first. */
export const systemMessages = table<StoredMessage>(() => [
  ...messagesFor(FATHER, [...notices, ...weeklyReports()], UNREAD),
  ...messagesFor(MOTHER, weeklyReports(), 0),
].map((message, index) => ({ id: index + 1, notifyId: 9001 + index, ...message })))

export const systemMessagesOf = (personId: number) => systemMessages.filter(message => message.personId === personId)

export function deleteSystemMessages(personId: number, ids: number[]) {
  const kept = systemMessages.filter(message => message.personId !== personId || !ids.includes(message.id))
  // Empties and refills the same array, since `systemMessages` is a constant that the other
  // functions read.
  systemMessages.splice(0, systemMessages.length, ...kept)
}
