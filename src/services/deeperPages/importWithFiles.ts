// In the web build, `scripts/webChunks.ts` puts this around every `import()`.
import { sleep } from '@/utils/tools/timing'

/** Leaving the site breaks off what is on its way, and is no failure: by then, the page is gone and throws nothing more. */
const FAREWELL_MS = 100

/** What has arrived or is on its way, by address. */
const files = new Map<string, Promise<unknown>>()

async function download(address: string) {
  const response = await fetch(address)
  if (!response.ok)
    // Not so with a server in trouble: it may have the file again later.
    throw Object.assign(new Error(`status ${response.status}`), { isGone: response.status < 500 })
  await response.arrayBuffer()
}

function addStyleSheet(address: string) {
  return new Promise((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: address })
    link.onload = resolve
    link.onerror = () => {
      link.remove()
      // A link doesn't tell why.
      download(address).then(() => reject(new Error('no style sheet')), reject)
    }
    document.head.append(link)
  })
}

/** What `index.html` names comes, or is lost, without us. */
const isInDocument = (address: string) => !!document.querySelector(`[src="${address}"],[rel=stylesheet][href="${address}"],[rel=modulepreload][href="${address}"]`)

function fetchFile(address: string) {
  if (!files.has(address) && !isInDocument(address)) {
    files.set(address, (address.endsWith('.css') ? addStyleSheet(address) : download(address)).catch(async (reason) => {
      files.delete(address)
      await sleep(FAREWELL_MS)
      throw Object.assign(new Error(`${address} has not come: ${reason}`), { isGone: reason.isGone })
    }))
  }
  return files.get(address)
}

/**
 * Most browsers remember a module that was lost on its way, and refuse it until the page is loaded anew: one lost request
 * would close every page that shares the file. So they import only what has arrived, from their cache.
 * No `<link>` could fetch it: a lost `modulepreload` is remembered too, and by Chromium even a lost `preload` of a script.
 * The failure says `isGone` when the server answered that there is no such file, as it does after a new release.
 */
export async function importWithFiles<Module>(load: () => Promise<Module>, addresses: string[] = []) {
  await Promise.all(addresses.map(fetchFile))
  return load()
}
