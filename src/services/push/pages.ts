/*
 * Turns a tapped notification into the address of the page it should open. The message's type
 * picks a builder from a table, and the builder takes what it needs from the title, the body or
 * the raw fields. A result that is undefined or empty means that nothing opens. A builder may also
 * throw on a malformed record, which `handlePushEvent` catches.
 */
import type { PushMessage } from './message'
import { pushedRecordView } from '@/domain/archive/checkFileRecord'
import { buildUrl } from '@/utils/route'
import { storage } from '@/utils/storage'
import { parseNestedJson } from './message'

/** Gives nothing when the message lacks what its page needs. */
type PageOf = (message: PushMessage) => string | undefined

const dayReport: PageOf = () => buildUrl('/package-health-self/pages/report/day-new', { deviceType: '', userId: storage.get('user-id') ?? '' })

const systemMessage: PageOf = ({ title, body }) => buildUrl('/chat/pages/systemMsgDetail/systemMsgDetail', { bean: { notifyTitle: title, notifyContent: body } })

/**
 * An `orderNo` of '' is returned as it is, and the caller takes it for no address.
 */
const tongueOrder: PageOf = ({ raw }) => {
  const orderNo = parseNestedJson(raw.tongueOrder)?.orderNo
  return orderNo && buildUrl('/health/pages/tongueDetailInfo/tongueDetailInfo', { orderNo, active: 'inquiry' })
}

const cancerReport: PageOf = ({ raw }) => {
  const orderBean = parseNestedJson(raw.tumorOrder)
  return orderBean?.orderNo && buildUrl('/setting/pages/aiCancerReport/aiCancerReport', { orderBean, active: 'inquiry' })
}

/**
 * Without `raw.data` there is no page. Data that cannot be parsed still opens the page, with an
 * empty bean.
 */
function medicalRecord(dataType: number): PageOf {
  return ({ raw }) => {
    const record = parseNestedJson(raw.data)
    return raw.data && buildUrl('/setting/pages/recordsDetail/recordsDetail', { bean: record ? pushedRecordView(record) : {}, dataType })
  }
}

/**
 * The key is the message's type, not the record's: type 13 opens its record with `dataType` 15.
 */
const PAGE_OF_TYPE: Record<number, PageOf | undefined> = {
  1: dayReport,
  2: dayReport,
  3: tongueOrder,
  4: cancerReport,
  5: systemMessage,
  6: systemMessage,
  11: ({ raw: { id } }) => id && buildUrl('/package-health-self/pages/healthProgramDetail/healthProgramDetail', { id }),
  12: () => '/setting/pages/applyFamilyRecord/applyFamilyRecord',
  13: medicalRecord(15),
  14: medicalRecord(14),
  15: medicalRecord(15),
  18: ({ raw: { idCard } }) => idCard && buildUrl('/setting/pages/equityTopUp/equityTopUpPage', { idCard }),
  19: ({ raw: { answerId } }) => answerId && buildUrl('/program/pages/healthAssessment/healthAssessmentPage', { answerId, status: 1 }),
}

/** The address of the page that a tap on this message opens, if there is one. */
export function pageOfMessage(message: PushMessage) {
  return PAGE_OF_TYPE[message.type]?.(message)
}
