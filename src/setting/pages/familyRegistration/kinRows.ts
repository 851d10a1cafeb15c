import type { UserProfile } from '@/domain/account/user'
import type { KinshipRecord } from '@/domain/membership/kin'
import { isMale } from '@/domain/account/user'
import { SELF } from '@/domain/membership/kin'
import { imgUrl } from '@/utils/envConfig'

/** Someone of the account, or an invitation to add a relative of this kind. */
export type KinRow = Pick<KinshipRecord, 'relation' | 'realName' | 'status' | 'hasEquity' | 'sex'> & Partial<KinshipRecord> & { headerUrl: string }

const TO_ADD = -1
export const isToAdd = ({ status }: KinRow) => status === TO_ADD
/** Whoever holds rights stays as he is. */
export const canBeChanged = (row: KinRow) => !isToAdd(row) && row.relation !== SELF && !row.hasEquity

const picture = (name: string) => `${imgUrl}/WeChat/images/${name}.png`
const PICTURE_NAMES: Record<string, string | undefined> = { 子女: 'icon_zinv', 父母: 'icon_fumu' }
const pictureOf = (relation: string, sex: number) => picture(`${PICTURE_NAMES[relation] ?? 'icon_peiou'}_${isMale(sex) ? 'nan' : 'nv'}`)

const toAdd = (relation: string, name: string): KinRow => ({ relation, realName: relation, status: TO_ADD, hasEquity: 0, sex: 0, headerUrl: picture(name) })

/** The user first when he has not registered himself, then everyone registered, and at the end whom he can add. */
export function kinRows(records: KinshipRecord[], user?: Pick<UserProfile, 'sex' | 'phone'>): KinRow[] {
  const rows: KinRow[] = records.map(record => ({ ...record, headerUrl: pictureOf(record.relation, record.sex) }))
  const sex = Number(user?.sex)
  if (!records.some(({ relation }) => relation === SELF))
    rows.unshift({ relation: SELF, realName: SELF, status: 0, hasEquity: 0, sex, phone: user?.phone, headerUrl: pictureOf(SELF, sex) })
  return [...rows, toAdd('子女', 'ic_zinv'), toAdd('配偶', 'icon_peiou_nan'), toAdd('父母', 'ic_fumu')]
}
