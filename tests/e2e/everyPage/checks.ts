import type { Page } from '@playwright/test'
import type * as Axe from 'axe-core'
import { AXE_PATH } from '../serve'

/** Runs in the page. Notes each "undefined", "NaN" and their like that is shown or drawn, be it only while the page loads. */
export function keepRawValues() {
  const RAW_VALUE = /.{0,20}(?:undefined|null|NaN|Invalid Date|\[object Object\]).{0,20}/g
  const rawValues = new Set<string>()
  Object.assign(window, { rawValues })
  const read = (text: unknown) => String(text).match(RAW_VALUE)?.forEach(found => rawValues.add(found))

  new MutationObserver(() => {
    // The first is cheap, the second leaves out what is hidden.
    if (document.body?.textContent?.match(RAW_VALUE))
      // eslint-disable-next-line unicorn/prefer-dom-node-text-content
      read(document.body.innerText)
    document.querySelectorAll<HTMLInputElement>('input, textarea').forEach(field => read(field.value))
  }).observe(document, { subtree: true, childList: true, characterData: true, attributes: true })

  const { fillText } = CanvasRenderingContext2D.prototype
  CanvasRenderingContext2D.prototype.fillText = function (text, ...place) {
    read(text)
    fillText.call(this, text, ...place)
  }
}

export const rawValues = (page: Page) => page.evaluate<string[]>('[...rawValues]')

export function spinners(page: Page) {
  return page.locator('.animate-spin, .uni-loading, .wd-loading').or(page.getByText(/(?:加载中|正在加载)(?:\.\.\.|…)/)).filter({ visible: true })
}

export const bodyOf = (route: string) => `uni-page[data-page="${route}"] uni-page-body`

/**
 * A title bar and a tab bar alone are still a blank page. Like the other checks it asks the page itself: for a function of
 * a locator, Playwright loads its own script into each document once more.
 */
export function showsSomething(page: Page, body: string) {
  return page.evaluate((body) => {
    const texts = document.createTreeWalker(document.querySelector(body)!, NodeFilter.SHOW_TEXT)
    while (texts.nextNode()) {
      const { textContent, parentElement } = texts.currentNode
      if (textContent!.trim() && parentElement!.checkVisibility({ visibilityProperty: true }) && !parentElement!.closest('.nav-bar, .tab-bar'))
        return true
    }
    return !!document.querySelector('iframe')
  }, body)
}

/** What users and the firm write freely, by the names of its fields. Shorter texts are grades and answers. */
const FREE_TEXT = /(?:name|title|remark|note|desc|content|address|info)$/i

/** Collects the free texts of all answers. */
export function watchFreeTexts(page: Page) {
  const texts = new Set<string>()
  function collect(key: string, value: unknown) {
    if (typeof value === 'string' && FREE_TEXT.test(key) && /[\u4E00-\u9FFF]{3}/.test(value))
      texts.add(value.trim())
    return value
  }
  // The body is gone when the page has been left meanwhile.
  page.on('response', response => response.request().resourceType() === 'xhr' && response.text().then(text => JSON.parse(text, collect)).catch(() => {}))
  return texts
}

/** How wide the page is when each of these texts ends in a web address, which has no place for a line break. */
export function widthWithLong(page: Page, texts: Set<string>) {
  return page.evaluate((texts) => {
    const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    while (nodes.nextNode()) {
      if (texts.includes(nodes.currentNode.textContent!.trim()))
        nodes.currentNode.textContent += 'www.abcdefghijklmnopqrstuv.com'
    }
    return document.documentElement.scrollWidth
  }, [...texts])
}

/** The serious and critical findings of axe-core, one line for each element. What a frame shows is not ours. */
export async function accessibilityFindings(page: Page) {
  // Text that is still fading in has no contrast yet.
  await page.evaluate(() => document.getAnimations().filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity).forEach(animation => animation.finish()))
  // Handed over by the site, since the browser keeps what it has compiled of a file.
  await page.addScriptTag({ url: AXE_PATH })
  return page.evaluate(async () => {
    const { violations } = await (window as unknown as { axe: typeof Axe }).axe.run({ iframes: false, resultTypes: ['violations'] })
    return violations.flatMap(({ id, nodes }) => nodes
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ html, any, all, none }) => `${id}: ${html.slice(0, 200)} ${[...any, ...all, ...none][0]?.message}`))
  })
}
