import type { HealthEquity } from '@/domain/membership/equity'
import type { KinshipRecord } from '@/domain/membership/kin'
import { openPage } from '@/utils/route'

export const renewRights = (idCard: string | undefined) => openPage('/setting/pages/equityTopUp/equityTopUpPage', { idCard })

/** Without a person, the user is asked who the rights are for. */
export const buyRights = (person?: HealthEquity | Partial<KinshipRecord>) => openPage('/setting/pages/equityIntroduce/equityIntroduce', person && { data: person, isAffection: true })
