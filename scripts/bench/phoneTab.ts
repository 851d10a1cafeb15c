import type { BareChromium, Tab } from './bareChromium'
import { phoneScreen } from '~tests/e2e/browser'

/** The entries of the browser's `localStorage`. */
export type WebStorage = [key: string, value: string][]

const callOf = <Argument>(run: (argument: Argument) => unknown, argument?: Argument) => `(${run})(${JSON.stringify(argument)})`

/** `run` travels as text: it sees nothing but its argument. */
export async function evaluate<Argument, Result>(tab: Tab, run: (argument: Argument) => Result, argument?: Argument): Promise<Awaited<Result>> {
  const { result, exceptionDetails } = await tab.send('Runtime.evaluate', { expression: callOf(run, argument), awaitPromise: true, returnByValue: true })
  if (exceptionDetails)
    throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
  return result.value
}

export function runBeforeApp<Argument>(tab: Tab, run: (argument: Argument) => unknown, argument?: Argument) {
  return tab.send('Page.addScriptToEvaluateOnNewDocument', { source: callOf(run, argument) })
}

/** Runs in the page, before the app. The app's own error handler logs what it catches. */
function collectErrors() {
  const errors: string[] = []
  const log = console.error
  window.addEventListener('error', event => errors.push(event.message))
  window.addEventListener('unhandledrejection', event => errors.push(String(event.reason?.stack ?? event.reason)))
  console.error = (...parts) => {
    errors.push(parts.join(' '))
    log(...parts)
  }
  Object.assign(window, { errors })
}

/** Collects errors, failed requests and the back end's refusals, and returns the function that lists them. */
async function watchForProblems(tab: Tab) {
  const failed: string[] = []
  const jsonAnswers = new Map<string, string>()
  await runBeforeApp(tab, collectErrors)
  tab.on('Network.loadingFailed', ({ canceled, errorText }) => canceled || failed.push(`no answer: ${errorText}`))
  tab.on('Network.responseReceived', ({ requestId, response: { status, url, mimeType } }) => {
    if (status >= 400)
      failed.push(`status ${status}: ${url}`)
    else if (mimeType.includes('json'))
      jsonAnswers.set(requestId, url)
  })

  return async () => {
    for (const [requestId, url] of [...jsonAnswers]) {
      // An answer that is still arriving has no body yet.
      const envelope = await tab.send('Network.getResponseBody', { requestId }).then(({ body }) => JSON.parse(body), () => undefined)
      if (envelope?.code)
        failed.push(`code ${envelope.code}: ${url} ${envelope.msg}`)
    }
    return [...failed, ...await evaluate(tab, () => (window as unknown as { errors: string[] }).errors)]
  }
}

/** A blank tab on the tests' phone, which holds `storage` and none of the app's files. */
export async function openPhoneTab(browser: BareChromium, storage: WebStorage) {
  const tab = await browser.newTab()
  const { viewport, isMobile, hasTouch, locale, timezoneId } = phoneScreen
  await tab.send('Page.enable')
  await tab.send('Network.enable')
  await tab.send('Emulation.setDeviceMetricsOverride', { ...viewport, deviceScaleFactor: 1, mobile: isMobile })
  await tab.send('Emulation.setTouchEmulationEnabled', { enabled: hasTouch })
  await tab.send('Emulation.setLocaleOverride', { locale })
  await tab.send('Emulation.setTimezoneOverride', { timezoneId })
  await runBeforeApp(tab, entries => entries.forEach(([key, value]) => localStorage.setItem(key, value)), storage)
  return { tab, problems: await watchForProblems(tab) }
}
