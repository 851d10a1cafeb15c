/*
 * Answers the two report lists, one of glucose and one of infrared, for the user or an accepted
 * family member. Both join a report's fields to a link to its PDF.
 */
import type { Routes } from '../endpoint'
import type { DynamicGlucoseReport, InfraredRecord } from '@/domain/devices/meterReports'
import { pageOf } from '../endpoint'
import { personShown } from '../family/family'
import { reportPath } from '../files/reportFiles'
import { reportsOf } from './meterReports'

export const meterReports: Routes = {
  'GET cmg/getReprt/:id': ({ user, params, origin }): DynamicGlucoseReport[] => {
    const person = personShown(user, params.id)
    // The index is the report's place in the list, and reportAt looks the PDF up by it.
    return reportsOf.glucose(person).map(({ fields }, index) => ({ ...fields, filePath: origin + reportPath('glucose', person, index) }))
  },

  'POST customer/infraredDeviceRecord/findUserInfraredDeviceRecordPage': ({ user, params, origin }) => {
    const person = personShown(user, params.userId)
    // Links are made before paging, so a row on page two keeps its place in the whole list.
    return pageOf<InfraredRecord>(reportsOf.infrared(person).map(({ fields }, index) => ({ ...fields, reportUrl: origin + reportPath('infrared', person, index) })), params)
  },
}
