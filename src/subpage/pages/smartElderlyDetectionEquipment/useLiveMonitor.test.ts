import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useLiveMonitor } from './useLiveMonitor'

const pulse = (value: number) => envelope({ data: { hrList: [{ time: 1, value }] } })
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

beforeEach(() => {
  signInAs(FATHER)
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

it('polls every 12 s while it is shown, and at once when it is shown again', async () => {
  host.intercept = () => pulse(70)
  const page = mountPage(useLiveMonitor, { id: '1' })
  const counts: number[] = []
  for (const step of [() => {}, page.hide, page.show, page.unload]) {
    step()
    await pass(25)
    counts.push(host.requests.length)
  }
  expect(counts).toEqual([3, 3, 6, 6])
})

it('shows a first failure as one, takes slow answers but no overtaken one, and keeps them when a poll fails', async () => {
  const answers: ((answer: ReturnType<typeof envelope>) => void)[] = []
  host.intercept = () => new Promise(resolve => answers.push(resolve))
  const { state } = mountPage(useLiveMonitor, { id: '1' })
  await pass(49)

  const seen = []
  for (const [poll, answer] of [[0, envelope({ code: 500 })], [2, pulse(72)], [1, pulse(61)], [3, envelope({ code: 500 })]] as const) {
    answers[poll](answer)
    await pass(0)
    seen.push([state.status.value, ...state.charts.value[0].series.seriesData])
  }
  expect(seen).toEqual([['failed'], ['loaded', 72], ['loaded', 72], ['loaded', 72]])
  expect(toastTexts().at(-1)).toBe('获取设备数据失败')
})
