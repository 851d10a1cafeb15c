// Every start and build goes through here. They share src/pages.json, so run them one after the other.
import { writeFileSync } from 'node:fs'
import process from 'node:process'

// The page generator merges into the old file: a demo page left in it would get into the next phone build.
writeFileSync('src/pages.json', '{"pages":[{"path":""}],"subPackages":[]}')

// Without CI the framework's build reports to its maker.
process.env.CI = '1'
process.env.TZ = 'Asia/Shanghai'

await import('@dcloudio/vite-plugin-uni/bin/uni.js')
