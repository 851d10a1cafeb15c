import { wearKitCalls } from '~demo/phone/huaweiWear'

/** Fills with what the app asks of the Huawei wear kit from now on. */
export function recordKitCalls() {
  const calls: { method: string, fields: Record<string, any> }[] = []
  wearKitCalls.add(call => calls.push(call))
  return {
    /** The fields of each call of one method. */
    of: (wanted: string) => calls.filter(({ method }) => method === wanted).map(({ fields }) => fields),
    /** The methods called since it was last asked. */
    take: () => calls.splice(0).map(({ method }) => method),
  }
}
