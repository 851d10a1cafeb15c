/*
 * Turns a record of the archive into the texts, style classes and file lists that its list row and
 * detail page show. `dataType` picks an entry of `KINDS`, which writes the lines of that kind and
 * names the field with its attachments; `BLANK_LINES` supplies the lines that the kind leaves out.
 * The badge follows from `upType`, and the attachments are parted into documents and pictures. A
 * pushed record first has its dates and blanks filled in and then takes the same path.
 */
import { dateHelper, formatDateTime } from '@/utils/DateUtils'
import { hasValue, orDashes } from '@/utils/numbers'
import { documentTypeOf } from './documentTypes'

export interface CheckFileItem {
  id?: number
  imageUrl?: string | null
  name?: string | null
  /** A file's size as text, or a remark. */
  remark?: string | null
  fileSize?: number | null
}

export type AttachmentList = 'examinationList' | 'medicationList' | 'hospitalList' | 'visitList' | 'checkList' | 'prescriptionList' | 'mealList'
type TextField = 'name' | 'orgName' | 'time' | 'startTime' | 'endTime' | 'createTime' | 'uploadTime' | 'reminderDate' | 'remark' | 'medicineName' | 'hospital' | 'hospitalExplain' | 'mealExplain'

/** A record of the archive. Which fields it has depends on its kind. */
export interface CheckFileRecord extends Partial<Record<TextField, string | null> & Record<AttachmentList, CheckFileItem[] | null>> {
  id?: number
  userId?: number
  /** An `ArchiveKind`. */
  dataType?: number
  /** Who uploaded it. */
  upType?: number
  /** 0 when a check found nothing abnormal. */
  guidanceAbnormal?: number | string | null
  /** Of a diet record. */
  mealType?: number
  /** In kg and percent, of body data. */
  weight?: number | string | null
  bf?: number | string | null
}

export type StoredRecord = CheckFileRecord & { id: number }

const GREY = 'container-txt-7c-30'

/**
 * The value of each line that a kind doesn't write. A new line must be added here first, since
 * `Lines` takes its keys from this object.
 */
const BLANK_LINES = {
  titleDesc: '',
  titleColor: 'container-txt-bold',
  showUploadTime: false,
  uplodTimeDesc: '',
  timeDesc: '',
  /** The meal of a diet record. */
  timeDescother: '',
  orginDesc: '',
  /** The fat of body data. */
  whfStr: '',
  useStartTime: '',
  useEndTime: '',
  showRemark: false,
  remarkDesc: '',
  showReminderDate: false,
  showTarget: false,
  targetValue: '',
  targetValueColor: GREY,
}

type Lines = Partial<typeof BLANK_LINES>

const line = (label: string, value?: string | null) => `${label}：${orDashes(value)}`
/**
 * Tests for a value rather than for truth, so that a weight of 0 reads "0Kg" and only a missing
 * one becomes dashes.
 */
const measured = (label: string, value: number | string | null | undefined, unit: string) => line(label, hasValue(value) ? `${value}${unit}` : '')
/**
 * A time of midnight stands for a bare date and is cut off; any other time stays in full.
 */
const dateLine = (label: string, time?: string | null) => line(label, time?.replace('00:00:00', ''))
/**
 * Also pads the date: "2026-1-5" becomes "2026-01-05".
 */
const dayOrNone = (time?: string | null) => formatDateTime(time, 'YYYY-MM-DD') || '无'
const uploadLine = (record: CheckFileRecord) => line('上传时间', record.createTime || '无')

/**
 * Shared by kinds 14 and 15. `kind` begins the labels of time and place, so "就诊" gives "就诊时间" and
 * "就诊机构"; `subject` is the whole label of the name.
 */
function appointmentLines(record: CheckFileRecord, kind: string, subject: string): Lines {
  return {
    titleDesc: dateLine(`${kind}时间`, record.time),
    titleColor: GREY,
    showUploadTime: true,
    uplodTimeDesc: uploadLine(record),
    timeDesc: line(`${kind}机构`, record.orgName),
    orginDesc: line(subject, record.name),
    showRemark: true,
    remarkDesc: line('备注', record.remark),
    showReminderDate: true,
  }
}

function findingLines({ guidanceAbnormal: code }: CheckFileRecord): Lines {
  // Has to come before the conversion: Number(null) is 0, so a check without a code would read
  // "否".
  if (!hasValue(code))
    return { targetValue: '--' }
  // "0" and 0 count alike. The answer "否" sets no colour and so keeps the grey of `BLANK_LINES`.
  return Number(code) === 0 ? { targetValue: '否' } : { targetValue: '是', targetValueColor: 'container-txt-f66-30-bold' }
}

/** By `mealType`, which counts from 1. */
export const MEAL_NAMES = ['早餐', '午餐', '晚餐', '早餐加餐', '午餐加餐', '晚餐加餐']

/**
 * Keyed by `dataType`. A number without an entry leads to blank lines and empty file lists, not to
 * an error.
 */
