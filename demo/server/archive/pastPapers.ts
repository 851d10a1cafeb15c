/*
 * Makes up the past of the health archive for three people, from yearly examinations to single
 * meals. All times are counted back from the present, so the history never grows old. `record`
 * works out when a paper was uploaded, while `dated` writes the date of the paper itself. The
 * attachments are addresses of the sheets in `papers`, or of food pictures for the meals.
 */
import type { PaperFormat, PaperName } from './papers'
import type { CheckFileItem, CheckFileRecord } from '@/domain/archive/checkFileRecord'
import dayjs from 'dayjs'
import { ArchiveKind } from '@/domain/archive/kinds'
import { FATHER, MOTHER, UNCLE } from '../data/cast'
import { picture } from '../pictures/address'
import { paperPath, papers } from './papers'

/**
 * It carries no id yet: the archive numbers the record and its attachments when it takes them in.
 */
export interface NewArchiveRecord {
  userId: number
  dataType: ArchiveKind
  /**
   * Who or what uploaded it, in the codes that `UPLOADERS` lists.
   */
  upType: number
  /** In milliseconds. */
  createdAt: number
  /**
   * Which fields there are depends on `dataType`: a hospital stay has a start and an end, a check
   * a single time.
   */
  fields: CheckFileRecord
  attachments: CheckFileItem[]
}

const HOME_CLINIC = '文新街道社区卫生服务中心'
const HOSPITAL = '杭州市第一医院'
const CHECKUP_CENTRE = '杭州颐和健康管理中心'

/**
 * Fixed texts that go into the remark of a file; they are not measured, so they stay as they are
 * when a paper changes.
 */
const SIZES: Record<PaperFormat, string> = { png: '386.5KB', pdf: '1.2KB', docx: '1.1KB' }

/**
 * The title of the paper and the format make the file name, as in `血常规检验报告单.png`.
 */
const file = (name: PaperName, format: PaperFormat = 'png'): CheckFileItem => ({ imageUrl: paperPath(name, format), name: `${papers[name].title}.${format}`, remark: SIZES[format] })
/**
 * `file` can't be handed to `map` directly, since the index would then arrive as its format.
 */
const sheets = (...names: PaperName[]) => names.map(name => file(name))
const meal = (...icons: string[]): CheckFileItem[] => icons.map(icon => ({ imageUrl: picture('cover', icon), name: '', remark: '' }))

/**
 * A negative number lies ahead: -90 is the day 90 days from now, as reminders and the ends of
 * medication need it.
 */
const dayText = (daysAgo: number) => dayjs().subtract(daysAgo, 'day').format('YYYY-MM-DD')
const dated = (daysAgo: number) => `${dayText(daysAgo)} 00:00:00`

/** Uploaded in the evening, a few days after its own date. */
function record(userId: number, dataType: ArchiveKind, [daysAgo, upType, delay = 0]: [daysAgo: number, upType: number, delay?: number], fields: CheckFileRecord, attachments: CheckFileItem[]): NewArchiveRecord {
  // With 40 days and a delay of 2, the upload lies 38 days and 3 hours back. A delay longer than
  // the age counts as no days at all, so that no upload falls in the future.
  const createdAt = dayjs().subtract(Math.max(0, daysAgo - delay), 'day').subtract(3, 'hour').startOf('minute').valueOf()
  return { userId, dataType, upType, createdAt, fields, attachments }
}

/** What is looked at again and again: its name, whether something was found, and its sheet. */
const CHECKS: [name: string, orgName: string, guidanceAbnormal: 0 | 1 | null, sheet: PaperName][] = [
  ['血脂四项', HOME_CLINIC, 1, 'blood-lipids'],
  ['心电图', HOME_CLINIC, 0, 'ecg'],
  ['肾功能和尿酸', HOSPITAL, 1, 'kidney-function'],
  ['糖化血红蛋白', HOME_CLINIC, 0, 'glucose'],
  ['颈动脉超声', HOSPITAL, 1, 'carotid'],
  ['尿常规', HOME_CLINIC, null, 'urine'],
  ['胸部CT', HOSPITAL, 1, 'chest-ct'],
  ['腹部超声', HOSPITAL, 0, 'abdomen'],
]

/** The user, his butler, a device, an administrator, the family, a task of the butler's, a watch. */
const UPLOADERS = [1, 2, 3, 4, 5, 8, 6]

function checksOf(userId: number) {
  // One check every eleven days, from 3 days ago back to 267.
  return Array.from({ length: 25 }, (_, turn) => {
    // The list starts again after eight checks, so the same check comes back every 88 days, as a
    // series to compare.
    const [name, orgName, guidanceAbnormal, sheet] = CHECKS[turn % CHECKS.length]
    const daysAgo = 3 + turn * 11
    // Checks, uploaders and delays go round in cycles of 8, 7 and 3, so a check meets another
    // uploader each time: the blood lipids come from 1 at turn 0 and from 2 at turn 8. The delay
    // is at most 2 days and the age at least 3, so each upload stays behind its own date. Only the
    // newest check has a reminder, and a result of 0 or null leaves the remark empty.
    return record(userId, ArchiveKind.Check, [daysAgo, UPLOADERS[turn % UPLOADERS.length], turn % 3], {
      name,
      orgName,
      guidanceAbnormal,
      time: dated(daysAgo),
      reminderDate: turn === 0 ? dayText(-90) : '',
      remark: guidanceAbnormal ? '医生建议三个月后复查' : '',
    }, sheets(sheet))
  })
}

