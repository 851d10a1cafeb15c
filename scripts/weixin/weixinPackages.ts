import type { Plugin } from 'vite'
import type { Files } from './splitPackages'
import { mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { normalizePath } from 'vite'
import { latePackages } from './latePackages'
import { splitPackages } from './splitPackages'

/** These stay in the framework's one file of libraries, which every page needs. */
const FRAMEWORK = ['@dcloudio', '@vue', 'vue', 'vue-demi', 'pinia']

export function filesIn(folder: string) {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(normalizePath).filter(file => statSync(join(folder, file)).isFile())
}

function splitBuild(folder: string) {
  const code = filesIn(folder).filter(file => /\.(?:js|json|wxml|wxss|wxs)$/.test(file) && !file.startsWith('static/'))
  const files: Files = new Map(code.map(file => [file, readFileSync(join(folder, file), 'utf8')]))
  const split = splitPackages(files, latePackages)
  code.forEach(file => rmSync(join(folder, file)))
  for (const [file, text] of split) {
    mkdirSync(dirname(join(folder, file)), { recursive: true })
    writeFileSync(join(folder, file), text)
  }
}

/** Left alone, the framework puts all that lies outside a package's folder into WeChat's main package, which may hold 2 MB. */
export function weixinPackages(): Plugin {
  return {
    name: 'kestova:weixin-packages',
    apply: 'build',

    // A library can leave the main package only in a file of its own.
    outputOptions: ({ manualChunks, ...options }) => ({
      ...options,
      manualChunks(id, meta) {
        const chunk = typeof manualChunks === 'function' ? manualChunks(id, meta) : undefined
        const library = id.match(/.*node_modules\/([^/]+)/)?.[1]
        return chunk === 'common/vendor' && library && !FRAMEWORK.includes(library) ? `common/${library.replace('@', '')}` : chunk
      },
    }),

    // The framework's own `import()`s name components, and must be left to it.
    renderDynamicImport: ({ targetModuleId }) => targetModuleId?.endsWith('.ts') ? { left: 'require.async(', right: ')' } : undefined,

    writeBundle: {
      order: 'post',
      sequential: true,
      handler({ dir }) {
        // A watching build writes only what has changed.
        if (!this.meta.watchMode)
          splitBuild(dir!)
      },
    },
  }
}
