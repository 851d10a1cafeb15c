import { onBackPress } from '@dcloudio/uni-app'
import { nextTick, ref, shallowRef } from 'vue'
import { onOwnerEnd } from './onOwnerEnd'

export interface ShowModalOptions {
  title?: string
  content?: string
  cancelText?: string
  confirmText?: string
  showCancel?: boolean
  /** A tap beside the box counts as cancel. */
  clickMaskClose?: boolean
  alignStyle?: 'left' | 'center' | 'right' | 'justify'
  // The callbacks run only when the user has answered.
  success?: (confirmed: true) => void
  fail?: () => void
  complete?: (confirmed: boolean) => void
}

/** What a page holds of a dialog: `const varnPopupRef = ref<Modal>()`. */
export interface Modal {
  /** False also means "went away unanswered": whatever the cancel button sets off belongs in `fail` or `complete`. */
  showModal: (options?: ShowModalOptions) => Promise<boolean>
}

/** For a page whose question may no longer hold before it is answered. */
export interface RevocableModal extends Modal {
  /** Closes without an answer: false, and no callback. */
  dismiss: () => void
}

const defaults = {
  title: '温馨提示',
  content: '',
  cancelText: '取消',
  confirmText: '确定',
  showCancel: true,
  clickMaskClose: false,
  alignStyle: 'center',
} satisfies ShowModalOptions

/** The state of a dialog that is asked with `showModal` and answers once. */
export function useModalPromise() {
  const visible = ref(false)
  const options = shallowRef<ShowModalOptions>(defaults)
  let resolveOpen: ((confirmed: boolean) => void) | undefined

  /** False when no dialog was open, as for a second tap while it fades. */
  function settle(confirmed: boolean) {
    const resolve = resolveOpen
    resolveOpen = undefined
    visible.value = false
    resolve?.(confirmed)
    return !!resolve
  }

  const dismiss = () => settle(false)

  function showModal(given: ShowModalOptions = {}) {
    dismiss()
    options.value = { ...defaults, ...given }
    // Hidden for one render, so that a dialog which replaces another enters anew.
    nextTick(() => visible.value = !!resolveOpen)
    return new Promise<boolean>(resolve => resolveOpen = resolve)
  }

  function answer(confirmed: boolean) {
    // Read first: a callback may open the next dialog.
    const { success, fail, complete } = options.value
    if (!settle(confirmed))
      return
    if (confirmed)
      success?.(true)
    else
      fail?.()
    complete?.(confirmed)
  }

  // The back key closes the dialog and keeps the page. The page's own `navigateBack` goes through.
  onBackPress(({ from }) => from === 'backbutton' && dismiss())
  onOwnerEnd(dismiss)

  return { visible, options, showModal, confirm: () => answer(true), cancel: () => answer(false), dismiss }
}
