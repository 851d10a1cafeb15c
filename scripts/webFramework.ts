import type { Plugin } from 'vite'

const FRAMEWORK = /\/uni-h5\.es\.js$/

/** What the framework does wrong on the web: a line of its code, and what stands there instead. */
const MENDS = [
  {
    // It keeps the document's listeners of whatever can be dragged in two variables for all: of several picker columns,
    // swipers or swipe rows on a page, only the last takes its own away, and the others hold the page for good.
    line: 'function useTouchtrack(element, method, useCancel) {',
    mended: 'function useTouchtrack(element, method, useCancel) { let __mouseMoveEventListener, __mouseUpEventListener;',
  },
  {
    // On the way back it unloads as many pages as the user has left. One that has not appeared yet isn't among those it knows,
    // so the page that he returns to went in its place, and took no more answers. Pages are numbered in their order.
    line: 'for (let i = start; i > end; i--) {',
    mended: 'for (let i = start; i >= 0 && getPage$BasePage(keys[i]).id > getStateId(); i--) {',
  },
]

/** Mends the framework's own faults in the web build. */
export function webFramework(): Plugin {
  return {
    name: 'kestova:web-framework',
    apply: 'build',
    transform(code, id) {
      if (!FRAMEWORK.test(id))
        return
      return MENDS.reduce((mendedCode, { line, mended }) => {
        if (mendedCode.split(line).length !== 2)
          this.error(`The framework has changed: see whether it still needs another "${line}".`)
        return mendedCode.replace(line, () => mended)
      }, code)
    },
  }
}
