/*
 * Seeds past conversations for one person and lists anyone's conversations by their latest
 * exchange. The seeded answers come from `answerTo`, as those of a live chat do, so both read
 * alike.
 */
import { FATHER, personById } from '../data/people'
import { DAY, MINUTE } from '../data/readings/calendar'
import { picture } from '../pictures/address'
import { table } from '../state'
import { answerTo, SET_ANSWERS } from './answers'

interface Exchange { time: number, query: string, answer: string, fileUrls: string[] }

interface Conversation {
  id: string
  personId: number
  /** Oldest first, and never empty. */
  exchanges: Exchange[]
}

export const PICTURES_QUESTION = '帮我看看这顿午饭合适吗？'
/** The first of fifty. */
const LONG_CONVERSATION_QUESTION = '我想从头问问怎么保养身体'

const SET_QUESTIONS = [...SET_ANSWERS.keys()]
const OTHER_QUESTIONS = ['早上起来头有点晕', '膝盖上楼时疼怎么办？', '体检前要注意什么？', '夏天喝多少水合适？', '最近胃口不太好', '小腿夜里抽筋是缺钙吗？']
const EVERYDAY_QUESTIONS = [...SET_QUESTIONS, ...OTHER_QUESTIONS]

function pastConversation(daysAgo: number, questions: string[], fileUrls: string[] = []): Conversation {
  // The 37 minutes for each day move the conversations to different times of day. Exchanges lie
  // two minutes apart, so the last of fifty comes 98 minutes after the first, still well in the
  // past.
  const start = Date.now() - daysAgo * (DAY + 37 * MINUTE)
  return {
    id: `past-${daysAgo}`,
    personId: FATHER,
    exchanges: questions.map((query, index) => ({ time: start + index * 2 * MINUTE, query, answer: answerTo(query, personById(FATHER), fileUrls.length), fileUrls })),
  }
}

/**
 * The ids stay unique because the days do: 1, 2, and then the odd numbers from 3 to 49.
 */
export const conversations = table(() => [
  pastConversation(1, [PICTURES_QUESTION], [picture('goods', 'steaming-bowl'), picture('goods', 'green-salad')]),
  pastConversation(2, [LONG_CONVERSATION_QUESTION, ...Array.from({ length: 49 }, (_, index) => EVERYDAY_QUESTIONS[index % EVERYDAY_QUESTIONS.length])]),
  ...Array.from({ length: 24 }, (_, index) => pastConversation(3 + index * 2, [EVERYDAY_QUESTIONS[index % EVERYDAY_QUESTIONS.length]])),
])

/**
 * The `!` holds only while no conversation is left without an exchange.
 */
export const lastTimeOf = ({ exchanges }: Conversation) => exchanges.at(-1)!.time

/** The one that was last asked in comes first. */
export function conversationsOf(personId: number) {
  // `filter` makes a new array, so sorting it leaves the order of the table alone.
  return conversations.filter(conversation => conversation.personId === personId).sort((a, b) => lastTimeOf(b) - lastTimeOf(a))
}
