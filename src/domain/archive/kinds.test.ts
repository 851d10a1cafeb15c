/*
 * Checks which message `paperProblem` gives first for a half-filled paper, and that it gives none
 * once the paper can be saved.
 */
import type { PaperForm } from './kinds'
import { expect, it } from 'vitest'
import { ArchiveKind, paperProblem } from './kinds'

/**
 * The cases lay their own fields over this empty form, so whatever a case doesn't name counts as
 * not filled in.
 */
const blank: PaperForm = { name: '', orgName: '', time: '', startTime: '', endTime: '', medicineName: '', hospital: '', hospitalExplain: '', hasReminder: false, reminderDate: '', remark: '' }
const check = { time: '2026-06-01', name: '心电图', orgName: '社区医院', guidanceAbnormal: 0 as const }
const stay = { hospitalExplain: '过敏住院', startTime: '2026-06-02', endTime: '2026-06-02', hospital: '市一医院' }

it.each<[string | undefined, Parameters<typeof paperProblem>[0], Partial<PaperForm>]>([
  ['请选择检查时间', ArchiveKind.Check, {}],
  ['请输入项目名称', ArchiveKind.Check, { ...check, name: '', orgName: '' }],
  ['请选择异常指标！', ArchiveKind.Check, { ...check, guidanceAbnormal: undefined }],
  ['请选择提醒时间', ArchiveKind.Check, { ...check, hasReminder: true }],
  [undefined, ArchiveKind.Check, check],
  ['结束时间不能早于开始时间', ArchiveKind.HospitalStay, { ...stay, endTime: '2026-06-01', hospital: '' }],
  [undefined, ArchiveKind.HospitalStay, stay],
  [undefined, ArchiveKind.Medication, { medicineName: '氨氯地平', startTime: '2026-06-02', endTime: '2026-06-01' }],
  [undefined, ArchiveKind.Prescription, { time: '2026-06-02' }],
])('says %s of a paper of kind %s with %j', (problem, kind, filled) => {
  // One attachment is always passed, so that its message can't stand in for a missing field. The
  // reversed stay also lacks its hospital, which shows that the dates are compared before that row
  // is reached.
  expect(paperProblem(kind, { ...blank, ...filled }, [{}])).toBe(problem)
})

it('asks for the attachments last', () => {
  expect(paperProblem(ArchiveKind.Check, { ...blank, ...check }, [])).toBe('请上传检查单')
})
