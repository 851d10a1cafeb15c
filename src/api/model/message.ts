import { createEndpoints } from '../endpoints'

const { get } = createEndpoints()

export const message = {
  getUnreadMessageCount: get<{ count?: number | string, imCount?: number | string } | null, void>('customer/message/unReadCount'),
}
