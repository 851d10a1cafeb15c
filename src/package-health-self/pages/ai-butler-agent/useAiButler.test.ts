/*
 * Drives useAiButler in a mounted page against the demo server, and checks what the page holds as
 * well as what the server stored or was asked. openButler signs in, mounts the page and waits for
 * its first session call, so a test begins with a started page. A test makes requests fail through
 * host.intercept and clears it to let them pass again. Holding the pace of the stream lets it act
 * in the middle of an answer.
 */
import type { AnswerEntry } from './messages'
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { ref } from 'vue'
import { setAuthExpiredHandler } from '@/api/authExpired'
import { renderReplyHtml } from '@/package-health-self/aiButler/answer/render'
import { setSystem } from '~demo/phone/profile'
import { server } from '~demo/server'
import { BLOOD_PRESSURE_QUESTION, DAMAGED_QUESTION } from '~demo/server/aiButler/answers'
import { conversationsOf, PICTURES_QUESTION } from '~demo/server/aiButler/conversations'
import { FAILING_QUESTIONS } from '~demo/server/aiButler/routes'
import { pace } from '~demo/server/aiButler/stream'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { deliver, envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAiButler } from './useAiButler'
import { conversationTime } from './useConversationList'

beforeEach(() => {
  setSystem('ios')
  vi.stubGlobal('fetch', server.request)
  pace.beforePiece = () => {}
})
afterEach(() => vi.unstubAllGlobals())

const callsTo = (path: string) => host.requests.filter(request => request.url.includes(path))

/**
 * Stays in force until host.intercept is set again, and replaces an interceptor set before.
 * Requests to other paths go through as usual.
 */
function failing(path: string, answer = envelope({ code: 500, msg: '出错了' })) {
  host.intercept = request => request.url.includes(path) ? answer : undefined
}

/** Answers stop after their first lines until the result is called. */
function holdAnswers() {
  // The promise runs its callback at once, so release is set before it is returned. Once it has
  // been called, later pieces wait on a settled promise and are no longer held.
  let release!: () => void
  const released = new Promise<void>(resolve => release = resolve)
  pace.beforePiece = sent => sent.length > 200 ? released : undefined
  return release
}

async function openButler(query?: Record<string, string>, personId = FATHER) {
  signInAs(personId)
  const showModal = vi.fn()
  const page = mountPage(() => useAiButler(ref({ showModal })), query)
  onTestFinished(page.unload)
  // Without a question in the query, the session call is the last step of the page's start, after
  // the quota and the quick questions. The short pause then lets its answer arrive.
  await vi.waitUntil(() => callsTo('createConversation').length)
  await new Promise(resolve => setTimeout(resolve, 10))

  const { state } = page
  const { messages, isAnswering } = state.conversation
  return {
    ...state,
    page,
    showModal,
    questions: () => messages.value.flatMap(message => message.isSend ? message.msg : []),
    lastAnswer: () => messages.value.at(-1) as AnswerEntry,
    // isAnswering is also false before anything has been sent, hence the check for messages. For a
    // later question, await the sending first, or the wait ends at once on the previous answer.
    answered: () => vi.waitUntil(() => messages.value.length && !isAnswering.value),
    type(text: string) {
      state.inputText.value = text
      return state.submitInput()
    },
  }
}

it('sends a guest away without a request', async () => {
  const { state } = mountPage(() => useAiButler(ref()))
  await vi.waitUntil(() => host.navigations.length)
  expect([state.pageShown.value, toastTexts(), host.navigations, host.requests]).toEqual([false, ['请先登录'], ['reLaunch /pages/home/index'], []])
})

it('asks the query\'s question once, and goes on in the conversation that its end names', async () => {
  const butler = await openButler({ msg: '血氧95%正常吗' })
  await butler.answered()
  // askQuestion goes past submitInput, which is what empties the field, so this draft must still
  // be there at the end. Two questions out of 30 leave 28.
  butler.inputText.value = '还没写完'
  await butler.askQuestion(BLOOD_PRESSURE_QUESTION)
  await butler.answered()

  expect(conversationsOf(FATHER)[0].exchanges.map(exchange => exchange.query)).toEqual(['血氧95%正常吗', BLOOD_PRESSURE_QUESTION])
  expect(butler.lastAnswer()).toMatchObject({ listKey: 'live-2-ai', isShowTips: true, replyContent: expect.stringContaining('| 收缩压 |') })
  expect([butler.freeCount.value, butler.inputText.value, toastTexts()]).toEqual([28, '还没写完', []])
  expect(butler.actions.value.map(action => action.name)).toEqual(['AI舌诊', 'AI防癌筛查', '联系管家'])
})

