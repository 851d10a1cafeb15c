/*
 * Checks that a list too big for the storage is halved until it fits, and that the user is told
 * how many readings are left.
 */
import { expect, it, vi } from 'vitest'
import { VitalSignType } from '@/domain/vitals/metricCodes'
import { appCache } from '@/utils/cache'
import { toastTexts } from '~tests/unit/host'
import { openAbnormalList } from './openAbnormalList'

it('hands over the newest readings, and says so, when the storage refuses the whole list', () => {
  const store = uni.setStorageSync
  vi.spyOn(uni, 'setStorageSync').mockImplementation((key, value) => {
    if (JSON.stringify(value).length > 2 ** 20)
      throw new Error('entry size limit reached')
    store(key, value)
  })
  // An entry takes some 38 characters as JSON: 40,000 exceed the limit with about 1.5 million,
  // 20,000 fit with about 760,000. One halving is enough.
  const year = Array.from({ length: 40_000 }, (_, step) => ({ values: '150/95', time: 1_767_200_000 + step * 600 }))
  openAbnormalList(year, { navTitle: '高血压', dataType: VitalSignType.BloodPressure, userId: 1001 })

  // Times ascend, so the newest readings are the second half.
  expect(appCache.get('health-exception-data')).toEqual(year.slice(20_000))
  expect(toastTexts()).toEqual(['记录较多，仅显示最近20000次'])
})
