import { ApiModel } from '@/api/model'
import { CODE_STATE } from '@/domain/membership/codes'

/** The code that a product page can offer to exchange: the user's first one of this kind, when it is still usable. Empty without one. */
export async function findUsableCode(codeType: number) {
  // The request client has told the user of a failure.
  const answer = await ApiModel.main.getMineRightsRecords({ codeType, pageNum: 1, pageSize: 5 }).catch(() => undefined)
  const first = answer?.data?.records?.[0]
  return first?.state === CODE_STATE.USABLE ? first.code : ''
}
