/*
 * Fetches the user's stored conversations page by page and holds the state of the sheet that lists
 * them. Opening the sheet asks for a first page, which replaces the rows; a further page is asked
 * for with the id of the last row and is appended. One symbol marks the newest request, so of
 * several overlapping calls only that one writes its result. The first page reports through one
 * status and the further pages through another.
 */
import type { AiConversation } from '@/domain/aiButler/conversations'
import type { LoadStatus } from '@/hooks/useLoaded'
import type { MoreStatus } from '@/hooks/usePagedList'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { formatTimestamp } from '@/utils/DateUtils'
import { listIn } from './messages'

/**
 * Gives '' when neither field holds an id; callers take that as "cannot be identified".
 */
const idOf = (conversation?: AiConversation) => String(conversation?.id ?? conversation?.conversationId ?? '').trim()

/**
 * The back end counts in seconds, so 1700000000 becomes 1700000000000 ms before formatting.
 */
export function conversationTime({ createdAt, updatedAt }: AiConversation) {
  return formatTimestamp(Number(createdAt ?? updatedAt) * 1000, 'YYYY-MM-DD HH:mm:ss')
}

/** The sheet of stored conversations. A further page begins after the last one listed, not at a number. */
export function useConversationList() {
  const historyVisible = ref(false)
  const conversations = ref<AiConversation[]>([])
  const status = ref<LoadStatus>('loading')
  const moreStatus = ref<MoreStatus>('more')
  /** The one call whose answer still counts. */
  let awaited: symbol | undefined

  async function loadPage(lastId?: string) {
    const call = awaited = Symbol('page')
    const page = await ApiModel.health.GetAIChatConversations({ limit: 20, ...lastId && { lastId } }).then(({ data }) => data ?? {}, () => undefined)
    // A newer request has begun meanwhile, so this result is dropped, even if it arrives last.
    if (call !== awaited)
      return
    awaited = undefined

    const entries = listIn(page?.data)
    if (lastId) {
      const listed = conversations.value.map(idOf)
      // Pages may overlap: with 1 and 2 listed, a page of 2 and 3 adds only 3. Rows without an id
      // are left out.
      conversations.value.push(...entries.filter(entry => idOf(entry) && !listed.includes(idOf(entry))))
    }
    else {
      conversations.value = entries
      status.value = page ? 'loaded' : 'failed'
    }
    moreStatus.value = !page ? 'failed' : page.hasMore ? 'more' : 'ended'
  }

  /** The rows of an earlier opening stay until the first page replaces them. */
  async function loadConversations(more: boolean) {
    if (!more) {
      // Both tests are needed: the status starts as 'loading' before anything was asked, and a
      // further page under way must not hold back a fresh first page.
      if (awaited && status.value === 'loading')
        return
      status.value = 'loading'
      moreStatus.value = 'more'
      return loadPage()
    }
    // After 'failed' the call goes through, so the same page can be tried again.
    if (awaited || moreStatus.value === 'ended')
      return
    const lastId = idOf(conversations.value[conversations.value.length - 1])
    moreStatus.value = lastId ? 'loading' : 'ended'
    if (lastId)
      await loadPage(lastId)
  }

  function openConversationList() {
    historyVisible.value = true
    return loadConversations(false)
  }

  function closeConversationList() {
    historyVisible.value = false
  }

  return { historyVisible, conversations, status, moreStatus, loadConversations, openConversationList, closeConversationList }
}
