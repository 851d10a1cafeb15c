import type { Plugin } from 'vite'

const FRAMEWORK = /\/uni-h5\/dist\/uni-h5\.es\.js$/
const READ_AS_JSON = 'let data = value;\n  try {'

/**
 * The framework's web storage tries every stored text as JSON, and so raises an error for the token and its like.
 * `appCache` reads them all while the app's big file is first run, where an error is dear under developer tools
 * (see `LAUNCHER` in webChunks.ts). A text that can't be one of the framework's records comes back as before, untried.
 */
export function storageWithoutErrors(): Plugin {
  return {
    name: 'kestova:storage-without-errors',
    apply: 'build',
    transform(code, id) {
      if (!FRAMEWORK.test(id))
        return
      if (!code.includes(READ_AS_JSON))
        this.error('The framework reads its storage differently now: see whether this plug-in is still needed.')
      return code.replace(READ_AS_JSON, `if (!/^\\s*[{"]/.test(value)) return value;\n  ${READ_AS_JSON}`)
    },
  }
}
