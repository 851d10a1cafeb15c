import type { PageLines } from '~tests/pages'

export default {
  'chat/pages/index/index': { moreQueries: [{ conversationID: 'C2Cman_501' }] },
  'chat/pages/systemMsgDetail/systemMsgDetail': { query: { bean: { notifyContent: '请每天早晚各量一次血压。' } }, moreQueries: [{ bean: '{' }] },
} satisfies PageLines
