/*
 * Shows the chat's address and corpId in a modal in place of opening the chat. While the kept
 * switch is off, the call throws a system failure instead, which lets callers try their fallback.
 */
import type * as Real from '@/platform/enterpriseChat'
import { offerControls, phoneState, systemFailure } from './controls'

const chat = phoneState('enterpriseChat', () => ({ opens: true }))

export const openEnterpriseChat: typeof Real.openEnterpriseChat = async ({ url, corpId }) => {
  if (!chat.opens)
    throw systemFailure('openCustomerServiceChat', 'not supported')
  uni.showModal({ title: '演示：打开企业微信客服', content: `${url}\n${corpId}`, showCancel: false })
}

/** `demo.setEnterpriseChat(false)`: the app's own chat opens in its place. */
export function setEnterpriseChat(opens: boolean) {
  chat.opens = opens
}

offerControls({ setEnterpriseChat })
