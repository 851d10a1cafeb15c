import type { AttachmentList } from './checkFileRecord'

/** The `dataType` of the archive's records. */
export enum ArchiveKind { Examination = 6, Medication = 7, Diet = 8, HospitalStay = 9, Visit = 14, Check = 15, Prescription = 16, BodyData = 17 }

interface ArchiveList {
  /** Of the page that lists the records. */
  title: string
  /** Of the page that shows one of them. The trailing blanks belong to it. */
  detailTitle: string
  /** Stands over the attachments there. */
  attachmentsLabel: string
  editor: string
  addText: string
  /** Orders the records by their own date. Without it the list has no filters. */
  dateSortText?: string
  uploadSortText: string
  search?: {
    placeholder: string
    /** The field of the request that takes the text. */
    field: 'name' | 'medicineInfo' | 'hospitalExplain' | 'checkInfo'
    /** Also when it is empty. */
    isAlwaysSent?: true
  }
  hasFindingFilter?: true
  /** Belongs to a personal plan: its rows are ticked by their box alone, and its editor is told whose record it corrects. */
  isOfPlan?: true
}

const BY_UPLOAD = { uploadSortText: '上传时间' }

export const archiveLists: Record<ArchiveKind, ArchiveList> = {
  [ArchiveKind.Examination]: {
    title: '体检记录',
    detailTitle: '体检详情 ',
    attachmentsLabel: '体检单',
    editor: '/setting/pages/editExaminationRecord/editExaminationRecord',
    addText: '上传体检记录',
    dateSortText: '体检时间',
    ...BY_UPLOAD,
    search: { placeholder: '请输入体检说明', field: 'name', isAlwaysSent: true },
  },
  [ArchiveKind.Medication]: {
    title: '用药记录',
    detailTitle: '用药详情  ',
    attachmentsLabel: '用药上传',
    editor: '/setting/pages/editMedicateRecord/editMedicateRecord',
    addText: '上传用药记录',
    ...BY_UPLOAD,
    search: { placeholder: '请输入药品名称/备注', field: 'medicineInfo' },
  },
  [ArchiveKind.HospitalStay]: {
    title: '住院记录',
    detailTitle: '住院详情',
    attachmentsLabel: '上传报告',
    editor: '/setting/pages/editHospitalRecord/editHospitalRecord',
    addText: '上传住院记录',
    dateSortText: '住院时间',
    ...BY_UPLOAD,
    search: { placeholder: '请输入住院说明', field: 'hospitalExplain', isAlwaysSent: true },
  },
  [ArchiveKind.Visit]: {
    title: '就诊记录',
    detailTitle: '就诊详情',
    attachmentsLabel: '就诊单',
    editor: '/setting/pages/editSeeDoctor/editSeeDoctor',
    addText: '上传就诊记录',
    dateSortText: '就诊时间',
    ...BY_UPLOAD,
    search: { placeholder: '请输入就诊机构/就诊原因/备注', field: 'checkInfo' },
  },
  [ArchiveKind.Check]: {
    title: '检查记录',
    detailTitle: '检查详情',
    attachmentsLabel: '检查单',
    editor: '/setting/pages/editExamine/editExamine',
    addText: '上传检查记录',
    dateSortText: '检查时间',
    ...BY_UPLOAD,
    search: { placeholder: '请输入检查机构/检查项目/备注', field: 'checkInfo' },
    hasFindingFilter: true,
  },
  [ArchiveKind.Prescription]: {
    title: '处方记录',
    detailTitle: '处方详情',
    attachmentsLabel: '处方单',
    editor: '/setting/pages/editPrescription/editPrescription',
    addText: '上传处方记录',
    dateSortText: '开方时间',
    ...BY_UPLOAD,
  },
  [ArchiveKind.Diet]: {
    title: '饮食管理',
    detailTitle: '饮食详情',
    attachmentsLabel: '用餐图片',
    editor: '/setting/pages/editDiet/editDiet',
    addText: '上传饮食',
    dateSortText: '用餐时间',
    uploadSortText: '上传日期',
    isOfPlan: true,
  },
  [ArchiveKind.BodyData]: {
    title: '历史数据',
    detailTitle: '身体数据详情',
    attachmentsLabel: '',
    editor: '/setting/pages/editBodyData/editBodyData',
    addText: '添加数值',
    dateSortText: '测量日期',
    uploadSortText: '上传日期',
    isOfPlan: true,
  },
}

/** The six kinds of medical papers, which share one editor. */
export type PaperKind = Exclude<ArchiveKind, ArchiveKind.Diet | ArchiveKind.BodyData>

export type PaperField = 'name' | 'orgName' | 'time' | 'startTime' | 'endTime' | 'medicineName' | 'hospital' | 'hospitalExplain'

interface FieldRow {
  field: PaperField
  label: string
  placeholder: string
  /** What the user is told when it is missing; nothing when it may be. */
  missing?: string
}

/** Dates begin with 1971-01-30, or in a prescription with 1970-02-01. */
type PaperRow
  = | FieldRow & { control: 'text' }
    | FieldRow & { control: 'date', to: 'today' | 'inFiveYears' }
  /** Whether a check has found something abnormal. */
    | { control: 'finding', label: string, missing: string }

interface PaperEditor {
  rows: PaperRow[]
  /** Offers a reminder for the next time. */
  hasReminder?: true
  attachments: { field: AttachmentList, label: string, labelNote?: string, missing: string, takesOffice?: true }
  /** What the user is told after a failed save, on top of the back end's own words. */
  failure?: { add: string, edit: string }
  /** The first day that the date rows offer. */
  firstDay: string
  /** Each date row opens on its own day. Elsewhere they open on the day that was picked last. */
  datesOpenOnTheirOwn?: true
}

