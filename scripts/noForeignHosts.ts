import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'
import process from 'node:process'

const REMOTE_ICON_FONT = /@font-face\s*\{[^}]*at\.alicdn\.com[^}]*\}/g
const REMOTE_SHADOW = /url\(['"]?https:\/\/cdn[\w.]*\/[\w/]*img\/shadow-\w+\.png['"]?\)/g

/** The app and the web get the kit's packaged font; a mini-programme's style sheet can't name a local file. */
function ownIconFont() {
  if (process.env.UNI_PLATFORM !== 'mp-weixin')
    return ''
  const font = readFileSync('node_modules/wot-design-uni/components/wd-icon/wd-icons.ttf', 'base64')
  return `@font-face{font-family:wd-icons;src:url(data:font/ttf;base64,${font}) format("truetype")}`
}

const clean = (css: string) => css.replace(REMOTE_ICON_FONT, ownIconFont).replace(REMOTE_SHADOW, 'none')

/** The UI kit's icon font and the framework's title-bar shadow would be fetched from their makers' hosts. */
export function noForeignHosts(): Plugin[] {
  return [
    {
      name: 'kestova:no-foreign-hosts-in-development',
      apply: 'serve',
      transform: (code, id) => /\.s?css$/.test(id) ? clean(code) : undefined,
    },
    {
      name: 'kestova:no-foreign-hosts',
      apply: 'build',
      enforce: 'post',
      generateBundle: {
        order: 'post',
        handler(_, bundle) {
          for (const file of Object.values(bundle)) {
            if (file.type === 'asset' && /\.(?:css|wxss)$/.test(file.fileName))
              file.source = clean(file.source.toString())
          }
        },
      },
    },
  ]
}
