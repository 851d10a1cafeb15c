/*
 * Serves reports as PDFs and previews the same content as a web page. No PDF is stored: the name
 * in the address leads back to the report's title and lines, and pdfOf draws them at each request.
 * An address that leads to no report is answered with 404.
 */
import type { Person } from '../data/people'
import { Buffer } from 'node:buffer'
import { Hono } from 'hono'
import { html } from 'hono/html'
import { paperAt } from '../archive/papers'
import { bloodFatPaper } from '../assessments/bloodFat'
import { surveyPaperAt } from '../assessments/surveys'
import { people } from '../data/people'
import { reportsOf } from '../devices/meterReports'
import { pageHtml } from '../hosted/layout'
import { screeningFile } from '../screening/reportFile'
import { pdfOf } from './pdf'

type ReportKind = keyof typeof reportsOf

/**
 * reportAt takes this name apart again, so the two must change together.
 */
export const reportPath = (kind: ReportKind, person: Person, index: number) => `/mobile/reports/${kind}-${person.id}-${index}.pdf`

function reportAt(address: string) {
  // Not bound to the start, so it takes a bare path as well as a full address with its origin.
  const [, name = ''] = address.match(/\/mobile\/reports\/([\w-]+)\.pdf$/i) ?? []
  // 'glucose-3-1' gives the kind glucose, person 3 and the second report.
  const [, kind, personId, index] = name.match(/^(glucose|infrared)-(\d+)-(\d+)$/) ?? []
  // Names of another form belong to the screening or blood fat reports.
  if (!kind)
    return screeningFile(name) ?? bloodFatPaper(name)
  const person = people.find(({ id }) => id === Number(personId))
  // An index past the end gives undefined, and so a 404.
  return person && reportsOf[kind as ReportKind](person)[Number(index)]
}

/** The reports as PDFs, and the preview service, which shows the same as a web page. */
export const reportFiles = new Hono()
  .get('/mobile/reports/:file', (c) => {
    const report = reportAt(c.req.path)
    return report ? c.body(pdfOf(report), 200, { 'content-type': 'application/pdf' }) : c.body(null, 404)
  })
  .get('/mobile/surveyResults/:file', (c) => {
    const paper = surveyPaperAt(c.req.path)
    return paper ? c.body(pdfOf(paper), 200, { 'content-type': 'application/pdf' }) : c.body(null, 404)
  })
  .get('/onlinePreview', (c) => {
    const address = Buffer.from(c.req.query('url') ?? '', 'base64').toString()
    // Only the path is kept, so the redirect stays on this server whatever host the address names.
    const uploaded = address.match(/\/mobile\/uploaded\/\d+\.\w+$/)?.[0]
    if (uploaded)
      return c.redirect(uploaded)
    const report = reportAt(address) ?? paperAt(address) ?? surveyPaperAt(address)
    return report
      ? c.html(pageHtml({ title: report.title, body: report.lines.map(line => html`<p>${line}</p>`).join('') }))
      : c.html(pageHtml({ title: '无法预览', body: '<p>文件不存在或已失效，请返回后重试。</p>' }), 404)
  })
