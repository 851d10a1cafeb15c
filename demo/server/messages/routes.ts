import type { Routes } from '../endpoint'

export const messages: Routes = {
  'GET customer/message/unReadCount': () => ({ count: 2, imCount: 1 }),
}
