/**
 * Types for a user's notices: a message as listed, the paged request for the list, and the mark
 * that reports one as read.
 */
export interface SystemMessage {
  id: number
  /** The notice behind the message. */
  notifyId: number
  notifyTitle: string
  notifyContent: string
  notifyCreateTime: string
  /** 0: unread, 1: read. */
  notifyStatus: 0 | 1
}

export interface SystemMessageQuery {
  type: 0
  pageNum: number
  pageSize: number
  userId?: number
}

/**
 * `notifyStatus` admits 1 alone, so a mark can't turn a message back to unread.
 */
export interface ReadMark {
  id: number
  notifyId: number
  notifyStatus: 1
  notifyHandStatus: 2
}
