// npx tsx scripts/filmVideo.ts: films the demo's video. Commit what it writes.
import { Buffer } from 'node:buffer'
import { writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { colors } from '@/theme'
import { chromiumOptions } from './chromium.mjs'

/** Draws a few seconds of morning exercise, and resolves with the film in Base64. It runs in the browser. */
async function film({ sky, ground, coat, skin, ink }: Record<string, string>) {
  const SECONDS = 6
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 })
  const pen = canvas.getContext('2d')!

  function disc(x: number, y: number, radius: number, colour: string) {
    pen.fillStyle = colour
    pen.beginPath()
    pen.arc(x, y, radius, 0, 2 * Math.PI)
    pen.fill()
  }
  function limb(width: number, colour: string, ...points: [x: number, y: number][]) {
    Object.assign(pen, { lineWidth: width, lineCap: 'round', lineJoin: 'round', strokeStyle: colour })
    pen.beginPath()
    points.forEach(([x, y]) => pen.lineTo(x, y))
    pen.stroke()
  }

  function draw(seconds: number) {
    // From hanging arms to raised ones and back, once in three seconds.
    const lift = (1 - Math.cos(seconds / 3 * 2 * Math.PI)) / 2
    const angle = Math.PI * (0.42 - 0.86 * lift)
    pen.fillStyle = sky
    pen.fillRect(0, 0, 640, 360)
    disc(540, 80, 36, '#FFD466')
    disc(90, 420, 190, ground)
    disc(320, 900, 600, ground)
    disc(560, 430, 170, ground)
    limb(22, ink, [303, 300], [306, 240])
    limb(22, ink, [337, 300], [334, 240])
    limb(56, coat, [320, 170], [320, 225])
    for (const side of [-1, 1]) {
      const shoulder: [number, number] = [320 + side * 22, 158]
      const hand: [number, number] = [shoulder[0] + side * 72 * Math.cos(angle), shoulder[1] + 72 * Math.sin(angle)]
      limb(18, coat, shoulder, hand)
      disc(...hand, 10, skin)
    }
    disc(320, 100, 29, '#C9CFD1')
    disc(320, 106, 26, skin)
    pen.fillStyle = ink
    pen.font = '600 26px sans-serif'
    pen.fillText(lift > 0.5 ? '双手托天，吸气' : '缓缓放下，呼气', 28, 48)
  }

  draw(0)
  const recorder = new MediaRecorder(canvas.captureStream(20), { mimeType: 'video/mp4;codecs=avc1.42E01E', videoBitsPerSecond: 250_000 })
  const pieces: Blob[] = []
  recorder.ondataavailable = ({ data }) => pieces.push(data)
  const stopped = new Promise(resolve => recorder.onstop = resolve)
  recorder.start()
  const start = performance.now()
  for (let now = start; now < start + SECONDS * 1000; now = await new Promise<number>(requestAnimationFrame))
    draw((now - start) / 1000)
  recorder.stop()
  await stopped
  const bytes = new Uint8Array(await new Blob(pieces).arrayBuffer())
  return btoa(Array.from(bytes, byte => String.fromCharCode(byte)).join(''))
}

const browser = await chromium.launch(chromiumOptions)
const page = await browser.newPage()
// The compiler calls it around every inner function.
await page.evaluate('globalThis.__name = action => action')
const content = await page.evaluate(film, { sky: colors.accent.soft, ground: '#B4E3C8', coat: colors.accent.DEFAULT, skin: '#F3C6A5', ink: colors.ink.DEFAULT })
await browser.close()
writeFileSync('demo/server/videos/morning-exercise.mp4', Buffer.from(content, 'base64'))
