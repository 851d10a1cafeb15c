/** Sends the changes of the cart in the order of the taps, however slow the network is. */
export function useCartChanges() {
  let changes = 0
  let sent: Promise<unknown> = Promise.resolve()

  function send<Answer>(request: () => Promise<Answer>) {
    changes++
    const answered = sent.then(request)
    sent = answered.catch(failure => console.warn('购物车修改失败', failure))
    return answered
  }

  /** What `read` finds once every change has been answered: an older state of the cart would undo the user's last taps. */
  async function afterChanges<Answer>(read: () => Promise<Answer>): Promise<Answer> {
    await sent
    const known = changes
    const answer = await read()
    return known === changes ? answer : afterChanges(read)
  }

  return { send, afterChanges }
}
