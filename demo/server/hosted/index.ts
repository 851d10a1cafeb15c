/*
 * Maps the addresses of the hosted pages to their documents. Most routes compute a `Document` from
 * the path or query and pass it to `show`, which turns it into HTML or, when there is none, into
 * the 404 page. Expert posters are sent as SVG and the chat brings its own routes. The wildcard
 * route must stay last: handlers run in the order they are registered, and it would answer 404 for
 * computed pages under `/h5/`.
 */
import type { Context } from 'hono'
import type { Document } from './layout'
import { Hono } from 'hono'
import { experts } from '../articles/science/experts'
import { videoDoctorPage } from '../membership/codes/videoDoctor'
import { permissionList, privacyPolicy, signatureAgreement, userAgreement } from './agreements'
import { bluetoothTips } from './bluetoothTips'
import { bodyPartnerPage } from './bodyPartner'
import { chat } from './chat'
import { consultation } from './consultation'
import { expertPoster } from './expertPoster'
import { fileChooser } from './fileChooser'
import { authorisationPage, authorisedPage } from './glucoseVendor'
import { pageHtml } from './layout'
import { readablePages } from './readable'
import { registrationPage } from './registration'
import { reportSources } from './reportSources'
import { sharedReportPage } from './sharedReport'
import { testPages } from './tests'
import { bodyIndexPage, weightComparisonPage } from './weightPages'

/**
 * Keys are whole request paths without the query, as the wildcard route looks them up by
 * `c.req.path`. Several addresses may share a document. The readable pages get theirs from their
 * names, so `salt-week` becomes `/h5/salt-week.html`, the form that `hostedPage` builds.
 */
const staticPages: Record<string, Document> = {
  '/api/static/app/userAgreement.html': userAgreement,
  '/api/static/app/privacyMiniProgram.html': userAgreement,
  '/api/static/app/privacyNewMiniProgram.html': privacyPolicy,
  '/api/static/app/electronicProtocol.html': signatureAgreement,
  '/api/static/app/permission.html': permissionList,
  '/api/static/app/dataSource.html': reportSources,
  '/h5/consultation.html': consultation,
  '/h5/pages/bluetoothTips/index': bluetoothTips,
  '/h5/pages/mini/chooseSystemFile/index': fileChooser,
  '/set2/yhxy.html': userAgreement,
  '/set2/yszc.html': privacyPolicy,
  '/set2/dzxy.html': signatureAgreement,
  ...Object.fromEntries(Object.entries(readablePages).map(([name, page]) => [`/h5/${name}.html`, page])),
}

/**
 * The keys are numbers, so the route converts `type` first. A missing or unknown type finds
 * nothing and ends in the 404 page.
 */
const protocols = new Map([[77, privacyPolicy], [293, userAgreement], [294, signatureAgreement]])

/**
 * Page builders signal a bad code or an unknown user by returning undefined, so they need no error
 * handling of their own.
 */
function show(c: Context, page: Document | undefined) {
  return page ? c.html(pageHtml(page)) : c.html(pageHtml({ title: '页面不存在', body: '<p>链接可能已经失效，请返回后重试。</p>' }), 404)
}

/** The web pages that the app shows in its web views, or hands out as links. */
export const hosted = new Hono()
  .on('GET', ['/api/mobile/shareApi/protocol', '/app/shareApi/protocol'], c => show(c, protocols.get(Number(c.req.query('type')))))
  .get('/mobile/shareApi/register/:code', c => show(c, registrationPage(c.req.param('code'), c.req.query('inviteType'))))
  .get('/mobile/shareApi/:kind{report\\w+}/:person/:dates{.+}', (c) => {
    const { kind, person, dates } = c.req.param()
    return show(c, sharedReportPage(kind, person, dates))
  })
  .get('/appAuth/menuCallBack', c => show(c, bodyPartnerPage(c.req.query('third_uid'))))
  .get('/h5/authorization', c => show(c, authorisationPage(c.req.query('uniqueId'))))
  .get('/mobile/shareApi/authorizate/android', c => show(c, authorisedPage(c.req.query('uniqueId'))))
  .get('/h5/pages/compareWeight/index', c => show(c, weightComparisonPage(c.req.query())))
  .get('/h5/pages/weightReport/index', c => show(c, bodyIndexPage(c.req.query())))
  .route('/h5/pages/chat-im/TUIKit', chat)
  .get('/h5/videoDoctor', c => show(c, videoDoctorPage(c.req.query('token'))))
  .get(`/h5/pages/:test{${Object.keys(testPages).join('|')}}/index`, c => show(c, testPages[c.req.param('test')](c.req.query())))
  .get('/h5/experts/:file', (c) => {
    // The whole file name is compared, ending included: `3.svg` finds the expert with id 3, while
    // `3` or `3.png` gets the 404 page.
    const expert = experts.find(({ id }) => c.req.param('file') === `${id}.svg`)
    return expert ? c.body(expertPoster(expert), 200, { 'content-type': 'image/svg+xml; charset=utf-8' }) : show(c, undefined)
  })
  .on('GET', ['/api/static/*', '/set2/*', '/h5/*'], c => show(c, staticPages[c.req.path]))
