export {}

// The components that pages use without an import (see `easycom` in pages.config.ts).
declare module 'vue' {
  interface GlobalComponents {
    VarnEmpty: typeof import('./VarnEmpty/index.vue')['default']
  }
}
