/*
 * Serves the chat as plain web pages, rendered on the server. A GET shows either the list of
 * conversations or a single one, and a POST stores a message and answers with the redrawn messages
 * alone. Both find the user and the staff member from the query, so the same address serves for
 * reading and writing. The script in the page posts to its own address and puts the answer into
 * `main`. Showing or redrawing a conversation also marks its messages as read.
 */
import type { Person } from '../data/people'
import type { ChatMessage } from '../messages/chats'
import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { POINTS_SHOP } from '@/domain/shop/goods'
import { colors } from '@/theme'
import { loginAnswerOf, people } from '../data/people'
import { chatOf, staff, write } from '../messages/chats'

/**
 * Inserted with `raw`, as escaping would break the quoted font names. The bottom padding of `body`
 * keeps the last message clear of the fixed form.
 */
const STYLE = `
  *{box-sizing:border-box}
  body{max-width:480px;min-height:100vh;margin:0 auto;padding:16px 16px 88px;background:${colors.ground};color:${colors.ink.DEFAULT};font:17px/1.6 system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif}
  img{width:44px;height:44px;border-radius:12px;object-fit:cover;flex:none}
  p{margin:0}
  .row{display:flex;gap:10px;margin-bottom:16px}
  .mine{flex-direction:row-reverse}
  .bubble{max-width:75%;padding:10px 14px;border-radius:14px;background:#fff;overflow-wrap:anywhere}
  .mine .bubble{background:${colors.accent.soft}}
  .goods{display:flex;gap:12px;width:270px}
  .goods img{width:72px;height:72px}
  .price{color:${colors.danger.deep};font-weight:600}
  .soft{color:${colors.ink.soft};font-size:15px}
  a.row{padding:14px;border-radius:14px;background:#fff;color:inherit;text-decoration:none}
  form{position:fixed;inset:auto 0 0;display:flex;gap:10px;max-width:480px;margin:0 auto;padding:12px 16px;background:#fff}
  input{flex:1;min-width:0;height:48px;padding:0 14px;border:1px solid ${colors.line};border-radius:24px;background:${colors.ground};font:inherit}
  button{min-width:80px;border:0;border-radius:24px;background:${colors.accent.deep};color:#fff;font:inherit;font-weight:600}`

/** Names the conversation to the app, and sends what the user writes without a new step of the browser's history. */
const SCRIPT = `
  parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'postMessage', arg: document.title } }, '*')
  const [form, chat] = ['form', 'main'].map(selector => document.querySelector(selector))
  const showEnd = () => scrollTo(0, document.body.scrollHeight)
  if (form) {
    showEnd()
    form.onsubmit = async (event) => {
      event.preventDefault()
      const text = form.text.value.trim()
      if (!text)
        return
      form.text.value = ''
      const response = await fetch(location.href, { method: 'POST', body: new URLSearchParams({ text }) }).catch(() => undefined)
      if (response?.ok)
        chat.innerHTML = await response.text()
      else
        form.text.value = text
      showEnd()
    }
  }`

/**
 * The script goes after the body because it looks up `form` and `main` as soon as it runs. It also
 * sends `document.title` to the app, so `title` doubles as the name of the conversation.
 */
function page(title: string, body: unknown) {
  // The `html` tag escapes plain strings and leaves alone what `html` or `raw` has already made.
  // That is why text typed by users can be put into these templates directly.
  return html`<!doctype html>
<html lang="zh-CN">
<head><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1"><title>${title}</title><style>${raw(STYLE)}</style></head>
<body>${body}<script>${raw(SCRIPT)}</script></body>
</html>`
}

/**
 * Outside the points shop a price is money only. Inside it, pay type 1 is points alone, and any
 * other type is points plus money: 200 points and a price of 9.9 give `200积分+￥9.9`.
 */
function priceOf({ shopPrice, integral, integralPayType, prodType }: NonNullable<ChatMessage['card']>) {
  // `Number` makes the comparison work whether the card holds a number or its text.
  if (Number(prodType) !== POINTS_SHOP)
    return `￥${shopPrice}`
  return Number(integralPayType) === 1 ? `${integral}积分` : `${integral}积分+￥${shopPrice}`
}

