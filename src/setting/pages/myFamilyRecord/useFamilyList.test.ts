import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useFamilyList } from './useFamilyList'

async function openList(confirms = true) {
  signInAs(FATHER)
  const page = mountPage(() => useFamilyList(ref({ showModal: async () => confirms })))
  await vi.waitUntil(() => page.state.status.value === 'loaded')
  return { ...page.state, show: page.show, names: () => page.state.members.value.map(member => member.fCall) }
}

it.each([
  [true, ['女儿'], ['解绑成功']],
  [false, ['老伴', '女儿'], []],
])('unlinks a member only when confirmed: %s', async (confirms, left, toasts) => {
  const list = await openList(confirms)
  await list.unlink(list.members.value[0])
  expect(list.names()).toEqual(left)
  expect(toastTexts()).toEqual(toasts)
})

it('keeps the remark dialog open until it has a text, and sends that once', async () => {
  const { remark, members, editRemark, saveRemark, names } = await openList()
  editRemark(members.value[0])
  remark.text = ' '
  await saveRemark()
  expect(remark).toMatchObject({ isOpen: true, isMissing: true })

  remark.text = '秀英'
  expect(remark.isMissing).toBe(false)
  await Promise.all([saveRemark(), saveRemark()])

  expect(host.requests.filter(({ url }) => url.endsWith('/update')).map(({ data }) => data)).toEqual([{ id: 1, userJointId: MOTHER, fCall: '秀英', type: 6 }])
  expect(names()).toEqual(['秀英', '女儿'])
  expect(toastTexts()).toEqual(['修改成功'])
})

it('counts the applications anew at every show', async () => {
  const { badge, show } = await openList()
  expect(badge.value).toBe('')
  host.intercept = ({ url }) => url.includes('applyCount') ? envelope({ data: 100 }) : undefined
  await Promise.all(show()!)
  expect(badge.value).toBe('99+')
})
