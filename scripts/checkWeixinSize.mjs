// WeChat refuses an upload whose main package, or any other, is over 2 MB. The build itself says nothing of it.
import { readdirSync, readFileSync, statSync } from 'node:fs'
import { join, sep } from 'node:path'
import process from 'node:process'

const BUILD = 'dist/build/mp-weixin'
const LIMIT_KB = 2048

const roots = JSON.parse(readFileSync(join(BUILD, 'app.json'), 'utf8')).subPackages.map(({ root }) => root)
const sizes = {}
for (const path of readdirSync(BUILD, { recursive: true })) {
  const file = statSync(join(BUILD, path))
  const name = roots.find(root => path.startsWith(root + sep)) ?? 'main'
  if (file.isFile())
    sizes[name] = (sizes[name] ?? 0) + file.size / 1024
}

console.log(`WeChat's main package has ${Math.ceil(sizes.main)} of ${LIMIT_KB} KB.`)
for (const [name, size] of Object.entries(sizes).filter(([, size]) => size > LIMIT_KB)) {
  console.error(`The package "${name}" is too big for WeChat: ${Math.ceil(size)} KB.`)
  process.exitCode = 1
}
