import { Linter } from 'eslint'
import { filesIn } from '../../scripts/weixin/weixinPackages'
import { BUILD, read } from './build'

const WEIXIN = 'App Component Page clearInterval clearTimeout console getApp getCurrentPages setInterval setTimeout wx'
/** Libraries and shared code name these too, and use them only where they exist. */
const ELSEWHERE = `AbortController DOMMatrix DedicatedWorkerGlobalScope Image TextDecoder TextEncoder WebKitCSSMatrix XMLHttpRequest atob
  cancelAnimationFrame createMiniProgramApp document fetch location my navigator plus requestAnimationFrame self window`

const globals = Object.fromEntries([WEIXIN, ELSEWHERE].flatMap(names => names.split(/\s+/)).map(name => [name, 'readonly' as const]))

/** Of the copies that several packages have, one will do. */
function scripts() {
  const files = filesIn(BUILD).filter(file => file.endsWith('.js'))
  return [...new Map(files.map(file => [file.replace(/^.*\/_\//, ''), file])).values()]
}

/** An undefined name throws only when its line runs, which may take a tap or a certain answer. */
export function nameFaults() {
  const linter = new Linter()
  return scripts().flatMap(file => linter
    .verify(read(file), { languageOptions: { sourceType: 'commonjs', ecmaVersion: 2022, globals }, rules: { 'no-undef': 'error' } })
    .map(({ message }) => `${file}: ${message}`))
}
