/*
 * Answers the app's requests about system messages and staff chats, which live in two separate
 * stores. Each handler passes on the id of `user`, so an id in `params` can reach only that
 * person's own rows.
 */
import type { Routes } from '../endpoint'
import type { OpeningMessage, ShopService } from '@/domain/messages/staffChat'
import { organizationOf } from '../account/organizations'
import { MOTHER } from '../data/cast'
import { pageOf } from '../endpoint'
import { openWithCard, SHOP_SERVICE_ID, unreadChatsOf } from './chats'
import { deleteSystemMessages, systemMessagesOf } from './systemMessages'

const IN_APP_CHAT = 'IM'

export const messages: Routes = {
  'GET customer/message/unReadCount': ({ user }) => ({
    count: systemMessagesOf(user.id).filter(({ notifyStatus }) => notifyStatus === 0).length,
    imCount: unreadChatsOf(user.id),
  }),

  'POST customer/message': ({ user, params }) => ({ systemMessage: pageOf(systemMessagesOf(user.id), params).records }),
  'POST customer/updateStatus': ({ user, params }) => {
    // This is the stored row itself, so setting its status below changes the table. The comparison
    // is strict and needs a numeric id, unlike the deletions, which convert text first. An unknown
    // id changes nothing.
    const message = systemMessagesOf(user.id).find(({ id }) => id === params.id)
    if (message)
      message.notifyStatus = params.notifyStatus
  },
  'GET customer/remove': ({ user, params }) => deleteSystemMessages(user.id, [Number(params.id)]),
  'POST butler/message/deleteMsg': ({ user, params }) => deleteSystemMessages(user.id, params.id.split(',').map(Number)),

  'POST shop/list': ({ user }): ShopService => {
    const organization = organizationOf(user.id)
    // Without an organization `customId` is null and `shopName` undefined.
    return { customId: organization ? SHOP_SERVICE_ID : null, shopName: organization?.name }
  },
  // Only the mother's butler answers in the firm's WeChat service.
  'GET qywx/application/getWeixinUrl': ({ user }) => user.id === MOTHER ? { type: 'https://work.kestova.example/kfid/demo', cropId: '' } : IN_APP_CHAT,
  'POST msg/send': ({ user, params }) => openWithCard(user.id, params as OpeningMessage),
}
