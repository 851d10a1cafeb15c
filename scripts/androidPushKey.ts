import type { Plugin } from 'vite'

/**
 * On Android the push plug-in reads its key from the native package, and `manifest.json` can't name a setting:
 * the key goes into the built manifest, as a parameter of the plug-in.
 */
export function androidPushKey(): Plugin {
  let key: string | undefined
  return {
    name: 'kestova:android-push-key',
    configResolved: ({ env }) => void (key = env.VITE_PUSH_ANDROID_APP_KEY),
    generateBundle(_, bundle) {
      const file = bundle['manifest.json']
      if (!key || file?.type !== 'asset')
        return
      const manifest = JSON.parse(file.source.toString())
      const plugins = manifest.plus.nativePlugins ??= {}
      plugins.JPush = { ...plugins.JPush, JPUSH_APPKEY: key }
      file.source = JSON.stringify(manifest, null, 2)
    },
  }
}
