import { ref } from 'vue'

/** A swipe with a mouse ends in a click, which is not meant to close. */
const CLICK_AFTER_SWIPE_MS = 200

export function useImagePreview(onClose: () => void) {
  const isShown = ref(false)
  const pictures = ref<string[]>([])
  const position = ref(0)
  let swipedAt = 0

  /** Starts at `current` when the list holds it, else at `index`. */
  function open(urls?: string[] | null, index: number | string = 0, current?: string) {
    if (!urls?.length)
      return
    const start = current && urls.includes(current) ? urls.indexOf(current) : Number(index)
    pictures.value = [...urls]
    position.value = start in urls ? start : 0
    isShown.value = true
  }

  function close() {
    if (!isShown.value)
      return
    isShown.value = false
    onClose()
  }

  function swipeTo(index: number) {
    position.value = index
    swipedAt = Date.now()
  }

  function tap() {
    if (Date.now() - swipedAt > CLICK_AFTER_SWIPE_MS)
      close()
  }

  return { isShown, pictures, position, open, close, swipeTo, tap }
}
