import type { ShowModalOptions } from '@/hooks/useModalPromise'
import { useModalPromise } from '@/hooks/useModalPromise'

export function useBottomPopup() {
  const { showModal: show, dismiss: closeModal, ...dialog } = useModalPromise()

  /** Unlike `VarnPopup`'s, the promise rejects with false on cancel, and stays open when the popup goes away unanswered. */
  function showModal(options: Omit<ShowModalOptions, 'clickMaskClose' | 'alignStyle'> = {}) {
    return new Promise<true>((resolve, reject) => {
      show({
        ...options,
        complete(confirmed) {
          options.complete?.(confirmed)
          if (confirmed)
            resolve(confirmed)
          else
            reject(confirmed)
        },
      })
    })
  }

  return { ...dialog, showModal, closeModal }
}