const FIRST_DAY = '1971-01-30'
const SAVE_FAILURE = { add: '提交失败', edit: '修改失败' }

export const paperEditors: Record<PaperKind, PaperEditor> = {
  [ArchiveKind.Examination]: {
    rows: [
      { control: 'text', field: 'name', label: '体检说明', placeholder: '如:2023年第一次体检', missing: '请输入体检说明' },
      { control: 'date', field: 'time', label: '体检时间', placeholder: '请选择体检时间', missing: '请选择体检时间', to: 'today' },
      { control: 'text', field: 'orgName', label: '体检机构', placeholder: '请输入体检机构' },
    ],
    hasReminder: true,
    attachments: { field: 'examinationList', label: '上传体检单', missing: '请上传体检单' },
    firstDay: FIRST_DAY,
  },
  [ArchiveKind.Medication]: {
    rows: [
      { control: 'text', field: 'medicineName', label: '药品名称', placeholder: '请输入药品名称', missing: '请输入药品名称' },
      { control: 'date', field: 'startTime', label: '开始时间', placeholder: '请选择开始时间', missing: '请选择开始时间', to: 'inFiveYears' },
      { control: 'date', field: 'endTime', label: '结束时间', placeholder: '请选择结束时间', missing: '请选择结束时间', to: 'inFiveYears' },
    ],
    attachments: { field: 'medicationList', label: '用药上传', labelNote: '（请拍摄药盒正面）', missing: '请上传图片', takesOffice: true },
    failure: SAVE_FAILURE,
    firstDay: FIRST_DAY,
    datesOpenOnTheirOwn: true,
  },
  [ArchiveKind.HospitalStay]: {
    rows: [
      { control: 'text', field: 'hospitalExplain', label: '住院说明', placeholder: '如:过敏住院', missing: '请输入住院说明' },
      { control: 'date', field: 'startTime', label: '开始时间', placeholder: '请选择开始时间', missing: '请选择开始时间', to: 'today' },
      { control: 'date', field: 'endTime', label: '结束时间', placeholder: '请选择结束时间', missing: '请选择结束时间', to: 'inFiveYears' },
      { control: 'text', field: 'hospital', label: '住院医院', placeholder: '请输入住院医院', missing: '请输入住院医院' },
    ],
    attachments: { field: 'hospitalList', label: '上传报告', missing: '请上传报告' },
    firstDay: FIRST_DAY,
  },
  [ArchiveKind.Visit]: {
    rows: [
      { control: 'date', field: 'time', label: '就诊时间', placeholder: '请选择就诊时间', missing: '请选择就诊时间', to: 'today' },
      { control: 'text', field: 'orgName', label: '就诊机构', placeholder: '请输入就诊机构', missing: '请输入机构名称' },
      { control: 'text', field: 'name', label: '就诊原因', placeholder: '请输入就诊原因', missing: '请输入就诊原因' },
    ],
    hasReminder: true,
    attachments: { field: 'visitList', label: '上传就诊单', missing: '请上传就诊单' },
    failure: SAVE_FAILURE,
    firstDay: FIRST_DAY,
  },
  [ArchiveKind.Check]: {
    rows: [
      { control: 'date', field: 'time', label: '检查时间', placeholder: '请选择检查时间', missing: '请选择检查时间', to: 'today' },
      { control: 'text', field: 'orgName', label: '检查机构', placeholder: '请输入机构名称', missing: '请输入机构名称' },
      { control: 'text', field: 'name', label: '检查项目', placeholder: '请输入项目名称', missing: '请输入项目名称' },
      { control: 'finding', label: '指标异常', missing: '请选择异常指标！' },
    ],
    hasReminder: true,
    attachments: { field: 'checkList', label: '上传检查单', missing: '请上传检查单' },
    firstDay: FIRST_DAY,
  },
  [ArchiveKind.Prescription]: {
    rows: [
      { control: 'date', field: 'time', label: '开方时间', placeholder: '请选择开方时间', missing: '请选择开方时间', to: 'today' },
      { control: 'text', field: 'orgName', label: '开方机构', placeholder: '请输入开方机构' },
    ],
    attachments: { field: 'prescriptionList', label: '上传处方单', missing: '请上传处方单' },
    firstDay: '1970-02-01',
  },
}

/** A paper while it is edited. Its dates are days such as "2026-06-17", and empty until one was chosen. */
export interface PaperForm extends Record<PaperField, string> {
  guidanceAbnormal?: 0 | 1
  hasReminder: boolean
  reminderDate: string
  remark: string
}

/** Why it can't be saved yet: the first thing that is missing or wrong. */
export function paperProblem(kind: PaperKind, form: PaperForm, attachments: readonly unknown[]) {
  const { rows, hasReminder, attachments: { missing } } = paperEditors[kind]
  const isMissing = (row: PaperRow) => row.control === 'finding' ? form.guidanceAbnormal === undefined : !form[row.field]
  // A check's item is asked for before its institution, which stands above it.
  const asked = kind === ArchiveKind.Check ? [rows[0], rows[2], rows[1], rows[3]] : rows
  for (const row of asked) {
    if (row.missing && isMissing(row))
      return row.missing
    // Days in this form sort as texts do. A stay may last a single day.
    if (kind === ArchiveKind.HospitalStay && row.control === 'date' && row.field === 'endTime' && form.endTime < form.startTime)
      return '结束时间不能早于开始时间'
  }
  if (hasReminder && form.hasReminder && !form.reminderDate)
    return '请选择提醒时间'
  return attachments.length ? undefined : missing
}
