import type { AppConfig } from '../../scripts/weixin/splitPackages'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'

export const BUILD = 'dist/build/mp-weixin'
export const MAIN_PACKAGE = 'main'

export const read = (file: string) => readFileSync(join(BUILD, file), 'utf8')

export const appConfig: AppConfig = JSON.parse(read('app.json'))

export const builtRoutes = [...appConfig.pages, ...appConfig.subPackages.flatMap(({ root, pages }) => pages.map(page => `${root}/${page}`))]

export const packageOf = (file: string) => appConfig.subPackages.find(({ root }) => file.startsWith(`${root}/`))?.root ?? MAIN_PACKAGE

/** Any other package may not have been downloaded yet. */
export function assertAtHand(user: string, file: string) {
  if (![MAIN_PACKAGE, packageOf(user)].includes(packageOf(file)))
    throw new Error(`${user} reaches into another package: ${file}`)
}

/** Every page starts a programme of its own, but what is compiled for one serves all. */
export function oncePerFile<Result>(compile: (file: string) => Result) {
  const results = new Map<string, Result>()
  return (file: string) => results.get(file) ?? results.set(file, compile(file)).get(file)!
}
