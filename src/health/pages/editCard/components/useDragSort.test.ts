import { beforeEach, expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { useDragSort } from './useDragSort'

beforeEach(() => void vi.useFakeTimers())

/** Seven cells of 100 by 120, in three rows. */
function mountGrid() {
  const sorted = vi.fn()
  const { state } = mountPage(() => useDragSort(() => 7, async () => ({ width: 100, height: 120 }), sorted))
  return { ...state, sorted }
}

async function drag(grid: ReturnType<typeof mountGrid>, index: number, ...path: [x: number, y: number][]) {
  grid.press(index, { x: 0, y: 0 })
  await vi.advanceTimersByTimeAsync(400)
  path.forEach(([x, y]) => grid.move({ x, y }))
}

it('swaps a dragged cell with each one that its middle enters, and tells the order when it is released', async () => {
  const grid = mountGrid()
  await drag(grid, 0, [49, 0], [51, 0], [100, 59], [100, 61])
  expect([grid.draggedIndex.value, grid.styleOf(4)]).toEqual([0, expect.stringContaining('calc(100% + 0px),calc(0% + 0px)')])
  expect(grid.sorted).not.toBeCalled()
  grid.release()
  expect(grid.sorted.mock.calls).toEqual([[[1, 4, 2, 3, 0, 5, 6]]])
})

it('keeps the order when a cell is dragged off the grid or back to its place', async () => {
  const grid = mountGrid()
  await drag(grid, 5, [100, 0], [0, 120], [0, 600])
  grid.release()
  await drag(grid, 0, [100, 0], [0, 0])
  grid.release()
  expect(grid.sorted).not.toBeCalled()
})

it('leaves a finger that moves before the long press to the page', async () => {
  const grid = mountGrid()
  grid.press(0, { x: 0, y: 0 })
  grid.move({ x: 0, y: 20 })
  await vi.advanceTimersByTimeAsync(400)
  grid.move({ x: 100, y: 0 })
  grid.release()
  expect([grid.draggedIndex.value, grid.sorted.mock.calls]).toEqual([undefined, []])
})
