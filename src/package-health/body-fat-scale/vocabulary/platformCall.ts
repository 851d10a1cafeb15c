interface Callbacks<Result> {
  success?: (result: Result) => void
  fail?: (failure: any) => void
}

export { sleep as delayMs } from '@/utils/tools/timing'

/** Makes a promise of a call that answers through callbacks. */
export function promisePlatformCall<Options extends object, Result>(call: (options: Options & Callbacks<Result>) => unknown) {
  return (options = {} as Omit<Options, keyof Callbacks<Result>>) =>
    new Promise<Result>((success, fail) => call({ ...options, success, fail } as Options & Callbacks<Result>))
}
