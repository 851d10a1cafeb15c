/*
 * Serves the stored assessment reports by page, opens one in detail, changes its status and
 * returns the disease warning. Each handler settles through personShown whose data is meant before
 * it reads or changes anything.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { timeText } from '../records/recordAnswer'
import { diseaseWarningOf } from './diseaseWarning'
import { assessmentAnswerOf, assessmentReports } from './reports'

/**
 * Takes the owner from the stored report, not from the request, so a caller cannot name another
 * person to reach it.
 */
function reportShown(user: Person, id: unknown) {
  const report = assessmentReports.find(report => report.id === Number(id)) ?? refuse('该报告不存在')
  personShown(user, report.userId)
  return report
}

export const assessments: Routes = {
  'POST customer/assessment/answerList': ({ user, params }) => {
    const { id } = personShown(user, params.userId)
    return pageOf(assessmentReports.filter(({ userId }) => userId === id), params)
  },

  'GET customer/assessment/answerDetail': ({ user, params }) => assessmentAnswerOf(reportShown(user, params.answerId)),

  'POST customer/assessment/updateStatus': ({ user, params }) => {
    const report = reportShown(user, params.id)
    // Sending the same status again leaves updateTime alone.
    if (report.status !== params.status)
      Object.assign(report, { status: params.status, updateTime: timeText(Date.now()) })
  },

  'POST customer/question/diseaseTwo': ({ user, params }) => diseaseWarningOf(personShown(user, params.id)),
}
