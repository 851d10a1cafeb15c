/*
 * Serves two membership documents as PDFs, generated from the lines of text kept here.
 */
import { Hono } from 'hono'
import { pdfOf } from '~demo/server/files/pdf'

/**
 * The keys are the file names without their ending: help.pdf reads the entry help. A new paper
 * needs an entry here and its name in the route's pattern.
 */
const papers: Record<string, Parameters<typeof pdfOf>[0]> = {
  hygy: { title: '会员公约', lines: ['一、会员之间互相尊重，互相帮助。', '二、如实填写个人和健康信息。', '三、按时缴纳会费，遵守互助规则。', '四、不转借会员身份，不冒领权益。', '五、对他人的健康信息保密。'] },
  help: { title: '救助权益说明', lines: ['一、会员患重大疾病，可以申请救助。', '二、申请时请备好诊断证明和病历。', '三、材料齐全后，十个工作日内审核。', '四、审核结果会公示七天。', '五、有疑问请联系客服。'] },
}

/** The documents among the static pictures. */
export const membershipPapers = new Hono().get('/mobile/static/WeChat/images/:name{(?:hygy|help)\\.pdf}', c => c.body(pdfOf(papers[c.req.param('name').split('.')[0]]), 200, { 'content-type': 'application/pdf' }))
