import { expect, it } from 'vitest'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { FATHER, personById } from '~demo/server/data/people'
import { codesOf, exchangeCode } from '~demo/server/membership/codes/codes'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { findUsableCode } from './usableCode'

it('offers the first code while it is usable, and none after a failure', async () => {
  signInAs(FATHER)
  const [{ code }] = codesOf(personById(FATHER), SERVICE_CODE.SCREENING)
  expect(await findUsableCode(SERVICE_CODE.SCREENING)).toBe(code)
  exchangeCode(personById(FATHER), code, SERVICE_CODE.SCREENING)
  expect(await findUsableCode(SERVICE_CODE.SCREENING)).toBe('')
  host.intercept = () => ({ errMsg: 'request:fail' })
  expect(await findUsableCode(SERVICE_CODE.TONGUE)).toBe('')
})