it('ends the damaged answer as headings, lists and a table', async () => {
  const butler = await openButler({ msg: DAMAGED_QUESTION })
  await butler.answered()
  const html = renderReplyHtml(butler.lastAnswer().replyContent)

  // Splitting at a tag gives one part more than the tag occurs, hence the subtraction.
  expect(['<h2>', '<li>', '<tr>', '<td>'].map(tag => html.split(tag).length - 1)).toEqual([3, 5, 4, 9])
  expect(html).not.toMatch(/[#|-]/)
})

it('keeps the text of a question beyond the quota', async () => {
  const butler = await openButler({}, UNCLE)
  await butler.type('第一问')
  await butler.answered()
  await butler.type('第二问')

  // This person has one free question. The second is refused before anything is posted, and
  // submitInput clears the field only after a question has gone out.
  expect(butler.showModal).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ content: '今日免费对话次数已用完，请明天继续提问！' }))
  expect([butler.questions(), butler.inputText.value]).toEqual([['第一问'], '第二问'])
})

it('asks the back end before it refuses: a question that failed was free, and a new day brings new ones', async () => {
  const butler = await openButler({}, UNCLE)
  await butler.type(FAILING_QUESTIONS.refusal)
  await butler.answered()
  await butler.type('第一问')
  await butler.answered()
  // Moves the date on by one day, so that the quota of one, used up by the question before, is
  // counted afresh.
  vi.setSystemTime(Date.now() + 24 * 3600_000)
  await butler.type('第二天的问题')
  await butler.answered()

  expect(butler.questions()).toEqual([FAILING_QUESTIONS.refusal, '第一问', '第二天的问题'])
  failing('getFreeCount')
  await butler.type('第二问')
  // An unknown count holds the question back, but is not reported as a used-up quota: the text
  // stays and no modal opens.
  expect([butler.freeCount.value, butler.inputText.value]).toEqual([undefined, '第二问'])
  expect(butler.showModal).not.toHaveBeenCalled()
})

it.each(['getFreeCount', 'getQuickQuestion'])('does not take a failed %s for a used-up quota', async (path) => {
  failing(path)
  const butler = await openButler()
  expect([butler.freeCount.value, butler.quickQuestions.data.value.length]).toEqual(path === 'getFreeCount' ? [undefined, 5] : [30, 0])
  host.intercept = undefined
  await butler.type('问题')

  // Sending asks for the count again, so after a failed first load it is known by now: 30 less the
  // one just spent.
  expect([butler.questions(), butler.freeCount.value]).toEqual([['问题'], 29])
  expect(butler.showModal).not.toHaveBeenCalled()
})

it('sends the typed question, and only that, after a failed start session', async () => {
  failing('createConversation')
  const butler = await openButler({ msg: '首页的问题' })
  // The interceptor has to stay until the start has failed, which shows when the home tab's
  // question lands in the field. The typed text then replaces it, and sending makes the session
  // that is still lacking.
  await vi.waitUntil(() => butler.inputText.value === '首页的问题')
  host.intercept = undefined
  await butler.type('打的问题')
  await butler.answered()

  expect([butler.questions(), butler.inputText.value]).toEqual([['打的问题'], ''])
})

