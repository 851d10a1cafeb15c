import type { Plugin } from 'vite'

/** What the code calls or draws, and the module of the native package that does it. */
const MODULES: Record<string, RegExp> = {
  Barcode: /\buni\.scanCode\b/,
  Bluetooth: /\buni\.openBluetoothAdapter\b/,
  Camera: /\buni\.(?:choose(?:Image|Media|Video)|save(?:Image|Video)ToPhotosAlbum)\b/,
  Contacts: /\bplus\.contacts\b/,
  Fingerprint: /\buni\.startSoterAuthentication\b/,
  Geolocation: /\buni\.getLocation\b/,
  LivePusher: /\bcreateLivePusher\b/,
  Maps: /\buni\.(?:chooseLocation|openLocation)\b|createElement(?:Block|VNode)\("map"/,
  Messaging: /\bplus\.messaging\b/,
  Payment: /\buni\.requestPayment\b/,
  Push: /\buni\.getPushClientId\b/,
  SQLite: /\bplus\.sqlite\b/,
  Share: /\buni\.share\b|\bplus\.share\b/,
  Speech: /\bplus\.speech\b/,
  VideoPlayer: /createElement(?:Block|VNode)\("video"/,
}

/** A module that is not packed fails on the phone alone, and in silence: a video stays black. So the build asks for it. */
export function packedModules(): Plugin {
  const needed = new Map<string, string>()
  return {
    name: 'kestova:packed-modules',
    apply: 'build',
    moduleParsed({ id, code }) {
      for (const [name, use] of Object.entries(MODULES)) {
        if (!needed.has(name) && use.test(code ?? ''))
          needed.set(name, id)
      }
    },
    generateBundle(_, bundle) {
      const manifest = bundle['manifest.json']
      if (manifest?.type !== 'asset')
        return
      const packed = Object.keys(JSON.parse(manifest.source.toString()).permissions ?? {})
      const missing = [...needed].filter(([name]) => !packed.includes(name))
      if (missing.length)
        this.error(`src/manifest.json doesn't pack ${missing.map(([name, id]) => `"${name}", which ${id} uses`).join('; ')}.`)
    },
  }
}
