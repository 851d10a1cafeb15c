import type { HealthEquity } from '@/domain/membership/equity'
import type { PageQuery } from '@/utils/route'
import { readJsonQuery } from '@/utils/route'

/** Whose rights a page is about. All else in a query's record may be outdated or made up: the page loads it anew. */
export const holderIdCard = ({ idCard, data }: PageQuery) => idCard || readJsonQuery<HealthEquity>(data)?.idCard || ''
