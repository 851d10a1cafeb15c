import { presetUni } from '@uni-helper/unocss-preset-uni'
import { defineConfig, presetIcons } from 'unocss'
import { sizeFloors } from './scripts/sizeFloors'
import { colors, textSize } from './src/theme'

const kitVariables = {
  'color-theme': colors.accent.deep,
  'color-success': colors.good.deep,
  'color-warning': colors.caution.deep,
  'color-danger': colors.danger.deep,
  'color-title': colors.ink.DEFAULT,
  'color-content': colors.ink.DEFAULT,
  'color-secondary': colors.ink.soft,
  'color-border-light': colors.line,
  'switch-active-color': colors.accent.DEFAULT,
  'switch-inactive-color': '#C1C1C2',
  'slider-line-color': colors.accent.DEFAULT,
  'slider-axie-height': '6px',
  'slider-handle-radius': '14px',
  'fs-title': textSize(36),
  'fs-content': textSize(32),
  'fs-secondary': textSize(28),
  'fs-aid': textSize(28),
}

// The design language. Spacing is one scale: 1 = 8rpx, so p-4 is the page margin and h-11 the smallest touch target.
export default defineConfig({
  presets: [
    presetUni({ attributify: false }),
    // Icons are classes such as i-tabler-heart, as large as the text and in its colour.
    presetIcons({ extraProperties: { 'display': 'inline-block', 'flex-shrink': '0', 'vertical-align': 'middle' } }),
  ],
  // Tables of menu entries name their icons in plain TypeScript.
  content: { pipeline: { include: [/\.vue($|\?)/, /\/(src|demo\/pages)\/.*\.ts$/], exclude: [/node_modules/, /\/src\/api\//] } },
  // No class names, but code. For WeChat the preset renames classes that hold such characters, also in scripts, where `!page` and `h[0]` would pass for some.
  blocklist: [/^!*\w+[![]|^!+\w+$/],
  postprocess: [sizeFloors],
  // Under 360 px the floors make text large for its place: `narrow:px-2` gives it room there.
  variants: [name => name.startsWith('narrow:') ? { matcher: name.slice('narrow:'.length), parent: '@media (max-width: 359px)' } : name],
  theme: {
    colors,
    fontSize: {
      // For badges and tab-bar labels only: anything that is read as a sentence is at least `note`.
      tag: ['24rpx', '1.4'],
      note: ['28rpx', '1.5'],
      body: ['32rpx', '1.5'],
      title: ['36rpx', '1.4'],
      headline: ['48rpx', '1.3'],
      figure: ['64rpx', '1.1'],
    },
    borderRadius: { card: '28rpx', field: '20rpx' },
    boxShadow: { card: '0 4rpx 24rpx rgba(20, 70, 80, 0.05)' },
  },
  rules: [
    // A label or box in a soft tone, with text that can be read on it: `tint-caution`.
    [/^tint-(accent|good|caution|danger|low)$/, ([, tone]: string[]) => {
      const { soft, deep } = colors[tone as 'good']
      return { 'background-color': soft, 'color': deep }
    }],
    ['bg-brand', { 'background-image': `linear-gradient(135deg, ${colors.brand.light}, ${colors.brand.dark})` }],
    // For rings and bars: too light for any text.
    ['bg-bright', { 'background-image': `linear-gradient(135deg, ${colors.accent.DEFAULT}, #0A9AAE)` }],
    ['bg-member', { 'background-image': `linear-gradient(135deg, ${colors.caution.soft}, #FCE5BA)` }],
    ['pb-safe', { 'padding-bottom': 'calc(24rpx + env(safe-area-inset-bottom))' }],
  ],
  shortcuts: {
    'page': 'box-border flex flex-col gap-3 p-4',
    'card': 'box-border rounded-card bg-white p-4 shadow-card',
    // A card of rows: the rows bring their own height and dividing lines.
    'card-list': 'box-border rounded-card bg-white px-4 shadow-card',
    'row': 'box-border min-h-14 flex items-center gap-3 border-0 border-b border-line border-solid py-2 last:border-b-0',
    // The title of a card or of a part of a page, behind a short accent line.
    'section-title': 'relative block pl-2.5 strong-title before:absolute before:left-0 before:top-0.26em before:h-0.9em before:w-1 before:rounded-full before:bg-accent before:content-empty',
    // The title of a sheet or dialog, or a name.
    'strong-title': 'text-title text-ink font-600',
    'note': 'text-note text-ink-soft',
    'center': 'flex items-center justify-center',
    'tap': 'box-border min-h-11 min-w-11 center',
    'link': 'tap text-body text-accent-deep',
    'chevron': 'i-tabler-chevron-right text-title text-ink-faint',
    'field': 'h-12 min-w-0 flex-1 text-body text-ink',
    // Holds the fields of components/form, each of which draws its control in a form-box.
    'form-card': 'card flex flex-col gap-4',
    'form-box': 'box-border min-h-13 flex items-center border-3rpx rounded-field border-solid',
    'chip': 'inline-flex items-center rounded-full px-2 py-0.5 text-note',
    'btn': 'tap m-0 rounded-full px-5 text-body font-600 active:opacity-80 after:border-none',
    // The framework greys the text of a disabled button, which can't be read on this ground.
    'btn-primary': 'btn bg-brand !text-white',
    'btn-soft': 'btn tint-accent',
    'btn-plain': 'btn bg-ground text-ink-soft',
    'btn-danger': 'btn tint-danger',
    'btn-large': 'min-h-13 text-title',
    // Stays at the foot of the screen; give the page pb-24 so that nothing hides under it.
    'bottom-bar': 'fixed bottom-0 left-0 right-0 z-10 mx-auto box-border max-w-480px flex gap-3 bg-white px-4 pt-3 pb-safe shadow-card',
  },
  preflights: [{
    getCSS: () => `:root,page{${Object.entries(kitVariables).map(([name, value]) => `--wot-${name}:${value}`).join(';')}}
      page{background:${colors.ground};color:${colors.ink.DEFAULT};font-size:32rpx;font-size:${textSize(32)};line-height:1.5;overflow-wrap:break-word}`,
  }, {
    // On the web: toasts and system dialogs lie above our masks, as on a phone, and the framework's tab bar never flashes up.
    getCSS: () => 'uni-page{isolation:isolate}uni-tabbar{display:none!important}',
  }, {
    // On the web a page's ground is painted twice, and the upper coat would hide what lies behind the content, as ImageNavBar's picture does.
    getCSS: () => 'uni-page uni-page-body{background:none}',
  }, {
    // With the framework's `hidden` the body passes for a scrolling area of its own, which no keyboard can reach.
    getCSS: () => 'html body{overflow-x:clip}',
  }, {
    // The framework brings these rules with its components, which scripts/plainElements.ts leaves out.
    getCSS: () => 'uni-view{display:block}uni-view[hidden]{display:none}uni-text{white-space:pre-line}',
  }, {
    // The framework's web toast has 13 px, and a toast is how the user learns of every failure.
    getCSS: () => 'uni-toast .uni-sample-toast{width:max-content}uni-toast .uni-simple-toast__text{box-sizing:border-box;font-size:17px;background:rgba(17,17,17,.85)}uni-toast .uni-toast{box-sizing:border-box;width:11em;padding:0 12px;background:rgba(17,17,17,.85)}',
  }, {
    // The web's back button is 26 px wide, a title is cut short of it, and its system dialog has small grey text and a pale blue button.
    getCSS: () => `uni-page-head .uni-page-head-hd .uni-page-head-btn{display:flex;align-items:center;width:56px;height:44px;margin:0 0 0 -3px;padding-left:5px}uni-page-head .uni-page-head .uni-page-head-bd{left:56px;right:56px}
      uni-modal .uni-modal .uni-modal__bd{color:${colors.ink.DEFAULT};font-size:17px}uni-modal .uni-modal__btn_primary{color:${colors.accent.deep}!important;font-weight:600}
      uni-input .uni-input-placeholder,uni-textarea .uni-textarea-placeholder{color:${colors.ink.faint}}`,
  }],
})
