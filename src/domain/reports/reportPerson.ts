import type { MedicalEventRow } from '@/domain/account/medicalHistory'
import type { Figure } from '@/domain/vitals/vitalSignBands'

/** Whom a report is about. */
export interface ReportPerson {
  name?: string | null
  avatarUrl?: string | null
  /** 2 is a woman. */
  sex?: Figure
  age?: Figure
  /** In cm. */
  height?: Figure
  /** In kg. */
  weight?: Figure
  /** The ids of his illnesses, and their names. */
  historyId?: string | null
  historyName?: string | null
  tumour?: string | null
  other?: string | null
  diseaseList?: MedicalEventRow[] | null
}

/** The reports name the parts of a medical history in different orders. */
export const joinHistory = (parts: (string | null | undefined)[]) => parts.filter(Boolean).join(',') || '无'
