import { FATHER, personById } from '~demo/server/data/people'
import { mealsOf } from '~demo/server/data/readings'
import { dayOf, timeOn } from '~demo/server/data/readings/calendar'
import { deleteMeal } from '~demo/server/data/readings/meals'
import { expect, testOnWednesday } from '../app'

testOnWednesday('a meal of foods and one of photos are recorded, changed and deleted, and the health tab follows', async ({ app, page }) => {
  testOnWednesday.slow()
  const tap = (text: string) => page.getByText(text, { exact: true }).click()
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const card = (name: string) => page.getByRole('group', { name })
  const tile = page.getByRole('button').filter({ hasText: '已摄入' })
  const today = page.getByRole('button', { name: /打卡$/ }).filter({ hasText: '今' })

  async function checkHealthTab(kcal: number, marks: string[]) {
    await page.goBack()
    await expect(tile).toContainText(String(kcal))
    await button('第4个计划').click()
    for (const mark of marks)
      await expect(button(mark)).toBeVisible()
    await tile.click()
  }

  mealsOf(personById(FATHER), timeOn(dayOf(Date.now()))).forEach(({ id }) => deleteMeal(id))
  await app.open('/pages/health/index', FATHER)
  await tap('饮食')
  await expect(today).toHaveAccessibleName(/未打卡/)

  await button('午餐 未记录').click()
  await button('添加米饭').click()
  await page.getByRole('dialog').locator('input').fill('2')
  await expect(page.getByRole('dialog')).toContainText('464kcal')
  await tap('确定')
  await tap('家常菜')
  await button('添加清蒸鲈鱼').click()
  await tap('确定')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await tap('打卡')
  await tap('满意')
  await tap('打卡')
  await tap('查看健康数据')
  await expect(card('中餐')).toContainText('共2种食物・总克重 580g・总热量 662千卡')
  await expect(today).toHaveAccessibleName(/已打卡/)

  await tap('拍照记饮食')
  await button('拍照').click()
  await tap('晚餐')
  await tap('非常好')
  await tap('打卡')
  await tap('查看健康数据')
  await expect(card('晚餐').locator('img[src*=uploaded]')).toHaveJSProperty('naturalWidth', 750)
  await checkHealthTab(662, ['午餐 已记录', '晚餐 已记录'])

  await card('中餐').getByText('中餐').click()
  await tap('早餐')
  await page.locator('textarea').fill('其实是早饭')
  await tap('保存')
  await app.expectToast('修改成功')
  await expect(card('早餐')).toContainText('其实是早饭')

  await card('晚餐').getByText('晚餐').click()
  await tap('删除记录')
  await tap('确定')
  await expect(button('晚餐 未记录')).toBeVisible()
  await expect(card('晚餐')).toHaveCount(0)
  await checkHealthTab(662, ['早餐 已记录', '午餐 未记录', '晚餐 未记录'])
})
