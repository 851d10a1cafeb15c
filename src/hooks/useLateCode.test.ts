/*
 * Follows a package download through a failure, a retry that succeeds and a request that is
 * ignored, by watching the two flags.
 */
import { expect, it, vi } from 'vitest'
import { useLateCode } from './useLateCode'

it('downloads a package again after a failure, and only then', async () => {
  const load = vi.fn().mockRejectedValueOnce({ errMsg: 'loadSubpackage: fail' }).mockResolvedValue({})
  const { isCodeMissing, isDownloading, downloadPackage, fetchAgain } = useLateCode()
  const state = () => ({ isMissing: isCodeMissing.value, isDownloading: isDownloading.value })

  downloadPackage(load)
  // Polled, because the flags change only in the `catch` and `finally` callbacks, after
  // `downloadPackage` has returned.
  await expect.poll(state).toEqual({ isMissing: true, isDownloading: false })

  fetchAgain()
  expect(state()).toEqual({ isMissing: false, isDownloading: true })
  await expect.poll(state).toEqual({ isMissing: false, isDownloading: false })

  // Nothing is missing now, so this returns before it loads: the count stays at the failed call
  // and its retry.
  fetchAgain()
  expect(load).toHaveBeenCalledTimes(2)
})
