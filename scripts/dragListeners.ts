import type { Plugin } from 'vite'

const FRAMEWORK = /\/uni-h5\.es\.js$/
const DRAGGABLE = 'function useTouchtrack(element, method, useCancel) {'

/**
 * On the web the framework keeps the document's listeners of whatever can be dragged in two variables for all: of several
 * picker columns, swipers or swipe rows on a page, only the last takes its own away, and the others hold the page for good.
 * Here each has its own two.
 */
export function dragListeners(): Plugin {
  return {
    name: 'kestova:drag-listeners',
    apply: 'build',
    transform(code, id) {
      if (!FRAMEWORK.test(id))
        return
      if (!code.includes(DRAGGABLE))
        this.error('The framework follows a drag differently now: see whether it still leaves listeners on the document.')
      return code.replace(DRAGGABLE, `${DRAGGABLE} let __mouseMoveEventListener, __mouseUpEventListener;`)
    },
  }
}
