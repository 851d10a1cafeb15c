import { expect, it } from 'vitest'
import { envConfig } from '@/utils/envConfig'
import { storage } from '@/utils/storage'
import { toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useEcgReport } from './useEcgReport'

it.each([
  ['/upload/a.png', `${envConfig.getHost()}/upload/a.png`],
  ['https://files.test/a%20b.png', 'https://files.test/a%20b.png'],
  ['wxfile://tmp/a.png', 'wxfile://tmp/a.png'],
])('finds the picture %s', (fileUrl, address) => {
  expect(mountPage(useEcgReport, { data: JSON.stringify({ fileUrl }) }).state.imgUrl.value).toBe(address)
})

it('opens with what it has when the record is unreadable', () => {
  storage.set('userInfoBean', JSON.stringify({ user: { sex: 2 } }))
  const { state } = mountPage(useEcgReport, { data: '{"state":' })
  state.tapImage()

  expect(state.facts.value.map(fact => fact.value)).toEqual(['--', '女', '--'])
  expect(toastTexts()).toEqual(['图片不存在'])
})
