import { bluetoothLogger } from '../logger'

/** For the steps of a clean-up: one that fails is logged and does not stop the next. */
export async function safely(failureText: string, context: object, step: () => unknown) {
  try {
    await step()
  }
  catch (error) {
    bluetoothLogger.error(failureText, { ...context, error })
  }
}
