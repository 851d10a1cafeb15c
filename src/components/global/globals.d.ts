export {}

// The components that pages use without an import (see `easycom` in pages.config.ts).
declare module 'vue' {
  interface GlobalComponents {
    IntegralGetTips: typeof import('./integral-get-tips/index.vue')['default']
    LoginTipsModal: typeof import('./LoginTipsModal/index.vue')['default']
    VarnDialog: typeof import('./VarnDialog/index.vue')['default']
    VarnEmpty: typeof import('./VarnEmpty/index.vue')['default']
    VarnFullScreenMask: typeof import('./VarnFullScreenMask/index.vue')['default']
    VarnNavBar: typeof import('./VarnNavBar/index.vue')['default']
    VarnPermissionGuide: typeof import('./VarnPermissionGuide/index.vue')['default']
    VarnPopup: typeof import('./VarnPopup/index.vue')['default']
    VarnTabBarNavBar: typeof import('./VarnTabBarNavBar/index.vue')['default']
    VarnTabs: typeof import('./VarnTabs/index.vue')['default']
    VarnTabsLine: typeof import('./VarnTabsLine/index.vue')['default']
  }
}
