import process from 'node:process'
import { defineUniPages } from '@uni-helper/vite-plugin-uni-pages'
import { tabs } from './src/domain/home/tabs'

// WeChat has none of these settings.
const outsideWeChat: Record<string, unknown> = {
  dynamicRpx: true,
  rpxCalcMaxDeviceWidth: 480,
  rpxCalcBaseDeviceWidth: 480,
  rpxCalcIncludeWidth: 480,
  maxWidth: 480,
  softinputNavBar: 'none',
  bounce: 'none',
  scrollIndicator: 'none',
}

// What holds for all pages. A page's own title and flags stand in its definePage.
export default defineUniPages({
  globalStyle: {
    'backgroundColor': '#FFFFFF',
    'enablePullDownRefresh': false,
    'navigationBarBackgroundColor': '#FFFFFF',
    'navigationBarTitleText': 'Kestova',
    'navigationBarTextStyle': 'black',
    'app-plus': outsideWeChat,
    'app-harmony': outsideWeChat,
    'h5': outsideWeChat,
  },
  tabBar: {
    custom: true,
    position: 'bottom',
    color: '#8E8E93',
    selectedColor: '#25C8D0',
    backgroundColor: '#FFFFFF',
    borderStyle: 'black',
    blurEffect: 'none',
    fontSize: '10px',
    iconWidth: '24px',
    spacing: '3px',
    height: '50px',
    // Our own bar replaces the framework's, which on the web would still be built, unseen, and fetch its pictures.
    list: (process.env.UNI_PLATFORM === 'h5' ? tabs.map(({ pagePath }) => ({ pagePath })) : tabs) as never,
  },
  easycom: {
    autoscan: false,
    custom: {
      '^wd-(.*)': 'wot-design-uni/components/wd-$1/wd-$1.vue',
      '^(Varn.+|LoginTipsModal|integral-get-tips)$': '@/components/global/$1/index.vue',
    },
  },
})
