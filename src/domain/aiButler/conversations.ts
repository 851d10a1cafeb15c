/** A question as it is posted to the stream. */
export interface AiChatRequest {
  query: string
  /** Left out for the first question of a conversation. */
  conversationId?: string
  fileUrls?: string[]
}

type Id = string | number | null
/** Epoch seconds. */
type Seconds = number | string | null

export interface AiConversation {
  id?: Id
  conversationId?: Id
  name?: string | null
  createdAt?: Seconds
  updatedAt?: Seconds
}

export interface AiConversationPage {
  data?: AiConversation[] | null
  hasMore?: boolean | null
}

/** One question with its answer. */
export interface AiStoredMessage {
  id?: Id
  messageId?: Id
  msgId?: Id
  chatMessageId?: Id
  createdAt?: Seconds
  query?: string | null
  /** The whole text, think tags included. */
  answer?: string | null
  messageFiles?: ({ url?: string, fileUrl?: string, path?: string } | null)[] | null
}
