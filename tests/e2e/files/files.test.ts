import type { Locator } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { readFileSync } from 'node:fs'
import { FATHER } from '~demo/server/data/people'
import { pdfOf } from '~demo/server/files/pdf'
import { expect, test } from '../app'

const pdf = (name: string) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from(pdfOf({ title: name, lines: [] })) })
const PICTURE = { name: '照片.png', mimeType: 'image/png', buffer: readFileSync('src/static/logo.png') }

test('files from the list\'s sheet and from both chooser pages end on the server, and every sheet delivers pictures', async ({ app, page }) => {
  await app.open('/demo/pages/kit/index', FATHER)
  // A headless browser shows no PDF: the address that would be shown is kept instead.
  await page.evaluate('window.open = address => { window.opened = address }')
  const card = page.locator('.card', { hasText: '检查报告' })
  const sheet = page.getByRole('dialog', { name: '选择文件来源' })
  const hosted = page.frameLocator('iframe')

  async function pick(button: Locator, file: typeof PICTURE) {
    const chooser = page.waitForEvent('filechooser')
    await button.click()
    await (await chooser).setFiles(file)
  }

  async function pickInList(file: typeof PICTURE) {
    await expect(sheet).toBeHidden()
    await card.getByLabel('添加文件').click()
    await pick(sheet.getByText('选择文件'), file)
  }

  async function expectToOpen({ name, buffer }: typeof PICTURE) {
    await expect(card.getByText(name)).toHaveCount(1)
    await page.evaluate('window.opened = ""')
    await card.getByText('打开最新的').click()
    await expect.poll(() => page.evaluate('opened')).toContain('/mobile/uploaded/')
    expect(await (await page.request.get(await page.evaluate<string>('opened'))).body()).toEqual(buffer)
  }

  await pickInList(pdf('病毒.exe'))
  await app.expectToast('请上传 .pdf,.jpg,.jpeg,.png,.gif,.webp,.bmp,.svg 格式的文件')
  for (const file of [pdf('血常规.pdf'), PICTURE]) {
    await pickInList(file)
    await expectToOpen(file)
  }

  await card.getByText('图片或PDF').click()
  await sheet.getByText('选择文件').click()
  await pick(hosted.getByRole('button'), PICTURE)
  await expect(hosted.getByRole('alert')).toHaveText('请选择 .pdf 格式的文件')
  await pick(hosted.getByRole('button'), pdf('心电图.pdf'))
  await hosted.getByText('完成，返回').click()
  await expectToOpen(pdf('心电图.pdf'))

  await card.getByText('手机文件').click()
  await pick(hosted.getByRole('button'), pdf('出院小结.pdf'))
  await expect(hosted.getByText('出院小结.pdf')).toBeVisible()
  await page.locator('.uni-page-head-hd .uni-page-head-btn').click()
  await expectToOpen(pdf('出院小结.pdf'))

  for (const [index, button] of ['图片或PDF', '只选图片'].entries()) {
    await card.getByText(button).click()
    await pick(sheet.getByText('从手机相册选择'), PICTURE)
    await expect(card.getByLabel(`第${index + 1}张图片`)).toBeVisible()
    await expect(sheet).toBeHidden()
  }

  await card.getByLabel('删除血常规.pdf').click()
  await expect(card.getByLabel(/^删除/)).toHaveCount(3)
})
