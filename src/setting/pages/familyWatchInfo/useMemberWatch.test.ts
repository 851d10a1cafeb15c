import type { FamilyMemberInfo } from '@/domain/family/family'
import { expect, it, vi } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMemberWatch, watchOf } from './useMemberWatch'

it('shows the watch of the member in the query', async () => {
  signInAs(FATHER)
  const { state } = mountPage(useMemberWatch, { bean: encodeURIComponent(JSON.stringify({ id: 1, userJointId: MOTHER })) })
  await vi.waitUntil(() => state.info.value)

  expect(host.requests[0].data).toEqual({ id: 1, userId: MOTHER })
  expect(state.memberWatch.value).toEqual({
    picture: expect.stringMatching(/icon_x1\.png$/),
    lines: ['设备名称：X3-9E52', '设备编号: X3260402017', '实时状态：佩戴中'],
  })
})

it.each([-1, '', null])('has no watch for the type %j', (watchType) => {
  expect(watchOf({ watchType } as FamilyMemberInfo)).toBeUndefined()
})

it('knows no wearing state of a U32', () => {
  expect(watchOf({ watchType: 1, deviceType: 'U32', watchName: 'U32', deviceId: '7' } as FamilyMemberInfo))
    .toEqual({ picture: expect.stringMatching(/icon__u32\.png$/), lines: ['设备名称：U32', '设备编号: 7'] })
})
