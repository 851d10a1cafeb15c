/*
 * Serves the butler's quick questions, the free count, the chat and the stored conversations. A
 * chat passes the refusals first, then stores the exchange and counts it, and only then streams
 * the answer, so the history holds the whole answer even when the stream breaks off. Conversations
 * are looked up among the user's own, so the id of someone else's is refused just like an unknown
 * one.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { AiChatRequest, AiConversationPage, AiStoredMessage } from '@/domain/aiButler/conversations'
import { UNCLE } from '../data/people'
import { dayOf, seconds } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { table } from '../state'
import { answerTo, GROWING_QUESTION, QUICK_QUESTIONS } from './answers'
import { conversations, conversationsOf, lastTimeOf } from './conversations'
import { asGrowingEvent, asSmallEvents, endEvent, streamOf } from './stream'

/** Whoever asks one of these gets that failure. */
export const FAILING_QUESTIONS = { status500: '演示服务器出错', refusal: '演示拒绝回答', expired: '演示登录过期', cut: '演示连接中断' }

/**
 * Kept apart from the exchanges, so that the seeded conversations use up none of the free count.
 */
const askedQuestions = table<{ personId: number, day: number }>()

function freeCountOf({ id }: Person) {
  // Only today's entries count, so the full number is back the next day: three questions today
  // leave 27 of 30.
  return (id === UNCLE ? 1 : 30) - askedQuestions.filter(({ personId, day }) => personId === id && day === dayOf(Date.now())).length
}

const ownConversation = (user: Person, id: string) => conversationsOf(user.id).find(conversation => conversation.id === id) ?? refuse('会话不存在')

function chat(user: Person, { query, conversationId, fileUrls = [] }: AiChatRequest) {
  if (query === FAILING_QUESTIONS.status500)
    return new Response('Internal Server Error', { status: 500 })
  if (query === FAILING_QUESTIONS.refusal)
    refuse('这个问题暂时无法回答，请换个问法')
  if (query === FAILING_QUESTIONS.expired) {
    // This has to come before the refusal, since the checks here count on `refuse` not returning.
    user.session++
    refuse('登录状态已过期，请重新登录', 401)
  }
  if (!query?.trim())
    refuse('请输入要咨询的问题')
  // Checked before anything is stored, so a refused question leaves no conversation behind and
  // costs nothing.
  if (freeCountOf(user) <= 0)
    refuse('今日免费对话次数已用完')

  // After the 26 seeded conversations the first new one is `asked-27`. Its exchanges are empty
  // only until the push below.
  const conversation = conversationId ? ownConversation(user, conversationId) : { id: `asked-${conversations.length + 1}`, personId: user.id, exchanges: [] }
  if (!conversationId)
    conversations.push(conversation)
  const answer = answerTo(query, user, fileUrls.length)
  conversation.exchanges.push({ time: Date.now(), query, answer, fileUrls })
  askedQuestions.push({ personId: user.id, day: dayOf(Date.now()) })

  const pieces = query === GROWING_QUESTION ? asGrowingEvent(answer) : asSmallEvents(answer)
  // Half of the pieces, rounded down, go out without an end event: 4 of 9.
  if (query === FAILING_QUESTIONS.cut)
    return streamOf(pieces.slice(0, Math.floor(pieces.length / 2)), 'cut')
  // The end event carries the id, which a client needs to go on with a new conversation.
  return streamOf([...pieces, endEvent(conversation.id)])
}

export const aiButler: Routes = {
  'GET customer/ai/getQuickQuestion': () => QUICK_QUESTIONS,
  'GET customer/ai/getFreeCount': ({ user }) => freeCountOf(user),
  'GET customer/ai/createConversation': ({ user }) => `session-${user.id}-${Date.now()}`,
  'POST ai/chat/chat': ({ user, body }) => chat(user, body as AiChatRequest),

  'POST ai/chat/conversations': ({ user, params: { lastId, limit = 20 } }): AiConversationPage => {
    const all = conversationsOf(user.id)
    // `lastId` is the last one already received, so the page starts behind it. With 26
    // conversations and a limit of 20, the first page has more to come; the second starts at 20
    // and, as 40 is not below 26, is the last.
    const start = lastId ? all.indexOf(ownConversation(user, lastId)) + 1 : 0
    const data = all.slice(start, start + limit).map((conversation) => {
      const [first] = conversation.exchanges
      return { id: conversation.id, name: first.query, createdAt: seconds(first.time), updatedAt: seconds(lastTimeOf(conversation)) }
    })
    return { data, hasMore: start + limit < all.length }
  },

  'POST ai/chat/messages': ({ user, params: { conversationId, limit = 20 } }): { data: AiStoredMessage[] } => {
    // Numbered before the cut below, so an id stays the same whatever the limit.
    const messages = ownConversation(user, conversationId).exchanges.map(({ time, query, answer, fileUrls }, index) =>
      ({ id: `${conversationId}-${index + 1}`, createdAt: seconds(time), query, answer, messageFiles: fileUrls.map(url => ({ url })) }))
    // The latest ones, still oldest first: of 50 exchanges, a limit of 20 gives 31 to 50.
    return { data: messages.slice(-limit) }
  },
}