// Each row gives the failing path, its answer, the number of pictures, the expected toast and the
// session calls made by sending. A failed upload stops before the session, hence 0. An empty
// envelope succeeds but brings no id, which has a message of its own.
it.each([
  ['UploadFileMultiple', undefined, 1, '出错了', 0],
  ['createConversation', undefined, 1, '出错了', 1],
  ['createConversation', undefined, 0, '出错了', 1],
  ['createConversation', envelope({}), 1, '发送失败，请重试', 1],
  ['createConversation', envelope({}), 0, '发送失败，请重试', 1],
])('keeps text and pictures when %s answers %j with %i pictures', async (path, answer, pictures, message, sessionCalls) => {
  failing(path, answer)
  const butler = await openButler()
  if (pictures)
    butler.images.chooseImages(['album'])
  await vi.waitUntil(() => butler.images.pendingImages.value.length === pictures)
  await butler.type('问题')

  // The one subtracted is the call from the page's start. The undefined loading state shows that
  // the upload indicator has been taken down.
  expect([toastTexts().at(-1), host.loading, callsTo('createConversation').length - 1]).toEqual([message, undefined, sessionCalls])
  expect([butler.questions(), butler.inputText.value, butler.images.pendingImages.value.length, butler.freeCount.value]).toEqual([[], '问题', pictures, 30])

  host.intercept = undefined
  // Sends again without typing or choosing anything, which works only if the failure left text,
  // pictures and the submit lock in order.
  await butler.submitInput()
  await butler.answered()
  expect(conversationsOf(FATHER)[0].exchanges[0].fileUrls).toHaveLength(pictures)
  expect([butler.inputText.value, butler.images.pendingImages.value]).toEqual(['', []])
})

it('takes three pictures, and uploads none without text or during an answer', async () => {
  holdAnswers()
  const butler = await openButler()
  host.chosenImages = ['/tmp/a.png', '/tmp/b.png']
  // Each choice offers two pictures against a limit of three, so the list goes from 2 to 3 and
  // stays there.
  for (const count of [2, 3, 3]) {
    butler.images.chooseImages(['album'])
    await vi.waitUntil(() => butler.images.pendingImages.value.length === count)
  }
  await butler.type(' ')
  await butler.askQuestion('第一问')
  // The first answer is still held, so this one is refused before the upload step and keeps its
  // text and pictures.
  await butler.type('第二问')

  expect(toastTexts()).toEqual(['最多添加3张图片', '请输入要咨询的问题', '正在思考中，请稍后'])
  expect([callsTo('Upload'), butler.images.pendingImages.value.length, butler.inputText.value]).toEqual([[], 3, '第二问'])
})

it.each([
  ['status500', '回答中断，请重试', [], false],
  ['cut', '回答中断，请重试', [], true],
  ['refusal', '这个问题暂时无法回答，请换个问法', [500], false],
  ['expired', '登录状态已过期，请重新登录', [401], false],
] as const)('ends an answer that fails by %s with one message and no disclaimer', async (failure, message, codes, hasText) => {
  const butler = await openButler()
  const handled: number[] = []
  // Records the codes that reach the handler. A refusal passes on its code, 500 or 401, while a
  // broken connection passes none.
  setAuthExpiredHandler(code => code && handled.push(code))
  await butler.type(FAILING_QUESTIONS[failure])
  await butler.answered()

  expect([toastTexts(), handled, !!butler.lastAnswer().replyContent]).toEqual([[message], codes, hasText])
  expect(butler.lastAnswer()).toMatchObject({ isFinish: true, isShowTips: false, thinkingWorkingVisible: false })

  signInAs(FATHER)
  await butler.type('下一问')
  await butler.answered()
  expect(butler.lastAnswer().isShowTips).toBe(true)
})

it('follows the answer until the list is pulled down by more than 56 px, and again at its end', async () => {
  const release = holdAnswers()
  const butler = await openButler()
  const { scroll } = butler.conversation
  await butler.type('问题')
  // The limit itself still follows: a finger going from 100 to 156 changes nothing, and one going
  // to 157 stops it.
  const followsAfterPull = [56, 57].map((distance) => {
    scroll.touchStart({ changedTouches: [{ clientY: 100 }] })
    scroll.touchEnd({ changedTouches: [{ clientY: 100 + distance }] })
    return scroll.followBottom.value
  })
  release()
  await butler.answered()

  expect([...followsAfterPull, scroll.followBottom.value]).toEqual([true, false, true])
})

it('brings the end of an answer that breaks off into view', async () => {
  const release = holdAnswers()
  const butler = await openButler({ msg: FAILING_QUESTIONS.cut })
  await vi.waitUntil(() => butler.lastAnswer()?.replyContent)
  // The question's own move to the bottom must be over.
  await new Promise(resolve => setTimeout(resolve, 150))
  release()
  await butler.answered()
  const { scrollTarget } = butler.conversation.scroll
  // Emptied so that the wait below can only be met by a scroll that comes after the break.
  scrollTarget.value = ''
  await vi.waitUntil(() => scrollTarget.value)
})