const KINDS: Record<number, { attachments?: AttachmentList, lines: (record: CheckFileRecord) => Lines } | undefined> = {
  6: {
    attachments: 'examinationList',
    lines: record => ({
      titleDesc: record.name || '无',
      showUploadTime: true,
      uplodTimeDesc: uploadLine(record),
      timeDesc: dateLine('体检时间', record.time),
      orginDesc: line('体检机构', record.orgName),
      showReminderDate: true,
    }),
  },
  7: {
    attachments: 'medicationList',
    // Here the title holds the upload time, and the line otherwise used for that time holds the
    // medicine's name.
    lines: record => ({
      titleDesc: line('上传时间', record.createTime),
      titleColor: 'container-txt-31-30-500',
      showUploadTime: true,
      uplodTimeDesc: line('药品名称', record.medicineName),
      useStartTime: dateLine('开始时间', record.startTime),
      useEndTime: dateLine('结束时间', record.endTime),
      showRemark: true,
      remarkDesc: line('备注', record.remark),
    }),
  },
  9: {
    attachments: 'hospitalList',
    // Each end of the stay has its own fallback, so one without an end reads "2026-01-05至无".
    lines: record => ({
      titleDesc: record.hospitalExplain ?? '',
      uplodTimeDesc: uploadLine(record),
      timeDesc: line('住院时间', `${dayOrNone(record.startTime)}至${dayOrNone(record.endTime)}`),
      orginDesc: line('住院医院', record.hospital || '无'),
    }),
  },
  14: {
    attachments: 'visitList',
    lines: record => appointmentLines(record, '就诊', '就诊原因'),
  },
  15: {
    attachments: 'checkList',
    lines: record => ({ ...appointmentLines(record, '检查', '检查项目'), showTarget: true, ...findingLines(record) }),
  },
  16: {
    attachments: 'prescriptionList',
    // The upload time stands in `timeDesc`, so `showUploadTime` keeps its false.
    lines: record => ({
      titleDesc: dateLine('开方时间', record.time),
      titleColor: GREY,
      timeDesc: line('上传时间', record.createTime),
      orginDesc: line('开方机构', record.orgName),
    }),
  },
  8: {
    attachments: 'mealList',
    // Cutting at the colons and keeping two parts drops the seconds: "2026-06-16 12:30:00" becomes
    // "2026-06-16 12:30". A missing `mealType` looks up index -1 and, like one above 6, yields an
    // empty text.
    lines: record => ({
      titleDesc: dateLine('上传时间', record.createTime),
      titleColor: 'container-txt-31-30-500',
      timeDesc: line('用餐时间', record.time?.split(':').slice(0, 2).join(':')),
      timeDescother: MEAL_NAMES[(record.mealType ?? 0) - 1] ?? '',
      orginDesc: line('用餐说明', record.mealExplain),
    }),
  },
  17: {
    // Names no attachments, so the file lists of body data are empty.
    lines: record => ({
      titleDesc: dateLine('测量时间', record.time),
      titleColor: 'container-txt-7c-28',
      timeDesc: dateLine('上传时间', record.createTime),
      orginDesc: measured('体重', record.weight, 'Kg'),
      whfStr: measured('体脂肪', record.bf, '%'),
    }),
  },
}

/**
 * Also the badge for an `upType` that is missing or not listed below.
 */
const DEVICE_BADGE = { dateTypeStr: '物联网上传', dateTypeColor: 'btn-border-3ad' }
const UPLOADER_BADGES: Record<number, typeof DEVICE_BADGE | undefined> = {
  1: { dateTypeStr: '用户上传', dateTypeColor: 'btn-border-fcb' },
  2: { dateTypeStr: '管家上传', dateTypeColor: 'btn-border-3ad' },
  4: { dateTypeStr: '管理员上传', dateTypeColor: 'btn-border-fda' },
  5: { dateTypeStr: '家人上传', dateTypeColor: 'btn-border-3ad' },
  8: { dateTypeStr: '管家分配', dateTypeColor: 'btn-border-3fc' },
}

const PREVIEW_PICTURES = 4

function sortAttachments(attachments: CheckFileItem[]) {
  const stored = attachments.filter(({ imageUrl }) => imageUrl)
  const files = stored.filter(({ imageUrl }) => documentTypeOf(imageUrl))
  // Whatever is not a known document counts as a picture. `includes` compares by identity, which
  // works because both lists hold the same objects.
  const allImgs = stored.filter(item => !files.includes(item))
  // `pdf` is the first document of whatever type, or an empty text when there is none.
  return { files, pdf: files.length ? files[0] : '' as const, allImgs, imgs: allImgs.slice(0, PREVIEW_PICTURES) }
}

/** The record with the texts and styles that the lists and its detail page show. */
export function toRecordView(record: CheckFileRecord) {
  const kind = KINDS[record.dataType ?? 0]
  // The order of the spreads matters: the blanks come before the kind's own lines, which would
  // otherwise be wiped out.
  return {
    ...record,
    ...BLANK_LINES,
    ...kind?.lines(record),
    reminderDateDesc: line('提醒时间', record.reminderDate || '未开启'),
    ...UPLOADER_BADGES[record.upType ?? 0] ?? DEVICE_BADGE,
    ...sortAttachments((kind?.attachments && record[kind.attachments]) ?? []),
    isManage: false,
    isChecked: false,
  }
}

export type CheckFileRecordView = ReturnType<typeof toRecordView>

/** A record in a push message has `uploadTime` in place of `createTime`, and may lack its dates. */
export function pushedRecordView(record: CheckFileRecord) {
  // An empty text counts as missing too and gives today.
  const dayOf = (time?: string | null) => dateHelper.getTimeForFomart(time || Date.now(), 'YYYY-MM-DD')
  const { guidanceAbnormal: code } = record
  // `guidanceAbnormal` is replaced only after `toRecordView` has read the code. Given the finished
  // text, `findingLines` would get NaN from it and answer "是" even for 0.
  return {
    ...toRecordView({
      ...record,
      time: dayOf(record.time || record.uploadTime),
      createTime: dayOf(record.uploadTime),
      orgName: record.orgName ?? '',
      name: record.name ?? '',
    }),
    guidanceAbnormal: `指标异常: ${!hasValue(code) ? '--' : Number(code) === 1 ? '是' : '否'}`,
    sectionName: '检查单',
  }
}
