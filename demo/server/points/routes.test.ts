import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { signInAs } from '~tests/unit/session'
import { FATHER, personById } from '../data/people'
import { balanceOf } from './points'

it('books the points for sharing a report once a day, and no others that are not earned this way', async () => {
  signInAs(FATHER)
  const before = balanceOf(personById(FATHER))
  const share = async () => (await ApiModel.main.shareRecord(), await ApiModel.main.userAddIntegral({ type: 29 })).data
  expect([await share(), await share(), balanceOf(personById(FATHER)) - before]).toEqual([10, 0, 10])
  const groups = (await ApiModel.setting.getIntegralTask({ modeType: 2 })).data as any[]
  expect(groups.flatMap(({ list }) => list).find(({ type }) => type === 29)).toMatchObject({ hasFinish: 1 })
  await expect(ApiModel.main.userAddIntegral({ type: 32 })).rejects.toBeDefined()
})
