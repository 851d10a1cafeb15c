/*
 * Writes a minimal uni-app project into `dist` and builds it for the web, as the baseline that
 * other pages' start times are divided by. The sources stand in one table of path and text, which
 * the build function writes out before it runs the framework's command line there.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { join, resolve } from 'node:path'
import process from 'node:process'

/**
 * Must stay two folders deep: the generated Vite config imports `../../scripts/noForeignHosts`.
 */
const PROJECT = 'dist/empty-page'
export const EMPTY_PAGE_BUILD = `${PROJECT}/dist/build/h5`

/**
 * Read when the module loads, from paths relative to the working directory, which must therefore
 * be the repository's root.
 */
const files = {
  'package.json': readFileSync('package.json', 'utf8'),
  'index.html': readFileSync('index.html', 'utf8')
    .replace(/<link rel="icon"[^>]*>/, '<link rel="icon" href="data:," />')
    .replace(/<div id="app">.*<\/div>/s, '<div id="app"></div>'),
  'vite.config.js': `
    import uni from '@dcloudio/vite-plugin-uni'
    import { noForeignHosts } from '../../scripts/noForeignHosts'
    export default { plugins: [uni.default(), noForeignHosts()] }`,
  'src/manifest.json': JSON.stringify({ vueVersion: '3', uniStatistics: { enable: false } }),
  'src/pages.json': JSON.stringify({ pages: [{ path: 'index' }], globalStyle: { navigationStyle: 'custom' } }),
  'src/main.ts': `
    import { createSSRApp } from 'vue'
    import App from './App.vue'
    export function createApp() {
      return { app: createSSRApp(App) }
    }`,
  'src/App.vue': '<script>export default {}</script>',
  'src/index.vue': '<template><view>你好</view></template>',
}

/** The yardstick: one page with one word, built from our own node_modules, and as the framework builds it when left alone. */
export function buildEmptyPage() {
  rmSync(PROJECT, { recursive: true, force: true })
  mkdirSync(join(PROJECT, 'src'), { recursive: true })
  // The target is made absolute because a relative one would be looked up from the link's own
  // folder.
  symlinkSync(resolve('node_modules'), join(PROJECT, 'node_modules'), 'junction')
  for (const [name, text] of Object.entries(files))
    writeFileSync(join(PROJECT, name), text)
  // Without CI the framework's build reports to its maker.
  execFileSync(process.execPath, ['node_modules/@dcloudio/vite-plugin-uni/bin/uni.js', 'build'], { cwd: PROJECT, env: { ...process.env, CI: '1' } })
}
