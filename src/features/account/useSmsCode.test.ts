/*
 * Checks, with a faked server call, when `useSmsCode` sends a code, when it refuses and what its
 * button shows meanwhile.
 */
import { expect, it, vi } from 'vitest'
import { toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useSmsCode } from './useSmsCode'

it('sends one code a minute, however often it is tapped', async () => {
  vi.useFakeTimers()
  const send = vi.fn(async () => {})
  const { state: sms } = mountPage(() => useSmsCode({ problem: () => '', send, sentText: '发送成功' }))

  // The second of these meets the lock of the first; the third request below comes after the lock
  // is gone and meets the running countdown.
  await Promise.all([sms.request(), sms.request()])
  await sms.request()
  vi.advanceTimersByTime(1000)
  expect(sms).toMatchObject({ buttonText: '59s', waiting: true })
  expect(send).toHaveBeenCalledOnce()
  expect(toastTexts()).toEqual(['发送成功'])

  // With the second that has passed already, this makes the full 60.
  vi.advanceTimersByTime(59_000)
  expect(sms).toMatchObject({ buttonText: '获取验证码', waiting: false })
  await sms.request()
  expect(send).toHaveBeenCalledTimes(2)
})

it('sends nothing for a bad number, and is free again at once after a failure', async () => {
  let problem = '请输入手机号'
  const send = vi.fn(() => Promise.reject(new Error('offline')))
  const onFailure = vi.fn()
  const { state: sms } = mountPage(() => useSmsCode({ problem: () => problem, send, sentText: '发送成功', onFailure }))

  await sms.request()
  expect(send).not.toHaveBeenCalled()

  problem = ''
  await sms.request()
  expect(onFailure).toHaveBeenCalledOnce()
  expect(sms.waiting).toBe(false)
  // The one toast is from the bad number; the failed request goes to `onFailure` alone.
  expect(toastTexts()).toEqual(['请输入手机号'])
})
