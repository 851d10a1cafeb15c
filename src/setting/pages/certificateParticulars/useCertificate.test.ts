import { expect, it, vi } from 'vitest'
import { EQUITY_STATUS } from '@/domain/membership/equity'
import { FATHER } from '~demo/server/data/people'
import { rightsUnder } from '~demo/server/membership/rights/equity'
import { father } from '~demo/server/membership/rights/idCards'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCertificate } from './useCertificate'

const query = { data: JSON.stringify({ idCard: father.idCard, realName: '别人', status: 1 }) }

async function open() {
  signInAs(FATHER)
  const { state } = mountPage(useCertificate, query)
  await vi.waitUntil(() => state.status.value !== 'loading')
  return state
}

it('certifies the holder as he is stored, and saves the picture', async () => {
  const { certificate, save } = await open()
  const texts = host.canvases.posterCanvas.filter(([call]) => call === 'fillText').map(([, text]) => text)
  expect(texts.slice(0, 2)).toEqual([father.idCard, `尊敬的：${father.realName} 先生/女士`])
  expect(texts.join('')).toContain('恭喜您已于2022年01月18日成为Tarrow权益会员，请您仔细阅读')
  expect(certificate.value).toEqual({ isClosed: false, picture: '/tmp/posterCanvas.png' })

  await Promise.all([save(), save()])
  expect(toastTexts()).toEqual(['保存成功'])
})

it('offers another try, and nothing to save, when a picture is missing', async () => {
  host.intercept = ({ url }) => url.includes('gongzhang') ? { statusCode: 404 } : undefined
  const { certificate, status, load } = await open()
  expect([status.value, certificate.value]).toEqual(['failed', undefined])

  host.intercept = undefined
  await load()
  expect(certificate.value?.picture).toBeTruthy()
})

it('draws none for closed rights', async () => {
  rightsUnder(father.idCard)!.status = EQUITY_STATUS.CLOSED
  expect((await open()).certificate.value).toEqual({ isClosed: true, picture: '' })
  expect(host.canvases).toEqual({})
})
