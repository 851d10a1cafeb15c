import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { inspect } from 'node:util'
import vm from 'node:vm'
import { targetOf } from '../../scripts/weixin/links'
import { assertAtHand, oncePerFile, read } from './build'
import { Schedule } from './Schedule'

/** Long enough for a page to be drawn before a late package comes, as on a phone. */
const DOWNLOAD_MS = 100

/** How the Bluetooth log begins a line. It has much to report here, where Bluetooth is off. */
const BLUETOOTH_LOG = /^(?:\[\w+\] )?\[\d{4}-/
/** What the engine throws at faulty code. */
const ENGINE_ERROR = /\b(?:Reference|Type|Syntax|Range)Error\b/
/** An exception that was caught and logged; a chart tells of its failure only in words. */
const LOGGED_FAILURE = /Error\b|^\s+at |图表初始化失败/m

const moduleScript = (file: string, code: string) => new vm.Script(`(function (require, module, exports) {${code}\n})`, { filename: file })
const builtScript = oncePerFile(file => moduleScript(file, read(file)))
const libraryScript = oncePerFile(name => moduleScript(name, readFileSync(createRequire(import.meta.url).resolve(name), 'utf8')))

const prelude = new vm.Script(`(now) => {
  // WeChat runs no code from text, and not every phone's engine has the other two.
  delete globalThis.eval
  delete globalThis.Intl
  delete globalThis.WebAssembly
  globalThis.Date = new Proxy(Date, {
    construct: (real, parts, subclass) => Reflect.construct(real, parts.length ? parts : [now()], subclass),
    get: (real, key) => key === 'now' ? now : Reflect.get(real, key),
  })
}`)

/** One start of the mini-programme's script engine: the language, timers, a console and `require`, but nothing of a browser. */
export class Realm {
  readonly faults = new Set<string>()
  /** The warnings and errors on the console that are no faults. */
  readonly remarks = new Set<string>()
  readonly fault = (...parts: unknown[]) => void this.faults.add(textOf(parts))
  readonly schedule = new Schedule(this.fault)
  readonly globals: vm.Context
  private readonly modules = new Map<string, { exports: unknown }>()

  constructor() {
    const { setTimeout, setInterval, clear } = this.schedule
    const complain = (...parts: unknown[]) => {
      const text = textOf(parts)
      const isBluetooth = BLUETOOTH_LOG.test(text)
      if ((isBluetooth ? ENGINE_ERROR : LOGGED_FAILURE).test(text))
        this.faults.add(text)
      else if (!isBluetooth)
        this.remarks.add(text)
    }
    const console = { debug() {}, log() {}, info() {}, warn: complain, error: complain }
    this.globals = vm.createContext({ setTimeout, setInterval, clearTimeout: clear, clearInterval: clear, console, global: {} })
    const start = Date.now()
    this.run(prelude)(() => start + this.schedule.elapsed)
  }

  run(script: vm.Script) {
    return script.runInContext(this.globals)
  }

  /** Objects of this realm, so that `instanceof Object` holds for them. */
  parse(json: string): unknown {
    return vm.runInContext('JSON', this.globals).parse(json)
  }

  /** A file of the build. */
  load(file: string): unknown {
    const fileAt = (link: string) => targetOf(file, link).replace(/(?:\.js)?$/, '.js')
    const require = (link: string) => {
      assertAtHand(file, fileAt(link))
      return this.load(fileAt(link))
    }
    require.async = (link: string) => new Promise(resolve => this.schedule.setTimeout(resolve, DOWNLOAD_MS)).then(() => this.load(fileAt(link)))
    return this.runOnce(file, builtScript(file), require)
  }

  /** A part of WeChat itself, from node_modules. */
  library(name: string): unknown {
    return this.runOnce(name, libraryScript(name), other => this.library(other))
  }

  private runOnce(name: string, script: vm.Script, require: (link: string) => unknown) {
    if (!this.modules.has(name)) {
      const module = { exports: this.parse('{}') }
      this.modules.set(name, module)
      this.run(script)(require, module, module.exports)
    }
    return this.modules.get(name)!.exports
  }
}

function textOf(parts: unknown[]) {
  return parts.map(part => typeof part === 'string' ? part : inspect(part, { depth: 3, breakLength: Infinity })).join(' ')
}
