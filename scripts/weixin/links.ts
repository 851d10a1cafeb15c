import { posix as path } from 'node:path'

/** How each kind of file names another: what stands before the relative path, and the path. */
const LINKS: Record<string, RegExp> = {
  '.js': /(\brequire(?:\.async)?\(")(\.\.?\/[^"]+)/g,
  '.json': /(": ?")(\.\.?\/[^"]+)/g,
  '.wxml': /(<(?:wxs|import|include)\b[^>]* src=")([^"/][^"]*)/g,
  '.wxss': /(@import ["'])([^"'/][^"']*)/g,
}

/** Where a link in `file` leads, from the build's root. */
export const targetOf = (file: string, link: string) => path.join(path.dirname(file), link)

export function targetsIn(file: string, text: string) {
  const pattern = LINKS[path.extname(file)]
  return pattern ? [...text.matchAll(pattern)].map(([, , link]) => targetOf(file, link)) : []
}

/** The text of `file` when it and the files that it names lie where `placeOf` says. */
export function relinked(file: string, text: string, placeOf: (file: string) => string) {
  const pattern = LINKS[path.extname(file)]
  const linkTo = (target: string) => path.relative(path.dirname(placeOf(file)), placeOf(target)).replace(/^(?!\.\.\/)/, './')
  return pattern ? text.replace(pattern, (_, start: string, link: string) => start + linkTo(targetOf(file, link))) : text
}
