import type { Page } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { readFileSync } from 'node:fs'
import { DAUGHTER } from '~demo/server/data/people'
import { pdfOf } from '~demo/server/files/pdf'
import { allTools, toolChoices } from '~demo/server/home/homeMenu'
import { child, daughter } from '~demo/server/membership/rights/idCards'
import { aidApplications } from '~demo/server/membership/rights/volunteerRoutes'
import { applications } from '~demo/server/membership/rights/volunteers'
import { expect, test } from '../app'

const PICTURE = { name: '照片.png', mimeType: 'image/png', buffer: readFileSync('src/static/logo.png') }
const INVOICE = { name: '发票.pdf', mimeType: 'application/pdf', buffer: Buffer.from(pdfOf({ title: '发票', lines: [] })) }

function hands(page: Page) {
  const button = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true })
  const visible = (text: string | RegExp) => page.getByText(text, { exact: true }).filter({ visible: true })

  async function pick(opener: string, file = PICTURE) {
    const chooser = page.waitForEvent('filechooser')
    await button(opener).click()
    await (await chooser).setFiles(file)
  }

  async function sign() {
    await visible('点击进入签名页').click()
    const pad = page.getByRole('img', { name: '签名板' })
    const { x, y } = (await pad.boundingBox())!
    await page.mouse.move(x + 60, y + 60)
    await page.mouse.down()
    await page.mouse.move(x + 250, y + 150, { steps: 5 })
    await page.mouse.up()
    await button('确认').click()
    await expect(pad).toBeHidden()
  }

  async function signDocuments() {
    for (const title of ['志愿者服务协议', '兼职人员任职承诺书']) {
      await expect(page).toHaveTitle(title)
      await button('确认').click()
      await sign()
      await button('确认签名').click()
    }
  }

  return { button, visible, pick, sign, signDocuments }
}

test('a child becomes a volunteer at the second try, and his mother applies for aid', async ({ app, page }) => {
  test.slow()
  const { button, visible, pick, sign, signDocuments } = hands(page)
  const person = (name: string) => page.getByRole('tab', { name }).click()

  await app.open('/setting/pages/newHealthyRightsAndInterests/newHealthyRightsAndInterestsPage', DAUGHTER)
  await person('周乐乐')
  await visible('立即申请').click()
  await button('立即加入').click()
  await button('去阅读').click()
  await signDocuments()
  for (const name of ['上传您身份证头像面', '上传您身份证国徽面', '上传1寸白底照片'])
    await pick(name)
  await sign()
  await button('提交').click()

  await expect(visible('审核中')).toBeVisible()
  await page.evaluate('demo.reviewVolunteer("国徽面不清楚")')
  await person('本人')
  await person('周乐乐')
  await visible('审核失败').click()
  await expect(visible('审核失败：国徽面不清楚')).toBeVisible()
  const first = { ...applications.at(-1)! }
  await pick('上传您身份证国徽面')
  await button('提交').click()
  await expect(visible('审核中')).toBeVisible()
  const { idCardPortrait, userPhoto, serviceSignUrl, commitmentSignUrl, guardianSignUrl } = first
  expect(applications.at(-1)).toMatchObject({ idCardPortrait, userPhoto, serviceSignUrl, commitmentSignUrl, guardianSignUrl })
  expect(applications.at(-1)!.idCardNationalEmblem).not.toBe(first.idCardNationalEmblem)

  await page.evaluate('demo.reviewVolunteer()')
  await person('本人')
  await person('周乐乐')
  // The entries open once it is known that he is a volunteer.
  await app.settled()
  await visible('服务协议').click()
  for (const name of [/志愿者服务协议$/, /兼职人员任职承诺书$/]) {
    await visible(name).click()
    await expect(page.getByRole('img', { name: '签名' })).toBeVisible()
    await page.goBack()
  }
  await page.goBack()

  await visible('救助申请').click()
  const field = (name: string) => page.getByRole('textbox', { name })
  await field('姓名').fill(daughter.realName)
  await visible('请选择关系').click()
  await button('确定').click()
  await page.getByRole('spinbutton', { name: '手机号' }).fill(daughter.phone)
  await field('身份证号').fill(daughter.idCard)
  await field('救助原因').fill('手术费用')
  await visible('请选择地区').click()
  await button('确定').click()
  await field('事情经过').fill('上月住院')
  await field('申请救助金额').fill('20000')
  await button('添加文件').click()
  await pick('选择文件', INVOICE)
  await expect(visible('发票.pdf')).toBeVisible()
  await button('提交申请').click()
  await app.expectToast('申请成功')
  expect(aidApplications).toMatchObject([{ amount: '20000', fileList: [{ name: '发票.pdf', fileType: 2 }] }])
})

test('the tool on the home tab leads to the certificate of a new volunteer, and of one who has been it before', async ({ app, page }) => {
  test.slow()
  const { button, visible, pick, signDocuments } = hands(page)
  toolChoices.push({ personId: DAUGHTER, toolIds: [allTools('').find(({ name }) => name === '志愿者')!.id] })
  await app.open('/pages/home/index', DAUGHTER)
  const openTool = () => page.getByRole('group', { name: '健康工具' }).getByText('志愿者').click()
  async function fill(fields: Record<string, string>) {
    for (const [name, text] of Object.entries(fields))
      await page.getByRole('textbox', { name }).filter({ visible: true }).fill(text)
  }

  await openTool()
  await fill({ 姓名: daughter.realName, 身份证号: daughter.idCard })
  for (const name of ['上传您身份证头像面', '上传您身份证国徽面', '上传1寸白底照片'])
    await pick(name)
  await button('提交').click()
  await signDocuments()
  await app.expectToast('提交成功')
  await page.evaluate('demo.reviewVolunteer()')
  await openTool()
  await visible('查看证书详情').click()
  await expect(visible(`证书编号：${applications.at(-1)!.certNo}`)).toBeVisible()
  await page.goBack()

  await button('注册志愿者').click()
  await visible('已有志愿者').click()
  await fill({ 姓名: child.realName, 身份证号: child.idCard, 志愿者编号: 'HZ2019-0042' })
  for (const name of ['请上传您的证书照片', '上传1寸白底照片'])
    await pick(name)
  await button('提交').click()
  await signDocuments()
  await expect(visible('审核中')).toBeVisible()
  await page.evaluate('demo.reviewVolunteer()')
  await page.goBack()
  await openTool()
  await visible(child.realName).click()
  await expect(visible('证书编号：HZ2019-0042')).toBeVisible()
})
