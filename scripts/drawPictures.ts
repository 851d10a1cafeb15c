// npm run pictures: draws the pictures inside the app package into src/static/. Commit what it writes.
import type { Spot } from '~demo/server/pictures/svg'
import { chromium } from '@playwright/test'
import { colors } from '@/theme'
import { BRAND, logo, pulseHeart } from '~demo/server/pictures/brand'
import { icon } from '~demo/server/pictures/icons'
import { BOLD, box, circle, line, shape, svg, text, WHITE } from '~demo/server/pictures/svg'
import { chromiumOptions } from './chromium.mjs'

const { accent, ink } = colors
const TAB: Spot = [40.5, 40.5, 78]

function tabIcons(name: string, outline: string, selected = icon(`${outline}-filled`, TAB, accent.DEFAULT)) {
  // At this size the set's own stroke looks heavy beside the labels.
  const unselected = icon(outline, TAB, ink.faint).replaceAll('stroke-width="2"', 'stroke-width="1.6"')
  return {
    [`tabbar/icon_${name}_unselected`]: svg(81, 81, unselected),
    [`tabbar/icon_${name}_selected`]: svg(81, 81, selected),
  }
}

/** At three times its size on the map. The tip stands on the middle of the lower edge. */
function pin(width: number, height: number, colour: string, sign: string) {
  const [x, r] = [width / 2, height * 0.37]
  const drop = `M${x} ${height - 3}C${x - r * 0.5} ${height * 0.84} ${x - r} ${r * 1.75} ${x - r} ${r + 4}a${r} ${r} 0 0 1 ${2 * r} 0C${x + r} ${r * 1.75} ${x + r * 0.5} ${height * 0.84} ${x} ${height - 3}z`
  return svg(width, height, line(drop, WHITE, 7), shape(drop, colour), icon(sign, [x, r + 4, r * 1.36], WHITE))
}

/** By their width. Stores take no transparent corners, and phones round an icon by themselves. */
const launcherIcons = [40, 58, 60, 72, 80, 87, 96, 120, 144, 180, 192, 1024]
  .map((size): [string, string] => [`app/icon/${size}`, svg(size, size, logo([size / 2, size / 2, size], 0))])

const pictures = {
  'logo': svg(192, 192, logo([96, 96, 192])),
  ...tabIcons('home', 'tabler:home'),
  ...tabIcons('service', 'tabler:compass'),
  ...tabIcons('health', 'tabler:heartbeat', pulseHeart(TAB, accent.DEFAULT, WHITE)),
  ...tabIcons('shop', 'tabler:basket'),
  ...tabIcons('mine', 'tabler:user'),

  // On the map: a watch, one that has left its safe area, and a fall.
  'map_mark_watch': pin(150, 180, colors.brand.dark, 'tabler:device-watch'),
  'map_mark_1': pin(132, 156, colors.danger.deep, 'tabler:walk'),
  'ic_map_mark': pin(165, 174, colors.danger.deep, 'tabler:fall'),

  // The page of the one-tap login, at three times its size on the screen.
  'app/slogan': svg(615, 186, text('您好，', 0, 72, 72, ink.DEFAULT, BOLD), text('欢迎使用 Kestova', 0, 168, 72, ink.DEFAULT, BOLD)),
  'app/loginBtnBg': svg(1050, 150, box(0, 0, 1050, 150, 75, BRAND[1])),
  'app/otherBtnBg': svg(1050, 150, box(0, 0, 1050, 150, 75, accent.soft)),
  'app/checked': svg(60, 60, circle(30, 30, 28, BRAND[1]), icon('tabler:check', [30, 30, 42], WHITE)),
  ...Object.fromEntries(launcherIcons),
  'app/unchecked': svg(60, 60, line('M30 4a26 26 0 1 0 .01 0', ink.faint, 4)),
}

const browser = await chromium.launch(chromiumOptions)
const page = await browser.newPage()
for (const [name, drawing] of Object.entries(pictures)) {
  await page.setContent(drawing)
  await page.locator('body > svg').screenshot({ path: `src/static/${name}.png`, omitBackground: true })
}
await browser.close()
console.log(`Drew ${Object.keys(pictures).length} pictures into src/static/`)
