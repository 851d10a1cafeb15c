/*
 * Builds the addresses of hosted test pages, each from a page name and the fields that page takes.
 * An entry of `hostedTests` picks its fields and hands them to `hosted`, which fills the gaps
 * through `query` and leaves the joining to `buildUrl`.
 */
import { envConfig } from '@/utils/envConfig'
import { buildUrl } from '@/utils/route'

type Id = number | string | undefined

/** Without an id, as for a guest, the hosted pages expect the field all the same. */
const query = (fields: Record<string, Id>) => Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, value ?? '']))
/**
 * No slash is added after the web host, so it must end in one. For "answerTest" the path is
 * "pages/answerTest/index"; an undefined `userId` becomes an empty text, while a 0 stays 0.
 */
const hosted = (page: string, fields: Record<string, Id>) => buildUrl(`${envConfig.getWebHost()}pages/${page}/index`, query(fields))

/** The addresses of the questionnaires and results that our web host shows. */
export const hostedTests = {
  // Fields are named one by one, so extra ones on the caller's object don't get into the address.
  selfCheck: ({ sex, userId, sharePhone }: Record<'sex' | 'userId' | 'sharePhone', Id>) => hosted('answerTest', { sex, userId, sharePhone }),
  survey: ({ surveyId, userId, invitePhone }: Record<'surveyId' | 'userId' | 'invitePhone', Id>) => hosted('selfTest', { surveyId, userId, invitePhone }),
  surveyResult: ({ testPaper, surveyId, surveyType, userId }: Record<'testPaper' | 'surveyId' | 'surveyType' | 'userId', Id>) => hosted('selfTestResult', { testPaper, surveyId, surveyType, userId }),
  psychTest: ({ type, sex, userId }: Record<'type' | 'sex' | 'userId', Id>) => hosted('opausalMain', { type, sex, userId, identification: 'weixin' }),
  psychResult: ({ type, sex, userId, randomId }: Record<'type' | 'sex' | 'userId' | 'randomId', Id>) => hosted('opausalSelfResult', { type, sex, userId, active: 1, randomId }),
  constitutionResult: ({ userId, testPaper }: Record<'userId' | 'testPaper', Id>) => hosted('physicalfitnessResult', { userId, testPaper }),
}