/**
 * A message without a card is plain text. A card of type 1 becomes a line of text built from its
 * `intro`, and any other card is drawn as goods with picture and price.
 */
function contentOf({ text, card }: ChatMessage) {
  if (!card)
    return html`<p class="bubble">${text}</p>`
  if (card.type === 1)
    return html`<p class="bubble">咨询${card.intro}</p>`
  return html`<div class="bubble goods">
    <img src="${card.shopImg}" alt="">
    <div><p>${card.shopName}</p><p class="soft">${card.shopSpec}</p><p class="price">${priceOf(card)}</p></div>
  </div>`
}

/**
 * Reading has a side effect: the stored messages themselves are changed, so call this only when
 * the user really gets to see the conversation.
 */
function messagesOf(person: Person, { id, avatar }: typeof staff[number]) {
  const messages = chatOf(person.id, id)
  messages.forEach(message => message.isUnread = false)
  return messages.map(message => html`<div class="row ${message.isByStaff ? '' : 'mine'}">
    <img src="${message.isByStaff ? avatar : person.avatarUrl}" alt="">${contentOf(message)}
  </div>`)
}

function conversationsOf(person: Person, query: Record<string, string>) {
  // `slice(-1)` gives a list of one or none, so `flatMap` drops staff without messages and keeps
  // the last message of the others.
  const conversations = staff.flatMap(member => chatOf(person.id, member.id).slice(-1).map(latest => ({ member, latest })))
  if (!conversations.length)
    return html`<p class="soft" style="padding:120px 0;text-align:center">还没有消息</p>`
  // The current query is carried over into each link, since the next page needs `userId` and
  // `token` again.
  return conversations.map(({ member, latest }) => html`<a class="row" href="?${new URLSearchParams({ ...query, conversationID: `C2Cman_${member.id}` })}">
    <img src="${member.avatar}" alt="">
    <div><p>${member.name}</p><p class="soft">${latest.text}</p></div>
  </a>`)
}

/**
 * Both id and token must match. The token is computed anew for each request, so `loginAnswerOf`
 * has to give a person the same one every time. A missing `userId` becomes NaN, which equals no
 * id.
 */
const personOf = ({ userId, token }: Record<string, string>) => people.find(person => person.id === Number(userId) && loginAnswerOf(person).authorization === token)
/**
 * The `man_` before the id prevents partial matches: with an id of 7, `C2Cman_7` fits and
 * `C2Cman_17` does not. Without a `conversationID` nobody is found, which leads to the list.
 */
const staffOf = ({ conversationID = '' }: Record<string, string>) => staff.find(({ id }) => conversationID.endsWith(`man_${id}`))

/** The user's conversations or, with a `conversationID`, one of them. */
export const chat = new Hono()
  .get('/', (c) => {
    const query = c.req.query()
    const person = personOf(query)
    if (!person)
      return c.html(page('消息', html`<p>登录状态已过期，请返回后重新登录。</p>`), 401)
    const member = staffOf(query)
    if (!member)
      return c.html(page('消息', conversationsOf(person, query)))
    // The script relies on this `main`, the form and the field name `text`.
    return c.html(page(member.name, html`<main>${messagesOf(person, member)}</main>
      <form><input name="text" maxlength="500" autocomplete="off" placeholder="请输入消息" aria-label="消息"><button>发送</button></form>`))
  })
  .post('/', async (c) => {
    const person = personOf(c.req.query())
    const member = staffOf(c.req.query())
    const { text } = await c.req.parseBody()
    // A bad request gets no body. The script sees that the answer is not ok and puts the text back
    // into the field.
    if (!person || !member || typeof text !== 'string' || !text)
      return c.body(null, 400)
    // Must come before `messagesOf`, or the answer would lack the new message.
    write(person.id, member, text)
    // Only the rows are sent, without a page around them, because they replace the content of
    // `main`. The template joins the array into one piece of HTML.
    return c.html(html`${messagesOf(person, member)}`)
  })
