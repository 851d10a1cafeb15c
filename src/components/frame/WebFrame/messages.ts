/**
 * In a browser, the platform's script for hosted pages posts a message to the parent window in this envelope.
 * Returns the list that a phone's web view would hand over, and nothing for whatever else a frame may post.
 */
export function messagesIn(posted: any): unknown[] | undefined {
  if (posted?.type === 'WEB_INVOKE_APPSERVICE' && posted.data?.name === 'postMessage')
    return [posted.data.arg].flat()
}
