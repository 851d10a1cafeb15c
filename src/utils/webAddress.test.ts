import { expect, it } from 'vitest'
import { envConfig } from './envConfig'
import { isOwnPage, webAddressOf } from './webAddress'

it.each([
  'https://app.kestova.example',
  'HTTP://127.0.0.1:5173/h5/page.html?mail=a@b.example&next=https%3A%2F%2Fc.example#/血压 日记',
])('takes %s as it is', (address) => {
  expect(webAddressOf(` ${address}\n`)).toBe(address)
})

it.each([
  undefined,
  '',
  'javascript:alert(1)//https://a.example',
  'javascript:alert(1)\nhttps://a.example',
  'data:text/html,<script>alert(1)</script>',
  'file:///sdcard/a.html',
  '//a.example',
  '/hybrid/html/a.html',
  'https://',
  'https://app.kestova.example@evil.example/',
])('refuses %j', (text) => {
  expect(webAddressOf(text)).toBeUndefined()
})

it('knows the pages of our own host', () => {
  const host = envConfig.getMarketingHost()
  expect([`${envConfig.getWebHost()}pages/chat-im/TUIKit?token=1`, `${host}.evil.example/h5/`, `https://evil.example/?${host}/h5/`, undefined].map(isOwnPage)).toEqual([true, false, false, false])
})
