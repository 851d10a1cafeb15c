/*
 * Drives the level loader through the demo server: the provinces first, then a failing request for
 * one area, then its repetition and the level below. `regionWheels` reads the resulting tree,
 * opening on 330000 and on the first entry beneath it.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { regionWheels } from './regionWheels'
import { useAreaLevels } from './useAreaLevels'

it('fetches each level once, and a failed one again', async () => {
  signInAs(FATHER)
  const levels = useAreaLevels(async pid => (await ApiModel.main.getAreaCodeLevel({ pid })).data)
  await levels.open()
  const [province] = regionWheels(levels.tree.value, [330000]).path

  host.intercept = () => ({ statusCode: 500 })
  await levels.open(province)
  expect(regionWheels(levels.tree.value, [330000]).path).toEqual([province])

  host.intercept = undefined
  await Promise.all([levels.open(province), levels.open(province)])
  await levels.open(province.areas![0])
  expect(regionWheels(levels.tree.value, [330000]).path.map(({ areaName, level }) => [level, areaName])).toEqual([[1, '浙江省'], [2, '杭州市'], [3, '上城区']])
  // One request failed and one succeeded, since the two simultaneous calls share the promise kept
  // in `asked`.
  expect(host.requests.filter(({ url }) => url.includes('pid=330000'))).toHaveLength(2)
  expect(levels.isLoading.value).toBe(false)
})
