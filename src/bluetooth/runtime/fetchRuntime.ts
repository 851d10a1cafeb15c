// #ifndef H5
import { WatchRuntime } from './WatchRuntime'
// #endif

/** On the web the runtime and its drivers come in a file of their own; a phone build can't be split. */
export async function fetchRuntime(): Promise<typeof WatchRuntime> {
  let runtime
  // #ifdef H5
  // Fetched at launch, the drivers would compete with the first page for the line and the processor.
  if (typeof document !== 'undefined')
    await new Promise(resolve => setTimeout(resolve, 1000))
  runtime = (await import('./WatchRuntime')).WatchRuntime
  // #endif
  // #ifndef H5
  runtime = WatchRuntime
  // #endif
  return runtime
}
