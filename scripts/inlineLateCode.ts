import type { Plugin } from 'vite'

/** An app's script must be one file. With this, `import()` may be written for every target: here it hands over code that is already there. */
export function inlineLateCode(): Plugin {
  return {
    name: 'kestova:inline-late-code',
    apply: 'build',
    outputOptions: options => options.format === 'iife' ? { ...options, manualChunks: undefined, inlineDynamicImports: true } : undefined,
  }
}
