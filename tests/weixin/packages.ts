import { spawnSync } from 'node:child_process'
import { chmodSync, statSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import process from 'node:process'
import { filesIn } from '../../scripts/weixin/weixinPackages'
import { BUILD, packageOf } from './build'

/** WeChat refuses a package over 2048 KB, and its compiler adds to what we give it. */
const LIMIT_KB = 1600

const files = filesIn(BUILD)
const packages = [...new Set(files.map(packageOf))].map(name => ({ name, files: files.filter(file => packageOf(file) === name) }))

export const sizes = packages
  .map(({ name, files }) => ({ name, kb: Math.ceil(files.reduce((bytes, file) => bytes + statSync(join(BUILD, file)).size, 0) / 1024) }))
  .sort((a, b) => b.kb - a.kb)

export function sizeFaults() {
  return sizes.filter(({ kb }) => kb >= LIMIT_KB)
    .map(({ name, kb }) => `"${name}" has ${kb} KB, and must stay under ${LIMIT_KB}. What is big belongs in scripts/weixin/latePackages.ts.`)
}

/** The package's own wrapper loses the style compiler's errors, so its binaries are called directly. */
function compile(compiler: 'wcc' | 'wcsc', sources: string[]) {
  const name = process.platform === 'win32' ? `windows/${compiler}.exe` : `${process.platform === 'darwin' ? 'mac' : 'linux'}/${compiler}`
  const binary = createRequire(import.meta.url).resolve(`miniprogram-compiler/bin/${name}`)
  // It is published without the run bit.
  chmodSync(binary, 0o755)
  const { status, stderr, error } = spawnSync(binary, sources, { cwd: BUILD, encoding: 'utf8', stdio: ['ignore', 'ignore', 'pipe'] })
  return status === 0 ? [] : [`${compiler}: ${error?.message ?? stderr.trim()}`]
}

/** What WeChat's compilers of templates and styles refuse. */
export function compilerFaults() {
  const named = (ending: RegExp) => files.filter(file => ending.test(file)).map(file => `./${file}`)
  const styles = named(/\.wxss$/)
  return [...compile('wcc', named(/\.(?:wxml|wxs)$/)), ...compile('wcsc', ['-pc', String(styles.length), ...styles])]
}
