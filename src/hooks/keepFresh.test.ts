import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { followCalendar } from '@/utils/DateUtils'
import { host, toastTexts } from '~tests/unit/host'
import { mountComponent } from '~tests/unit/page'
import { keepFresh } from './keepFresh'

it('loads again at midnight on the screen, and once when the user comes back after a night', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 59, 45) })
  followCalendar()
  const reload = vi.fn()
  const { show, hide } = mountComponent(() => keepFresh(reload))
  expect(reload).toHaveBeenCalledTimes(0)
  vi.advanceTimersByTime(20_000)
  expect(reload).toHaveBeenCalledTimes(1)

  hide()
  vi.setSystemTime(new Date(2027, 0, 2, 8))
  followCalendar()
  expect(reload).toHaveBeenCalledTimes(1)
  show()
  expect(reload).toHaveBeenCalledTimes(2)
})

it('covers nothing that the user reads while it loads, and tells him when no answer came', async () => {
  vi.useFakeTimers()
  const { show, hide } = mountComponent(() => keepFresh(() => ApiModel.user.GetUserSettings().catch(() => {})))
  let wasLoading = false
  host.intercept = async () => {
    await new Promise(resolve => setTimeout(resolve, 2000))
    wasLoading = !!host.loading
    return { errMsg: 'request:fail' }
  }
  hide()
  show()
  await vi.advanceTimersByTimeAsync(2000)
  expect([wasLoading, toastTexts()]).toEqual([false, ['网络异常，请检查您的网络连接']])
})
