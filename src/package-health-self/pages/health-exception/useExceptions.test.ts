import { expect, it } from 'vitest'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useExceptions } from './useExceptions'

it('shows the list that its opener left, and only once', () => {
  signInAs(FATHER)
  appCache.set('health-exception-data', [{ values: 128, time: 1747009800 }])
  const first = mountPage(useExceptions, { navTitle: '心动过速' })
  expect(first.state.points.value).toMatchObject([{ values: 128 }])

  first.unload()
  expect(mountPage(useExceptions).state.points.value).toEqual([])
  expect(host.titles).toEqual(['心动过速', '异常监测'])
})

it.each<[number, Record<string, string>, string]>([
  [FATHER, {}, '正常心率: 50-100次/分'],
  [FATHER, { dataType: '8', sex: '2' }, '正常尿酸: 89-359μmol/L'],
  [MOTHER, { dataType: '8', sex: '1' }, '正常尿酸: 150-420μmol/L'],
  [MOTHER, { dataType: '8' }, '正常尿酸: 89-359μmol/L'],
  [FATHER, { dataType: '9', bloodFatType: '2' }, '正常范围：0-1.7mmol/L'],
  [FATHER, { dataType: '9' }, ''],
  [FATHER, { dataType: '7', bloodFatType: '2' }, ''],
])('captions for user %i and %o', (user, query, caption) => {
  signInAs(user)
  storage.set('bloodFatStandardValue', { minTg: 0, maxTg: 1.7 })
  expect(mountPage(useExceptions, query).state.scope.value).toBe(caption)
})
