/** Settles a call and lets whoever awaits it react. */
function thenWait(settle: () => void) {
  settle()
  return new Promise(resolve => setTimeout(resolve))
}

/** A request that the test answers by hand, in any order: `calls[0].answer(data)` or `.fail()`. */
export function pendingRequest<Data, Params = void>() {
  const calls: { params: Params, answer: (data: Data | null) => Promise<unknown>, fail: () => Promise<unknown> }[] = []

  function request(params: Params) {
    return new Promise<{ data: Data | null }>((resolve, reject) => {
      calls.push({ params, answer: data => thenWait(() => resolve({ data })), fail: () => thenWait(() => reject(new Error('offline'))) })
    })
  }

  return { request, calls }
}
