import { expect, it, vi } from 'vitest'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { father, mother } from '~demo/server/membership/rights/idCards'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { canBeChanged } from './kinRows'
import { useKin } from './useKin'

async function openList(userId: number) {
  signInAs(userId)
  const { state } = mountPage(useKin)
  await vi.waitUntil(() => state.rows.value.length)
  return state
}

it('offers each person what he can have', async () => {
  const { rows, goOn } = await openList(FATHER)
  expect(rows.value.map(row => [row.relation, canBeChanged(row)])).toEqual([['本人', false], ['配偶', true], ['子女', false], ['子女', false], ['配偶', false], ['父母', false]])
  rows.value.forEach(goOn)
  expect(host.navigations.map(decodeURIComponent)).toEqual([
    expect.stringContaining(`/equityTopUpPage?idCard=${father.idCard}`),
    expect.stringMatching(new RegExp(`/equityIntroduce\\?data=.*"idCard":"${mother.idCard}".*&isAffection=true$`)),
    expect.stringContaining('/equityTopUpPage'),
    ...['子女', '配偶', '父母'].map(relation => expect.stringMatching(new RegExp(`/affectionRedactPage\\?title=新增亲情注册&isUpdate=false&relation=${relation}$`))),
  ])
})

it('lists someone who has registered nobody, and sells him rights as to a new buyer', async () => {
  const { rows, goOn } = await openList(UNCLE)
  expect(rows.value).toMatchObject([{ realName: '本人', phone: '13800000004', sex: 1, hasEquity: 0 }, {}, {}, {}])
  goOn(rows.value[0])
  expect(host.navigations).toEqual(['navigateTo /setting/pages/equityIntroduce/equityIntroduce'])
})

it('deletes a relative once, and goes on asking when that fails', async () => {
  const { rows, toDelete, remove } = await openList(FATHER)
  toDelete.value = rows.value[1]
  host.intercept = ({ url }) => url.includes('deleteAffection') ? { statusCode: 500 } : undefined
  await remove()
  expect([toastTexts().at(-1), toDelete.value?.realName]).toEqual(['删除失败！', mother.realName])

  host.intercept = undefined
  host.requests.length = 0
  await Promise.all([remove(), remove()])
  expect(host.requests.filter(({ url }) => url.includes('deleteAffection'))).toHaveLength(1)
  expect([toastTexts().at(-1), toDelete.value, rows.value.map(({ realName }) => realName)]).toEqual(['删除成功', undefined, ['陈建国', '陈晓雯', '子女', '配偶', '父母']])
})
