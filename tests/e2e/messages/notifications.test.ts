import { FATHER } from '~demo/server/data/people'
import { father } from '~demo/server/membership/rights/idCards'
import { expect, test } from '../app'

const paper = { dataType: 15, time: '2026-06-12', orgName: '市一医院', name: '血常规', guidanceAbnormal: '1', checkList: [] }

const NOTIFICATIONS: [fields: object, whatItsPageShows: string][] = [
  [{ type: 1 }, '综合评估'],
  [{ type: 3, tongueOrder: JSON.stringify({ orderNo: 'KVTONGUE100112' }) }, '舌象辨识'],
  [{ type: 4, tumorOrder: { orderNo: 'KVCANCER100110' } }, '填写问卷'],
  [{ type: 5, body: '该吃降压药了' }, '该吃降压药了'],
  [{ type: 11, id: 1 }, '血压与血脂管理方案'],
  [{ type: 12 }, '已申请'],
  [{ type: 15, data: paper }, '检查机构：市一医院'],
  [{ type: 18, idCard: father.idCard }, '续费金额'],
  [{ type: 19, answerId: 1 }, '身体功能'],
]

test('every kind of notification opens what it tells of, with a way back', async ({ app, page }) => {
  await app.open('/pages/home/index', FATHER)
  for (const [fields, text] of NOTIFICATIONS) {
    await expect(page.getByRole('group', { name: '健康工具' })).toBeVisible()
    await page.evaluate(`demo.push(${JSON.stringify({ title: '通知', ...fields })})`)
    await expect(page.getByText(text, { exact: true }).filter({ visible: true })).toBeVisible()
    await page.goBack()
  }
})
