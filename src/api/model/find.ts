/*
 * Offers one untyped POST, which sends `{}` when called without parameters.
 */
import { createEndpoints } from '../endpoints'

const { post } = createEndpoints({ missingParams: {} })

export const find = {
  GetChiefExpertList: post('/customer/expert/expertInfoList'),
}
