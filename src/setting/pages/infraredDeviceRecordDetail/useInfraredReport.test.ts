import { expect, it, onTestFinished, vi } from 'vitest'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useInfraredReport } from './useInfraredReport'

const reportUrl = 'https://files.example/mobile/reports/infrared-1001-0.pdf'

it('tries again after a failed download, and downloads no more once it has the file', async () => {
  const open = vi.fn()
  vi.stubGlobal('open', open)
  onTestFinished(() => void Reflect.deleteProperty(globalThis, 'open'))
  const { name, viewReport } = mountPage(useInfraredReport, { reportUrl, createTime: '2024-05-01 08:30:00' }).state
  expect(name.value).toBe('红外报告 20240501083000')

  host.intercept = () => ({ statusCode: 404 })
  await viewReport()
  expect([toastTexts(), host.loading, open.mock.calls]).toEqual([['文件加载失败'], undefined, []])

  host.intercept = undefined
  await Promise.all([viewReport(), viewReport()])
  await viewReport()
  expect([host.requests.length, open.mock.calls.length]).toEqual([2, 2])
})

it.each(['', 'file:///etc/hosts'])('refuses the address "%s"', async (reportUrl) => {
  await mountPage(useInfraredReport, { reportUrl }).state.viewReport()
  expect([toastTexts(), host.requests]).toEqual([['文件地址无效'], []])
})
