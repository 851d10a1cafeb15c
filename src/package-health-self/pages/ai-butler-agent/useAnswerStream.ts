import type { Ref } from 'vue'
import type { AnswerEntry } from './messages'
import type { AiChatRequest } from '@/domain/aiButler/conversations'
import { ref } from 'vue'
import { authExpiredHandler } from '@/api/authExpired'
import { SseError } from '@/package-health-self/aiButler/stream/connection'
import { SseClient } from '@/package-health-self/aiButler/stream/SseClient'
import { takesAndroidPath } from '@/package-health-self/aiButler/stream/transports'
import { toast } from '@/utils/toast'
import { streamMeans } from '#phone/streams'
import { createAnswerBuffer } from './answerBuffer'
import { applyAnswerText, createDots, finishAnswer } from './liveAnswer'
import { oncePerFrame } from './oncePerFrame'

interface Listeners {
  /** At most once a frame. */
  onGrown: () => void
  onConversationId: (id: string) => void
  /** Not when `stop` has ended it. */
  onEnd: (isWhole: boolean) => void
}

function conversationIdIn(data: object | string) {
  const id = typeof data === 'string' ? data : (data as { conversationId?: unknown }).conversationId
  return typeof id === 'string' ? id.trim() : ''
}

function tellFailure(failure: unknown) {
  console.warn('回答中断', failure)
  const refusal = failure instanceof SseError ? failure.refusal : undefined
  if (refusal)
    authExpiredHandler(refusal.code)
  toast(refusal?.msg || '回答中断，请重试', { duration: 2000 })
}

/** Posts a question and writes the answer into its entry as it arrives, one at a time. */
export function useAnswerStream(isAnswering: Ref<boolean>, { onGrown, onConversationId, onEnd }: Listeners) {
  const isAndroid = takesAndroidPath()
  const useRenderBridge = isAndroid && streamMeans().renderLayer
  /** The request for the render layer. It holds the token: never log it. */
  const transportEnc = ref('')
  const { restartDots, stopDots } = createDots()
  let liveClient: SseClient | undefined
  let frame: ReturnType<typeof oncePerFrame> | undefined
  let finishEntry: ((isWhole: boolean) => void) | undefined

  /** Unless the answer is whole, its entry says that it isn't. */
  function stop(isWhole = false) {
    frame?.cancel()
    stopDots()
    isAnswering.value = false
    transportEnc.value = ''
    liveClient?.close({ emitClose: false })
    liveClient = undefined
    finishEntry?.(isWhole)
    finishEntry = undefined
  }

  function handToRenderLayer(request: object) {
    transportEnc.value = JSON.stringify(request)
    return () => void (transportEnc.value = '')
  }

  function start(request: AiChatRequest, entry: AnswerEntry) {
    stop()
    isAnswering.value = true
    restartDots(entry)
    const buffer = createAnswerBuffer()

    // Every drawing repairs the whole text: a slow phone that drew at each event would fall ever further behind.
    frame = oncePerFrame(() => {
      applyAnswerText(buffer.text(), entry)
      restartDots(entry)
      onGrown()
    })
    const render = frame.request

    finishEntry = (isWhole) => {
      applyAnswerText(buffer.text(), entry)
      finishAnswer(entry, { isWhole })
    }

    function onStreamData(text: string) {
      buffer.takeStreamData(text)
      render()
    }

    liveClient = new SseClient('/ai/chat/chat', {
      method: 'POST',
      data: request,
      onMessage(data, event) {
        buffer.takeMessage(data, event)
        // "end" only names the conversation: the answer ends with the stream.
        if (event !== 'end')
          render()
        else if (conversationIdIn(data))
          onConversationId(conversationIdIn(data))
      },
      onError(failure) {
        stop()
        onEnd(false)
        tellFailure(failure)
      },
      onClose() {
        stop(true)
        onEnd(true)
      },
      onStreamData: isAndroid ? onStreamData : undefined,
      onAndroidRenderTransport: useRenderBridge ? handToRenderLayer : undefined,
    })
    liveClient.connect()
  }

  return { useRenderBridge, transportEnc, start, stop }
}
