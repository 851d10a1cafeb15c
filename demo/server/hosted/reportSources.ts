/*
 * Builds the page of report references by turning each source group into a heading with one
 * bulleted line per work.
 */
import type { Document } from './layout'
import { sources } from '@/domain/reports/sources'
import { prose } from '../data/prose'

export const reportSources: Document = {
  title: '数据来源',
  body: sources.map(({ title, works }) => prose(`# ${title}\n${works.map(work => `+ 《${work.title}》‑${work.authors}，${work.publisher}‑ISBN ${work.isbn}`).join('\n')}`)).join(''),
}
