/*
 * Builds the title, path and picture for sharing a result, with a path that leads to the clock-in
 * page.
 */
import { isRecordKind, recordKinds } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { imgUrl } from '@/utils/envConfig'
import { getClockInSharePath } from '../clockIn/clockInLinks'

const CLOCK_INS: Partial<Record<number, string>> = { [RecordType.Diet]: '饮食', [RecordType.Sleep]: '睡眠', [RecordType.Water]: '饮水', [RecordType.Exercise]: '运动' }

/** It leads to a tab of the clock-in page. */
export function resultShareCard(type: number, tab = type) {
  // The name of a record kind comes first, then that of a clock-in, then '健康': for
  // `RecordType.Diet`, if it is no record kind, the title is '饮食打卡'.
  const name = isRecordKind(type) ? recordKinds[type].name : CLOCK_INS[type] ?? '健康'
  return { title: `${name}打卡`, path: getClockInSharePath(tab), imageUrl: `${imgUrl}/WeChat/newImage/bg_share_health_clockIn_new.png` }
}
