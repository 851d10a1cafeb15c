import type { AiChatMessage } from './messages'
import { reactive, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { awaitedAnswerEntry, listIn, questionEntry, storedEntries } from './messages'
import { useAnswerStream } from './useAnswerStream'
import { useChatScroll } from './useChatScroll'

export interface Question { msg: string, fileUrls?: string[], filePaths?: string[] }

/** The conversation on the screen: one that is being held, a stored one, or none yet. */
export function useConversation(isPageActive: () => boolean) {
  const messages = ref<AiChatMessage[]>([])
  /** The list is shown in place of the welcome card. */
  const isChatMode = ref(false)
  const isAnswering = ref(false)
  const conversationId = ref('')
  let liveMessageCount = 0
  /** The one stored conversation whose messages still count. */
  let opening: symbol | undefined

  const scroll = useChatScroll({ isListShown: () => isPageActive() && isChatMode.value, isAnswering: () => isAnswering.value })
  const stream = useAnswerStream(isAnswering, {
    onGrown: scroll.followAnswer,
    onConversationId: id => conversationId.value = id,
    onEnd(isWhole) {
      if (isWhole)
        scroll.resumeFollowing()
      if (!scroll.followBottom.value)
        return
      // The last lines, and the note under them, take their room a little later.
      for (const delay of [0, 220, 480])
        scroll.scrollToBottom(delay, true)
    },
  })

  function stopAnswer() {
    stream.stop()
    scroll.cancel()
  }

  function post({ msg, fileUrls = [], filePaths = [] }: Question) {
    stopAnswer()
    const key = `live-${++liveMessageCount}`
    const answer = reactive(awaitedAnswerEntry(key))
    messages.value.push(questionEntry(key, msg, filePaths), answer)
    isChatMode.value = true
    scroll.resumeFollowing()
    scroll.scrollToBottom()
    stream.start({ query: msg, ...conversationId.value && { conversationId: conversationId.value }, ...fileUrls.length && { fileUrls: [...fileUrls] } }, answer)
  }

  async function openConversation(givenId: string) {
    const id = givenId.trim()
    if (!id)
      return
    stopAnswer()
    const call = opening = Symbol('conversation')
    uni.showLoading({ title: '加载中...', mask: true })
    let failure: unknown
    const stored = await ApiModel.health.GetAIChatMessages({ conversationId: id, limit: 100, loading: false })
      .then(({ data }) => listIn(data?.data), reason => void (failure = reason))
    if (call !== opening)
      return
    opening = undefined
    uni.hideLoading()
    if (!stored)
      return explainFailure(failure, '加载会话失败')

    // A question that was waiting for its session may have gone out meanwhile.
    stopAnswer()
    messages.value = storedEntries(stored)
    conversationId.value = id
    isChatMode.value = true
    for (const delay of [0, 300])
      scroll.scrollToBottom(delay, true)
  }

  function clear() {
    opening = undefined
    messages.value = []
    conversationId.value = ''
    isChatMode.value = false
    liveMessageCount = 0
  }

  return { messages, isChatMode, isAnswering, scroll, stream, post, stopAnswer, openConversation, isOpening: () => !!opening, clear }
}
