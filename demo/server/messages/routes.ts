import type { Routes } from '../endpoint'
import type { OpeningMessage, ShopService } from '@/domain/messages/staffChat'
import { organizationOf } from '../account/organizations'
import { SHOP_SERVICE_ID, write } from './chats'

export const messages: Routes = {
  'GET customer/message/unReadCount': () => ({ count: 2, imCount: 1 }),

  'POST shop/list': ({ user }): ShopService => {
    const organization = organizationOf(user.id)
    return { customId: organization ? SHOP_SERVICE_ID : null, shopName: organization?.name }
  },
  'POST msg/send': ({ user, params }) => write({ personId: user.id, staffId: Number(params.sysUserId), isByStaff: false, card: params as OpeningMessage }),
}
