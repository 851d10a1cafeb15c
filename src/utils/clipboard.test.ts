/*
 * Copies through the test host, once where the phone accepts the text and once where it refuses,
 * and checks how the promise settles.
 */
import { expect, it } from 'vitest'
import { host } from '~tests/unit/host'
import { copyToClipboard } from './clipboard'

it('copies without a toast of the platform', async () => {
  await expect(copyToClipboard('人民路 1 号')).resolves.toBe(true)
  expect(host.clipboard).toBe('人民路 1 号')
  expect(host.toasts).toEqual([])
})

it('fails with a message for the user when the phone refuses', async () => {
  host.allowsClipboard = false
  await expect(copyToClipboard('人民路 1 号')).rejects.toThrow('复制失败')
})