const MEALS: [hour: number, mealType: number, text: string, icons: string[]][] = [
  [7, 1, '小米粥一碗，水煮蛋一个，凉拌黄瓜', ['bowl-with-spoon', 'egg']],
  [12, 2, '杂粮饭，清蒸鲈鱼，蒜蓉西兰花', ['fish', 'broccoli', 'cooked-rice']],
  [18, 3, '香菇菜心，番茄炒蛋，馒头半个', ['mushroom', 'tomato']],
  [15, 5, '苹果一个', ['red-apple']],
]

function dietOf(userId: number, count: number) {
  return Array.from({ length: count }, (_, turn) => {
    // One meal a day, not a full day's meals: breakfast yesterday, lunch the day before, and so on
    // round the list.
    const [hour, mealType, mealExplain, icons] = MEALS[turn % MEALS.length]
    // The hour and minute are set on the day itself, so a meal keeps its time whenever this runs.
    const time = dayjs().subtract(1 + turn, 'day').hour(hour).minute(30).second(0)
    // This goes around `record`, because the upload follows the meal by 40 minutes: breakfast at
    // 7:30 is uploaded at 8:10. Every fifth meal has 5 as its uploader.
    return { userId, dataType: ArchiveKind.Diet, upType: turn % 5 === 4 ? 5 : 1, createdAt: time.add(40, 'minute').valueOf(), fields: { mealType, mealExplain, time: time.format('YYYY-MM-DD HH:mm:ss') }, attachments: meal(...icons) }
  })
}

/**
 * Ten sheets, which the long hospital stay goes through five times to reach its 50 pages.
 */
const A_STACK: PaperName[] = ['discharge', 'blood-count', 'blood-lipids', 'kidney-function', 'glucose', 'urine', 'ecg', 'chest-ct', 'abdomen', 'carotid']

export function pastArchive(): NewArchiveRecord[] {
  const { Examination, Medication, HospitalStay, Visit, Prescription } = ArchiveKind
  const remarkOf = (remark: string) => ({ remark })
  // The archive gives out ids by position, to records and attachments alike, so one put in the
  // middle shifts the ids of all that follow. The order does not go by date.
  return [
    record(FATHER, Examination, [40, 1, 2], { name: '年度体检', orgName: CHECKUP_CENTRE, time: dated(40), reminderDate: dayText(-320), ...remarkOf('血脂和尿酸偏高，其他还好') }, [file('summary', 'pdf'), file('blood-lipids', 'pdf'), ...sheets('blood-count', 'blood-lipids', 'kidney-function', 'glucose', 'urine', 'abdomen', 'carotid')]),
    record(FATHER, Examination, [405, 2, 1], { name: '去年的社区体检', orgName: HOME_CLINIC, time: dated(405), reminderDate: '', ...remarkOf('') }, sheets('summary', 'blood-count')),
    record(FATHER, Medication, [60, 1], { medicineName: '苯磺酸氨氯地平片', startTime: dated(60), endTime: dated(-120), ...remarkOf('早饭后吃，每天一片') }, [file('medicine-box'), file('prescription', 'docx')]),
    record(FATHER, Medication, [30, 8], { medicineName: '阿托伐他汀钙片', startTime: dated(30), endTime: dated(-60), ...remarkOf('睡前吃') }, sheets('medicine-box')),
    record(FATHER, HospitalStay, [210, 5, 8], { hospitalExplain: '头晕，调整降压药', hospital: HOSPITAL, startTime: dated(210), endTime: dated(205), ...remarkOf('全套资料都在这里') }, Array.from({ length: 50 }, (_, page) => file(A_STACK[page % A_STACK.length]))),
    record(FATHER, HospitalStay, [700, 4, 690], { hospitalExplain: '白内障手术', hospital: HOSPITAL, startTime: dated(700), endTime: dated(699), ...remarkOf('') }, sheets('discharge')),
    record(FATHER, Visit, [18, 1], { name: '早上头晕', orgName: HOSPITAL, time: dated(18), reminderDate: dayText(-12), ...remarkOf('一周后复诊') }, sheets('visit', 'prescription')),
    record(FATHER, Visit, [95, 5, 1], { name: '配药', orgName: HOME_CLINIC, time: dated(95), reminderDate: '', ...remarkOf('') }, sheets('visit')),
    ...checksOf(FATHER),
    record(FATHER, Prescription, [18, 1], { orgName: HOSPITAL, time: dated(18), ...remarkOf('') }, sheets('prescription')),
    record(FATHER, Prescription, [95, 2, 1], { orgName: '', time: dated(95), ...remarkOf('') }, [file('prescription', 'pdf')]),
    ...dietOf(FATHER, 24),

    record(MOTHER, Examination, [33, 1], { name: '年度体检', orgName: CHECKUP_CENTRE, time: dated(33), reminderDate: '', ...remarkOf('骨密度偏低') }, sheets('summary', 'blood-count')),
    record(MOTHER, ArchiveKind.Check, [33, 5], { name: '血常规', orgName: HOME_CLINIC, guidanceAbnormal: 0, time: dated(33), reminderDate: '', ...remarkOf('') }, sheets('blood-count')),
    ...dietOf(MOTHER, 3),

    record(UNCLE, ArchiveKind.Visit, [7, 1], { name: '膝盖疼', orgName: HOME_CLINIC, time: dated(7), reminderDate: '', ...remarkOf('') }, sheets('visit')),
  ]
}
