import type { Routes } from '../endpoint'
import { SERVICE_TYPE } from '@/domain/services/signService'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { isWeightProgramme, packageOf, signedBy, signedDetail, signedRecord, signedRow } from './signedServices'
import { categories } from './signServices'

export const signedServices: Routes = {
  'POST customer/sign/category/signList': ({ user }) => {
    const signed = signedBy(user).map(({ packageId }) => packageOf(packageId)!.categoryId)
    return categories.filter(({ categoryId }) => signed.includes(Number(categoryId)))
  },

  // The user's orders hold the weight programmes as well; his signed services don't.
  'POST customer/sign/service/findUserSignRecordeList': ({ user, params }) => pageOf(signedBy(user)
    .filter(record => !params.categoryId || packageOf(record.packageId)!.categoryId === Number(params.categoryId))
    .filter(record => Number(params.serviceType) !== SERVICE_TYPE.PACKAGE || !isWeightProgramme(record))
    .reverse()
    .map(signedRow), params),

  'GET customer/sign/service/findUserSignRecordeCount': ({ user }) => signedBy(user).length,

  'GET customer/sign/service/signRecodeDetail': ({ user, params }) => {
    const record = signedRecord(params.id) ?? refuse('该签约记录不存在')
    personShown(user, record.userId)
    return signedDetail(record)
  },
}
