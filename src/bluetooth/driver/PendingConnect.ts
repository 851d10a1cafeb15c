/** The promise of a `connectDevice` that the link alone does not settle, but the driver's later steps. */
export class PendingConnect<Result> {
  private waiting?: { resolve: (result: Result) => void, reject: (error: unknown) => void }

  /** One that is still open fails: its caller must not wait for ever. */
  open() {
    this.reject(new Error('设备连接已被新的连接会话替换'))
    return new Promise<Result>((resolve, reject) => this.waiting = { resolve, reject })
  }

  /** Like `reject`, it does nothing when none is open. */
  resolve(result: Result) {
    this.waiting?.resolve(result)
    this.waiting = undefined
  }

  reject(error: unknown) {
    this.waiting?.reject(error)
    this.waiting = undefined
  }
}
