import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { pagePackages } from './pagePackages.js'

const src = fileURLToPath(new URL('../src', import.meta.url))
const screens = ['pages', ...pagePackages]

/** From the ground up. Whatever else lies in src/, such as the screens and the entry, stands on top. */
const layers = [['utils', 'platform', 'events', 'theme', 'static'], ['domain'], ['api'], ['store'], ['bluetooth'], ['services'], ['components', 'hooks'], ['features']]

function heightOf(folder) {
  const height = layers.findIndex(layer => layer.includes(folder))
  return height < 0 ? layers.length : height
}

/** The folder or file of src/ that a path lies in (".." when it lies outside), and the one within that. */
function placeOf(path) {
  const [folder, topic] = relative(src, path).split(sep).map(name => name.replace(/\.(?:ts|vue)$/, ''))
  return { folder, topic }
}

function targetOf(source, file) {
  if (source.startsWith('~'))
    return { folder: '..' }
  if (source.startsWith('@/'))
    return placeOf(join(src, source.slice(2)))
  return source.startsWith('.') ? placeOf(resolve(dirname(file), source)) : undefined
}

function featuresUsedBy(topic) {
  const folder = join(src, 'features', topic)
  const files = existsSync(folder) ? readdirSync(folder, { recursive: true }) : []
  return new Set(files.filter(file => /(?<!\.test)\.(?:ts|vue)$/.test(file)).map(file => join(folder, file)).flatMap(file =>
    [...readFileSync(file, 'utf8').matchAll(/\b(?:from |import[ (])'([^']+)'/g)]
      .map(([, source]) => targetOf(source, file))
      .filter(target => target?.folder === 'features')
      .map(target => target.topic)))
}

/** The features through which imports lead from `start` to `goal`, both included. */
function wayBetween(start, goal) {
  const ways = new Map([[start, [start]]])
  for (const [topic, way] of ways) {
    if (topic === goal)
      return way
    for (const next of featuresUsedBy(topic)) {
      if (!ways.has(next))
        ways.set(next, [...way, next])
    }
  }
}

function objection(from, to, onlyTypes) {
  if (from.folder === 'features' && to.folder === 'features' && from.topic !== to.topic) {
    const wayBack = wayBetween(to.topic, from.topic)
    return wayBack && `Features never use each other in a circle: ${[from.topic, ...wayBack].join(' → ')}.`
  }
  if (to.folder === from.folder)
    return undefined
  if (to.folder === '..')
    return 'The app never imports the demo or the tests.'
  if (to.folder === 'platform')
    return 'Import it as #phone/…, so that the demo can stand in.'
  if (screens.includes(to.folder))
    return 'Nothing imports the screens of another package: move what is shared to features/.'
  if (heightOf(to.folder) > heightOf(from.folder) && !(onlyTypes && to.folder === 'domain'))
    return 'Imports point downward: see ARCHITECTURE.md.'
}

/** A lint rule that judges an import by where it leads, however its path is written. */
export const importDirection = {
  create(context) {
    function check({ source, importKind, exportKind }) {
      const target = typeof source?.value === 'string' && targetOf(source.value, context.filename)
      const message = target && objection(placeOf(context.filename), target, (importKind ?? exportKind) === 'type')
      if (message)
        context.report({ node: source, message })
    }
    return {
      'ImportDeclaration, ImportExpression, ExportNamedDeclaration, ExportAllDeclaration': check,
      // A type written as import('…').Name
      'TSImportType': node => check({ source: node.source ?? node.argument.literal, importKind: 'type' }),
    }
  },
}
