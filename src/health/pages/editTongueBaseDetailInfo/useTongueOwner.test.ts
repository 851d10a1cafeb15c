import { beforeEach, expect, it } from 'vitest'
import { emitAppEvent } from '@/events'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useTongueOwner } from './useTongueOwner'

beforeEach(() => signInAs(FATHER))

it.each([
  ['   ', '', '用户姓名不能为空', '年龄必须大于0'],
  ['一二三四五六七八九十一', '121', '用户姓名不超过10个字', '年龄不得超过120岁 '],
  ['一二三四五六七八九十', 'x', '', '年龄不能为空'],
])('does not open the camera for "%s" of age "%s"', (name, age, nameProblem, ageProblem) => {
  const { state } = mountPage(useTongueOwner, { orderNo: 'KV1' })
  Object.assign(state.form, { name, age })
  state.start()
  expect([state.problems.value, host.navigations]).toEqual([{ name: nameProblem, age: ageProblem }, []])
})

it('begins with the user himself, and hands any name on whole', () => {
  const { state } = mountPage(useTongueOwner, { orderNo: 'KV1' })
  expect(state.form).toEqual({ name: '陈建国', sex: 1, age: '68' })
  Object.assign(state.form, { name: ' 王&李50% ', sex: 2, age: '120' })
  state.start()
  expect(host.navigations.map(decodeURIComponent)).toEqual(['navigateTo /health/pages/takePhotos/takeAppPhotos?userName=王&李50%&age=120&sex=2&orderNo=KV1&isFirst=0'])
})

it.each([
  ['goes back to the records', 'setting/pages/tongueRecords/tongueRecords', 'navigateBack 1'],
  ['gives way to the records', 'pages/home/index', 'redirectTo /setting/pages/tongueRecords/tongueRecords'],
])('%s once the photos are sent', (_, pageBelow, navigation) => {
  host.pages = [{ route: pageBelow }, { route: 'health/pages/editTongueBaseDetailInfo/editTongueBaseDetailInfo' }]
  const { show } = mountPage(useTongueOwner, { orderNo: 'KV1' })
  // Late, of an order before this one.
  emitAppEvent('tongue-submitted', { orderNo: 'KV0' })
  show()
  expect(host.navigations).toEqual([])
  emitAppEvent('tongue-submitted', { orderNo: 'KV1' })
  show()
  expect(host.navigations).toEqual([navigation])
})
