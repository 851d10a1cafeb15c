import { nextTick, ref } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'

/** A longer pull towards the older messages means that the user wants to read there. */
const PULL_PX = 56
const DEBOUNCE_MS = 90

interface ListTouch { changedTouches: ArrayLike<{ clientY: number }> }

/** Keeps the list at its bottom while an answer grows, unless the user has pulled it away. */
export function useChatScroll(page: { isListShown: () => boolean, isAnswering: () => boolean }) {
  const scrollTarget = ref('')
  const followBottom = ref(true)
  const delayed = usePageTimer()
  const debounced = usePageTimer()
  let anchorToggle = false
  /** Set while a finger is on the list. */
  let touchStartY: number | undefined

  /** The list moves only when its target changes, so two anchors take turns. */
  async function moveToBottom() {
    scrollTarget.value = ''
    await nextTick()
    if (!page.isListShown())
      return
    anchorToggle = !anchorToggle
    scrollTarget.value = anchorToggle ? 'chat-bottom-anchor-a' : 'chat-bottom-anchor-b'
  }

  function scrollToBottom(delay = 0, force = false) {
    const mayMove = () => page.isListShown() && (force || !page.isAnswering() || followBottom.value)
    if (!mayMove())
      return
    if (delay > 0)
      return delayed.after(delay, () => mayMove() && moveToBottom())
    debounced.cancelAll()
    if (force)
      nextTick(moveToBottom)
    else
      debounced.after(DEBOUNCE_MS, () => nextTick(moveToBottom))
  }

  /** Not under a finger: the list would be snatched back before a pull could end. */
  function followAnswer() {
    if (followBottom.value && page.isAnswering() && touchStartY === undefined)
      moveToBottom()
  }

  function resumeFollowing() {
    followBottom.value = true
  }

  /** Forgets the moves that are pending, and a touch whose end was never reported. */
  function cancel() {
    delayed.cancelAll()
    debounced.cancelAll()
    touchStartY = undefined
  }

  function touchStart({ changedTouches }: ListTouch) {
    touchStartY = changedTouches[0]?.clientY
  }

  function touchEnd({ changedTouches }: ListTouch) {
    if (page.isAnswering() && touchStartY !== undefined && changedTouches[0]?.clientY - touchStartY > PULL_PX)
      followBottom.value = false
    touchStartY = undefined
  }

  return { scrollTarget, followBottom, scrollToBottom, followAnswer, resumeFollowing, cancel, touchStart, touchEnd }
}
