import type { OpeningMessage } from '@/domain/messages/staffChat'
import { table } from '../state'

export interface ChatMessage {
  personId: number
  staffId: number
  isByStaff: boolean
  time: number
  text?: string
  /** The goods that the user writes about. */
  card?: OpeningMessage
}

export const SHOP_SERVICE_ID = 601

const chatMessages = table<ChatMessage>()

export const chatOf = (personId: number, staffId: number) => chatMessages.filter(message => message.personId === personId && message.staffId === staffId)

export function write(message: Omit<ChatMessage, 'time'>) {
  chatMessages.push({ ...message, time: Date.now() })
}
