export type Listeners<Payload> = ReturnType<typeof createListeners<Payload>>

/** The listeners of one event, called in the order they were added. One that throws does not keep the others from hearing. */
export function createListeners<Payload = void>() {
  type Listener = (payload: Payload) => unknown
  const listeners = new Set<Listener>()
  const remove = (listener: Listener) => void listeners.delete(listener)

  return {
    /** Returns the function that removes the listener again. */
    add(listener: Listener) {
      listeners.add(listener)
      return () => remove(listener)
    },
    remove,
    clear: () => listeners.clear(),
    tell(payload: Payload) {
      for (const listener of [...listeners]) {
        try {
          if (listeners.has(listener))
            listener(payload)
        }
        catch (error) {
          console.error('事件监听器执行失败', error)
        }
      }
    },
  }
}
