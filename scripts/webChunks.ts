import type { Plugin } from 'vite'

/** How the web build is cut into files. */
export function webChunks(): Plugin {
  return {
    name: 'kestova:web-chunks',
    apply: 'build',
    // The framework names a chunk after its path, which for a page outside src/ is no valid address.
    outputOptions: options => ({ ...options, chunkFileNames: 'assets/[name].[hash].js' }),
  }
}
