import { createEndpoints } from '../endpoints'

const { get } = createEndpoints()

export const message = {
  getUnreadMessageCount: get('customer/message/unReadCount'),
}
