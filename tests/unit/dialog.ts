import type { Ref } from 'vue'
import type { Modal } from '@/hooks/useModalPromise'
import { expect, vi } from 'vitest'
import { useModalPromise } from '@/hooks/useModalPromise'

/** Inside `mountPage`: stands in for the page's `VarnPopup`, with its real state. */
export function attachDialog(target: Ref<Modal | undefined>) {
  const dialog = useModalPromise()
  target.value = dialog

  /** Waits for the dialog, taps the button with this text, and gives what it had asked. */
  async function tap(button: string) {
    await vi.waitUntil(() => dialog.visible.value, { interval: 5 })
    const { content, confirmText, cancelText, showCancel } = dialog.options.value
    expect([confirmText, showCancel && cancelText]).toContain(button)
    dialog[button === confirmText ? 'confirm' : 'cancel']()
    return content
  }

  return { ...dialog, tap }
}
