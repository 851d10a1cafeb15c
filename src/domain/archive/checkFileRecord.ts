import { dateHelper } from '@/utils/DateUtils'

export interface CheckFileItem {
  id?: number
  imageUrl?: string | null
  name?: string
  remark?: string
}

type AttachmentList = 'examinationList' | 'medicationList' | 'hospitalList' | 'visitList' | 'checkList' | 'prescriptionList'
type TextField = 'name' | 'orgName' | 'time' | 'startTime' | 'endTime' | 'createTime' | 'uploadTime' | 'reminderDate' | 'remark' | 'medicineName' | 'hospital' | 'hospitalExplain'

/** A record of the medical archive. Which fields it has depends on its kind. */
export interface CheckFileRecord extends Partial<Record<TextField, string | null> & Record<AttachmentList, CheckFileItem[] | null>> {
  id?: number
  /** 6 examination, 7 medication, 9 hospital stay, 14 doctor visit, 15 medical check, 16 prescription. */
  dataType?: number
  /** Who uploaded it. */
  upType?: number
  /** 0 when a check found nothing abnormal. */
  guidanceAbnormal?: number | string | null
}

const GREY = 'container-txt-7c-30'

const BLANK_LINES = {
  titleDesc: '',
  titleColor: 'container-txt-bold',
  showUploadTime: false,
  uplodTimeDesc: '',
  timeDesc: '',
  orginDesc: '',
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

const isEmpty = (value: unknown) => (value ?? '') === ''
const line = (label: string, value?: string | null) => `${label}：${value ?? ''}`
const dateLine = (label: string, time?: string | null) => line(label, time?.replace('00:00:00', ''))
const dayOrNone = (time?: string | null) => time?.slice(0, 10) || '无'
const uploadLine = (record: CheckFileRecord) => line('上传时间', record.createTime || '无')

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
  if (isEmpty(code))
    return {}
  return Number(code) === 0 ? { targetValue: '否' } : { targetValue: '是', targetValueColor: 'container-txt-f66-30-bold' }
}

const KINDS: Record<number, { attachments: AttachmentList, lines: (record: CheckFileRecord) => Lines } | undefined> = {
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
    lines: record => ({
      titleDesc: dateLine('开方时间', record.time),
      titleColor: GREY,
      timeDesc: line('上传时间', record.createTime),
      orginDesc: line('开方机构', record.orgName),
    }),
  },
}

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
  const files = attachments.filter(item => item.imageUrl?.endsWith('.pdf'))
  const allImgs = attachments.filter(item => !files.includes(item))
  return { files, pdf: files.length ? files[0] : '' as const, allImgs, imgs: allImgs.slice(0, PREVIEW_PICTURES) }
}

/** The record with the texts and styles that its detail page shows. */
export function checkFileRecordView(record: CheckFileRecord) {
  const kind = KINDS[record.dataType ?? 0]
  return {
    ...record,
    ...BLANK_LINES,
    ...kind?.lines(record),
    reminderDateDesc: line('提醒时间', record.reminderDate || '未开启'),
    ...UPLOADER_BADGES[record.upType ?? 0] ?? DEVICE_BADGE,
    ...sortAttachments((kind && record[kind.attachments]) ?? []),
    isManage: false,
    isChecked: false,
  }
}

export type CheckFileRecordView = ReturnType<typeof checkFileRecordView>

/** A record in a push message has `uploadTime` in place of `createTime`, and may lack its dates. */
export function pushedRecordView(record: CheckFileRecord) {
  const dayOf = (time?: string | null) => dateHelper.getTimeForFomart(time || Date.now(), 'YYYY-MM-DD')
  const { guidanceAbnormal: code } = record
  return {
    ...checkFileRecordView({
      ...record,
      time: dayOf(record.time || record.uploadTime),
      createTime: dayOf(record.uploadTime),
      orgName: record.orgName ?? '',
      name: record.name ?? '',
    }),
    guidanceAbnormal: `指标异常: ${isEmpty(code) ? '' : Number(code) === 1 ? '是' : '否'}`,
    sectionName: '检查单',
  }
}
