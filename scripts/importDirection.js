import { dirname, join, relative, resolve, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { pagePackages } from './pagePackages.js'

const src = fileURLToPath(new URL('../src', import.meta.url))
const screens = ['pages', ...pagePackages]

/** From the ground up. Whatever else lies in src/, such as the screens and the entry, stands on top. */
const layers = [['utils', 'platform', 'events', 'theme', 'static'], ['domain'], ['api'], ['store', 'services', 'bluetooth'], ['components', 'hooks']]

function heightOf(folder) {
  const height = layers.findIndex(layer => layer.includes(folder))
  return height < 0 ? layers.length : height
}

/** The folder or file of src/ that a path lies in; ".." when it lies outside. */
const folderOf = path => relative(src, path).split(sep)[0].replace(/\.(?:ts|vue)$/, '')

function targetOf(source, file) {
  if (source.startsWith('~'))
    return '..'
  if (source.startsWith('@/'))
    return folderOf(join(src, source.slice(2)))
  return source.startsWith('.') ? folderOf(resolve(dirname(file), source)) : undefined
}

function objection(from, to, onlyTypes) {
  if (!to || to === from)
    return undefined
  if (to === '..')
    return 'The app never imports the demo or the tests.'
  if (to === 'platform')
    return 'Import it as #phone/…, so that the demo can stand in.'
  if (screens.includes(to))
    return 'Nothing imports the screens of another package: move what is shared down.'
  if (!onlyTypes && heightOf(to) > heightOf(from))
    return 'Imports point downward: see ARCHITECTURE.md.'
}

/** A lint rule that judges an import by where it leads, however its path is written. */
export const importDirection = {
  create(context) {
    function check({ source, importKind, exportKind }) {
      if (typeof source?.value !== 'string')
        return
      const message = objection(folderOf(context.filename), targetOf(source.value, context.filename), (importKind ?? exportKind) === 'type')
      if (message)
        context.report({ node: source, message })
    }
    return { 'ImportDeclaration, ImportExpression, ExportNamedDeclaration, ExportAllDeclaration': check }
  },
}
