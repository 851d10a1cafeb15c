import { Lexer } from 'marked'
import { expect, it, vi } from 'vitest'
import { storageHost } from '@/utils/editions'
import { renderReplyHtml, renderThinkingHtml } from './render'

it.each([
  ['心率60~100次，血压90~140，~~不~~要', '心率60~100次，血压90~140，<del>不</del>要'],
  ['<div onclick="x">甲</div> <b>乙</b>', '&lt;div onclick=&quot;x&quot;&gt;甲&lt;/div&gt; &lt;b&gt;乙&lt;/b&gt;'],
  ['<script>\n<img src=x>', '&lt;script&gt;<br>&lt;img src=x&gt;'],
  ['请看https://example.com/a?b=1，谢谢您。', '请看<a href="https://example.com/a?b=1">https://example.com/a?b=1</a>，谢谢您。'],
  ['见www.example.com了解', '见<a href="http://www.example.com">www.example.com</a>了解'],
  ['＊＊建议：＊＊多喝水\n** 少\n盐 ** "(c)"', '<strong>建议：</strong> 多喝水<br><strong>少盐</strong> &quot;(c)&quot;'],
])('renders the reply %j', (reply, html) => {
  expect(renderReplyHtml(reply)).toBe(`<p>${html}</p>\n`)
})

it('loads pictures of our own storage only, and makes links of the others', () => {
  const own = `${storageHost}/mobile/static/a.png`
  expect(renderReplyHtml(`![舌象](${own})`)).toBe(`<p><img src="${own}" alt="舌象"></p>\n`)
  expect(renderReplyHtml(`![](${storageHost}.evil.example/?q=血压)`)).toMatch(/^<p><a href="[^"]*evil[^"]*">图片<\/a><\/p>\n$/)
})

it('repairs thinking text, which has had no repair before', () => {
  expect(renderThinkingHtml('先看数据。##血压<140')).toBe('<p>先看数据。</p>\n<h2>血压&lt;140</h2>\n')
})

it('says so when a text can\'t be rendered', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const lex = vi.spyOn(Lexer.prototype, 'lex').mockImplementation(() => {
    throw new Error('too deep')
  })
  expect([renderReplyHtml('好'), renderThinkingHtml('好')]).toEqual(['<p>内容解析异常，请稍后重试</p>', '<p>内容解析异常</p>'])
  lex.mockRestore()
})