it('ends an answer as unfinished when the page is hidden', async () => {
  const release = holdAnswers()
  const butler = await openButler({ msg: '问题' })
  await vi.waitUntil(() => butler.lastAnswer()?.replyContent)
  const cutOff = butler.lastAnswer()
  butler.page.hide()
  // Taken after hiding has ended the answer. The pieces released afterwards must not change this
  // entry any more.
  const drawn = JSON.stringify(cutOff)
  release()
  butler.page.show()
  await butler.type('下一问')
  await butler.answered()

  expect(JSON.stringify(cutOff)).toBe(drawn)
  expect(cutOff).toMatchObject({ isFinish: true, isShowTips: false, thinkingWorkingVisible: false })
})

it('takes down its own indicator when it is left, but not the toast that says why', async () => {
  const butler = await openButler()
  await butler.openConversation('past-1')
  // Spied on only now, so that the indicator of the finished opening isn't counted.
  const hideLoading = vi.spyOn(uni, 'hideLoading')
  butler.page.hide()
  expect(hideLoading).not.toHaveBeenCalled()

  butler.page.show()
  // Not awaited, so the page is hidden while the opening is still under way and its indicator is
  // the page's own to remove.
  const opened = butler.openConversation('past-3')
  butler.page.hide()
  expect(hideLoading).toHaveBeenCalledOnce()
  await opened
})

it('pages through the stored conversations, and shows a failure as one', async () => {
  const { history } = await openButler()
  const shown = () => [history.conversations.value.length, history.status.value, history.moreStatus.value]

  await history.openConversationList()
  expect(shown()).toEqual([20, 'loaded', 'more'])
  failing('chat/conversations')
  await history.loadConversations(true)
  expect(shown()).toEqual([20, 'loaded', 'failed'])
  host.intercept = undefined
  // Two calls at once must not load the same page twice: the ids have to match the server's list
  // without repeats.
  await Promise.all([history.loadConversations(true), history.loadConversations(true)])
  expect(history.conversations.value.map(({ id }) => id)).toEqual(conversationsOf(FATHER).map(({ id }) => id))
  expect(history.moreStatus.value).toBe('ended')

  failing('chat/conversations')
  await history.openConversationList()
  expect(shown().slice(0, 2)).toEqual([0, 'failed'])
  // The number is in seconds and is shown in UTC+8: 07:00 UTC becomes 15:00. Text that is no time,
  // or no time at all, gives an empty string.
  expect([{ updatedAt: 1781679600 }, { createdAt: '昨天' }, {}].map(conversationTime)).toEqual(['2026-06-17 15:00:00', '', ''])
})

it('stops an answer for a stored conversation, keeps the later of two, and goes on in it', async () => {
  const release = holdAnswers()
  const butler = await openButler({ msg: '问题' })
  await vi.waitUntil(() => butler.lastAnswer()?.replyContent)
  let later: Promise<void> | undefined
  host.intercept = async (request) => {
    // Opens past-1 while past-3 is still being fetched and delivers past-3 only afterwards, so the
    // older request answers last and must be ignored. The inner request has another id and passes
    // straight through.
    if (request.data?.conversationId === 'past-3')
      await (later = butler.openConversation('past-1'))
    return deliver(request)
  }
  await butler.openConversation('past-3')
  await later
  release()
  await butler.type('接着问')
  await butler.answered()

  expect(butler.questions()).toEqual([PICTURES_QUESTION, '接着问'])
  expect(conversationsOf(FATHER)[0]).toMatchObject({ id: 'past-1', exchanges: [{}, { query: '接着问' }] })

  await butler.startNewConversation()
  // The stopped question counts as well as the one asked afterwards, so 30 becomes 28.
  expect([butler.conversation.isChatMode.value, butler.questions(), butler.freeCount.value]).toEqual([false, [], 28])
})

it('opens nobody else\'s conversation', async () => {
  const butler = await openButler({}, UNCLE)
  // The id is from the other person's list. The refusal must leave the list empty and the
  // indicator down.
  await butler.openConversation('past-1')
  expect([toastTexts().at(-1), host.loading, butler.questions()]).toEqual(['会话不存在', undefined, []])
})
