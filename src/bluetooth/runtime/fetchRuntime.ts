/** On the web the runtime and its drivers come in a file of their own, in WeChat in a package of their own. */
export async function fetchRuntime() {
  // #ifdef H5
  // Fetched at launch, the drivers would compete with the first page for the line and the processor.
  if (typeof document !== 'undefined')
    await new Promise(resolve => setTimeout(resolve, 1000))
  // #endif
  return (await import('./WatchRuntime')).WatchRuntime
}
