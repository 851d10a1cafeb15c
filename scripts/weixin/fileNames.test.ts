import { readdirSync } from 'node:fs'
import { expect, it } from 'vitest'

// Beside rows.ts, the script of Rows.vue is built as Rows2.js. The build succeeds, and WeChat never finds the component.
it('has no component and module whose names differ only by case', () => {
  const scripts = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(file => /\.(?:ts|vue)$/.test(file))
  const builtNames = scripts.map(file => file.replace(/\.\w+$/, '').toLowerCase())
  expect(builtNames.filter((name, index) => builtNames.indexOf(name) !== index)).toEqual([])
})
