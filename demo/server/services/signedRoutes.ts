import type { Routes } from '../endpoint'
import type { SignCategory, SignedService } from '@/domain/services/signedService'
import dayjs from 'dayjs'
import { FATHER, MOTHER } from '../data/people'
import { pageOf } from '../endpoint'
import { table } from '../state'
import { signServices } from './signServices'

const categories: SignCategory[] = [{ categoryId: 1, categoryName: '慢病管理' }, { categoryId: 2, categoryName: '饮食营养' }, { categoryId: 3, categoryName: '居家照护' }]

interface SignRecord extends SignedService {
  userId: number
  categoryId: number
}

function signed(userId: number, categoryId: number, packageId: number, status: number, endsIn: number, more: Partial<SignRecord> = {}): Omit<SignRecord, 'id'> {
  const { name, content, priceType, price, isDiscount } = signServices.find(({ id }) => id === packageId)!
  return { userId, categoryId, name, content, priceType, isDiscount, orderPrice: price, status, expirationTime: dayjs().add(endsIn, 'day').format('YYYY-MM-DD'), ...more }
}

/** The packages that people have signed up for. */
const records = table<SignRecord>(() => [
  signed(FATHER, 1, 1, 1, 64),
  signed(FATHER, 2, 2, 0, 28),
  signed(FATHER, 3, 3, 1, 200),
  signed(FATHER, 1, 4, 2, -40),
  signed(FATHER, 1, 1, 8, -120, { orderPrice: null }),
  signed(MOTHER, 2, 2, 1, 12),
].map((record, index) => ({ id: index + 1, ...record })))

export const signedServices: Routes = {
  'POST customer/sign/category/signList': ({ user }) => categories.filter(({ categoryId }) => records.some(record => record.userId === user.id && record.categoryId === categoryId)),
  'POST customer/sign/service/findUserSignRecordeList': ({ user, params }) =>
    pageOf(records.filter(record => record.userId === user.id && (!params.categoryId || record.categoryId === Number(params.categoryId))).map(({ userId, categoryId, ...record }): SignedService => record), params),
  'GET customer/sign/service/findUserSignRecordeCount': ({ user }) => records.filter(record => record.userId === user.id).length,
}
