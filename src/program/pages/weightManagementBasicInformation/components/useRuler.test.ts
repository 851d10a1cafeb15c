import { expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { mountPage } from '~tests/unit/page'
import { useRuler } from './useRuler'

const BOX = { left: 16, width: 358, height: 80 }
const MIDDLE = BOX.left + BOX.width / 2

async function mountRuler(modelValue: number) {
  vi.useFakeTimers()
  const query = {
    in: () => query,
    select: () => query,
    fields: (_: unknown, answer: (box: object) => void) => ({ exec: () => answer(BOX) }),
    boundingClientRect: (answer: (box: object) => void) => ({ exec: () => answer(BOX) }),
  }
  const pen = new Proxy({}, { get: () => () => {}, set: () => true })
  Object.assign(uni, { createSelectorQuery: () => query, createCanvasContext: () => pen, upx2px: (rpx: number) => rpx / 2 })
  const props = reactive({ modelValue, min: 20, max: 300 })
  const { press, follow, lift } = mountPage(() => useRuler(props, value => props.modelValue = value)).state
  await nextTick()

  /** The finger goes from place to place; one place alone is a tap. */
  async function touch(...places: number[]) {
    const at = (place: number) => ({ touches: [{ clientX: MIDDLE + place }] })
    press(at(places[0]))
    for (const place of places.slice(1)) {
      follow(at(place))
      await nextTick()
    }
    lift({ touches: [], changedTouches: at(places.at(-1)!).touches })
    await nextTick()
    return props.modelValue
  }
  return { props, touch }
}

it('settles on a half, and brings what is tapped under the pointer', async () => {
  const { props, touch } = await mountRuler(61.4)
  expect(props.modelValue).toBe(61.5)
  expect(await touch(40)).toBe(63.5)
  expect(await touch(-3, -2)).toBe(63.5)
})

it('takes a drag for no tap, however slow it is, and rests where it was left', async () => {
  const { touch } = await mountRuler(60)
  expect(await touch(100, 99, 98, 97, 96)).toBe(60)
  // 4 px are left of the first drag: together they make half a unit.
  expect(await touch(0, -3)).toBe(60.5)
})

it('ends at its bounds', async () => {
  const { props, touch } = await mountRuler(25)
  expect(await touch(0, 5000)).toBe(20)
  expect(await touch(0, -9000)).toBe(300)
  props.modelValue = 70
  await nextTick()
  expect(await touch(0, 20)).toBe(69)
})
