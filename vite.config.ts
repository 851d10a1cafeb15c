import process from 'node:process'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import UniPages, { PageContext } from '@uni-helper/vite-plugin-uni-pages'
import { UniEcharts } from 'uni-echarts/vite'
import { defineConfig, loadEnv } from 'vite'
import { demoWorld } from './demo/vitePlugin'
import { androidPushKey } from './scripts/androidPushKey'
import { deeperPages } from './scripts/deeperPages'
import { inlineLateCode } from './scripts/inlineLateCode'
import { namedControls } from './scripts/namedControls'
import { noForeignHosts } from './scripts/noForeignHosts'
import { noPropertyEscapes } from './scripts/noPropertyEscapes'
import { packedModules } from './scripts/packedModules'
import { pagePackages } from './scripts/pagePackages'
import { plainElements } from './scripts/plainElements'
import { queryIsNoAttribute } from './scripts/queryIsNoAttribute'
import { roles } from './scripts/roles'
import { webChunks } from './scripts/webChunks'
import { webFramework } from './scripts/webFramework'
import { dataProps } from './scripts/weixin/dataProps'
import { pageTitles } from './scripts/weixin/pageTitles'
import { weixinPackages } from './scripts/weixin/weixinPackages'

// The plug-in is CommonJS: its default export arrives wrapped.
const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default

/**
 * Everyone can read the web build's files. It has no share menu, plug-ins or Bluetooth to need keys and passwords for:
 * the only one that it uses is the map's.
 */
const isPhoneKey = (setting: string) => /_(?:KEY|PASSWORD)$/.test(setting) && setting !== 'VITE_MAP_SERVICE_KEY'

export default defineConfig(async ({ mode }) => {
  const isDemo = mode === 'demo'
  const isWeb = process.env.UNI_PLATFORM === 'h5'
  const isApp = process.env.UNI_PLATFORM === 'app'
  const isWeixin = process.env.UNI_PLATFORM === 'mp-weixin'
  const { default: UnoCSS } = await import('unocss/vite')

  const pageTable = {
    dts: false,
    subPackages: [...pagePackages.map(name => `src/${name}`), ...(isDemo ? ['demo/pages'] : [])],
    exclude: ['**/components/**'],
  }
  // The framework decides on its router and tab bar from the page table before any plug-in has run.
  const pageContext = new PageContext(pageTable)
  await pageContext.updatePagesJSON()

  const nodeTransforms = isWeixin ? [roles('aria-role'), dataProps] : isWeb ? [roles('role'), plainElements] : [roles('role')]

  return {
    plugins: [
      UniPages(pageTable),
      UniEcharts({ echarts: { provide: false } }),
      uni({ vueOptions: { template: { compilerOptions: { nodeTransforms } } } }),
      UnoCSS(),
      noForeignHosts(),
      isWeb && namedControls(),
      isWeb && deeperPages(),
      isWeb && webChunks(),
      isWeb && queryIsNoAttribute(),
      isWeb && webFramework(),
      !isWeb && noPropertyEscapes(),
      isApp && packedModules(),
      isApp && androidPushKey(),
      isWeixin && weixinPackages(),
      !isWeb && !isWeixin && inlineLateCode(),
      isDemo && demoWorld(),
    ],
    define: {
      WEIXIN_PAGE_TITLES: isWeixin ? pageTitles(pageContext) : {},
      ...isWeb && !isDemo && Object.fromEntries(Object.keys(loadEnv(mode, process.cwd())).filter(isPhoneKey).map(key => [`import.meta.env.${key}`, '""'])),
    },
    // The app's script runs in the system's engine, and before iOS 13.4 a single `??` keeps it from loading.
    build: isApp ? { target: 'es2018' } : {},
    resolve: { conditions: isDemo ? ['demo'] : [] },
    optimizeDeps: {
      exclude: ['wot-design-uni', 'uni-echarts'],
      // A package that is first met on a later page would reload the running app.
      include: ['echarts/charts', 'echarts/components', 'echarts/core', 'echarts/renderers', 'lunar-typescript', 'marked', 'qrcode-generator', 'xss'],
    },
    // By default any website could read the developer's files through his browser.
    server: { port: Number(process.env.PORT ?? 5173), strictPort: true, cors: false },
  }
})
