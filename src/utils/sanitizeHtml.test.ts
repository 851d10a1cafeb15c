/*
 * Feeds markup to the sanitiser and compares the resulting tree, written as one line of text. One
 * table holds what has to disappear, the other what has to survive, including unclosed tags and
 * entities.
 */
import type { HtmlNode } from './sanitizeHtml'
import { expect, it } from 'vitest'
import { sanitizeHtml } from './sanitizeHtml'

/** The tree in short: `name attribute=value(children)`. */
function outline(nodes: HtmlNode[]): string {
  // Texts print as they are and elements recurse, so "a()" is an element without children and
  // attributes.
  return nodes.map(node => typeof node === 'string'
    ? node
    : `${[node.name, ...Object.entries(node.attrs).map(pair => pair.join('='))].join(' ')}(${outline(node.children)})`).join('')
}

// A refused attribute or style goes alone, and its element and text stay. Script, style, iframe
// and svg lose their content as well, while form and input lose just the tags. Escaped markup in
// the last row is decoded after parsing and so remains text.
it.each([
  ['<p>前<script>alert("<b>")</script>后</p><style>p{color:red}</style><!-- 注 -->', 'p(前后)'],
  ['<iframe src="https://x.test">框</iframe><svg onload=alert(1)><text>图</text></svg><form><input value=1>文</form>', '文'],
  ['<IMG SRC="https://x.test/a.png" onerror=alert(1) class="fixed">', 'img src=https://x.test/a.png()'],
  ['<a href="javascript:alert(1)">甲</a><a href=" jav&#x09;ascript&colon;alert(1)">乙</a><a href="data:image/svg+xml,x">丙</a>', 'a(甲)a(乙)a(丙)'],
  ['<img src="file:///etc/passwd"><img src="../../_doc/a.png">', 'img()img()'],
  ['<p style="position:fixed;color:red;background:url(https://x.test/t);width:900px!important">文</p>', 'p style=color:red;(文)'],
  ['<p style="background:\\75rl(//x.test)">甲</p><p style="width:expression(alert(1))">乙</p>', 'p(甲)p(乙)'],
  [`<a href="https://x.test" style="color:'(';position:fixed;inset:0;x:)">遮</a>`, 'a href=https://x.test(遮)'],
  ['<font color="red;position:fixed" size="9" face="x" onclick=alert(1)>文</font>', 'font(文)'],
  ['&lt;script&gt;alert(1)&lt;/script&gt;', '<script>alert(1)</script>'],
])('disarms %s', (html, tree) => {
  expect(outline(sanitizeHtml(html))).toBe(tree)
})

// A "<" before a digit opens no tag. Entities are decoded once, so "&amp;lt;" ends as "&lt;", and
// an unknown name or a code above 0x10FFFF stays as written. An end tag that matches nothing is
// ignored.
it.each([
  ['<a href="https://x.test/?a=1&amp;b=2">详情</a><a href="tel:120">急救</a>', 'a href=https://x.test/?a=1&b=2(详情)a href=tel:120(急救)'],
  ['<p>血压<140，心率>60</p>', 'p(血压<140，心率>60)'],
  ['&ge;7&#8451; &#x1F600; &amp;lt; &constructor; &#99999999;', '≥7℃ 😀 &lt; &constructor; &#99999999;'],
  ['<ul><li>一<li>二<br/>三</ul></div><b>四', 'ul(li(一)li(二br()三))b(四)'],
  ['<table><tr><td colspan=2>一<td>二<tr><td>三</table>', 'table(tr(td colspan=2(一)td(二))tr(td(三)))'],
  ['<html><head><title>题</title></head><body><font color=#f00 size="4">文</font>后</body></html>', 'font color=#f00 size=4(文)后'],
])('keeps the meaning of %s', (html, tree) => {
  expect(outline(sanitizeHtml(html))).toBe(tree)
})
