/*
 * Takes volunteer applications from the request to the verdict. apply checks a request and appends
 * a pending row; review turns that row into an approved or failed one. Someone who failed may
 * apply again, which adds a row and leaves the old one, so apply, review and isApprovedVolunteer
 * all read through applicationsOf, which keeps the last row for each number. The texts of the
 * agreements are put together once, when the module loads.
 */
import type { VolunteerAgreement, VolunteerApplication, VolunteerRequest } from '@/domain/membership/volunteers'
import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { isMinor } from '@/domain/membership/idCard'
import { APPLY_TYPE, REVIEW_STATUS, VOLUNTEER_DOCUMENTS } from '@/domain/membership/volunteers'
import { FATHER } from '~demo/server/data/people'
import { prose } from '~demo/server/data/prose'
import { refuse } from '~demo/server/endpoint'
import { settings } from '~demo/server/settings'
import { nextId, table } from '~demo/server/state'
import { rightsUnder } from './equity'
import { factsIn, father } from './idCards'

type Application = VolunteerRequest & { id: number, accountId: number, applyType: number, reviewStatus: number, failReason: string | null, createTime: string }

const SIGNATURE = '/mobile/static/volunteer/signature.png'
const document = (name: string) => `/mobile/static/volunteer/${name}.png`

/** Everyone's, of both roads; the last one under a number is the one that counts. */
export const applications = table<Application>(() => [{
  id: 1,
  accountId: FATHER,
  applyType: APPLY_TYPE.NEW,
  realName: father.realName,
  idCard: father.idCard,
  relation: '本人',
  certNo: certificateNumber(1),
  idCardPortrait: document('card_face_side'),
  idCardNationalEmblem: document('card_emblem_side'),
  userPhoto: document('one_inch_photo'),
  serviceSignUrl: SIGNATURE,
  commitmentSignUrl: SIGNATURE,
  guardianSignUrl: '',
  reviewStatus: REVIEW_STATUS.APPROVED,
  failReason: null,
  createTime: dayjs().subtract(120, 'day').format('YYYY-MM-DD 10:26:00'),
}])

/**
 * The id is padded to six digits: 1 ends in 000001. As a function declaration it is hoisted, so
 * the table above can call it.
 */
function certificateNumber(id: number) {
  return `ZYZ${dayjs().year()}${String(id).padStart(6, '0')}`
}

/** The latest of each person for whom the account has applied, the newest first. */
export function applicationsOf(user: Person) {
  const own = applications.filter(({ accountId }) => accountId === user.id)
  // A row stays if no later one has its number. Rows for A, B, A leave B and the second A, and
  // reversed they read A, B.
  return own.filter(({ idCard }, index) => !own.slice(index + 1).some(later => later.idCard === idCard)).reverse()
}

/**
 * One approved person is enough, even if it is a relative for whom the account applied.
 */
export const isApprovedVolunteer = (user: Person) => applicationsOf(user).some(({ reviewStatus }) => reviewStatus === REVIEW_STATUS.APPROVED)

/**
 * Age and sex are read from the number at each call, so the age keeps up with the date.
 */
export function applicationShown({ id, accountId, ...application }: Application): VolunteerApplication {
  return { ...application, ...factsIn(application.idCard), hasEquity: rightsUnder(application.idCard) ? 1 : 0 }
}

const SIGNATURES = ['serviceSignUrl', 'commitmentSignUrl'] as const
const OWN_PICTURES = ['idCardPortrait', 'idCardNationalEmblem', 'userPhoto'] as const

/**
 * Returns the message for the first thing missing, or '' when the request is complete. The order
 * of the checks decides what the user is told first.
 */
function missingIn(request: VolunteerRequest, isNew: boolean) {
  if (!request.realName || !request.idCard)
    return '请填写姓名和身份证号'
  if (SIGNATURES.some(field => !request[field]))
    return '请先签署志愿者协议'
  if (isNew && OWN_PICTURES.some(field => !request[field]))
    return '请上传身份证和证件照'
  // A guardian's signature is asked for only on the road of new volunteers, and only for minors.
  if (isNew && isMinor(request.idCard) && !request.guardianSignUrl)
    return '未成年人需要监护人签字'
  // Those who already have a certificate must give its number, their photo and a picture in the
  // first certificate file. The optional chaining makes a missing or empty list count as no
  // picture.
  return isNew || (request.certNo && request.userPhoto && request.certFiles?.[0]?.imageUrl) ? '' : '请填写证书编号并上传证书照片'
}

const FIELDS = ['realName', 'idCard', 'relation', 'certNo', 'idCardPortrait', 'idCardNationalEmblem', 'userPhoto', 'serviceSignUrl', 'commitmentSignUrl', 'guardianSignUrl', 'certFiles', 'extraFiles'] as const

export function apply(user: Person, params: Record<string, any>) {
  // Only the listed fields are taken over, so a request can't bring its own id or review status.
  const request = Object.fromEntries(FIELDS.map(field => [field, params[field]])) as unknown as VolunteerRequest
  // Converted because it may arrive as text. A request without a type counts as new, and any type
  // other than NEW is checked as an existing certificate.
  const applyType = Number(params.applyType ?? APPLY_TYPE.NEW)
  const problem = missingIn(request, applyType === APPLY_TYPE.NEW)
  if (problem)
    refuse(problem)
  const former = applicationsOf(user).find(({ idCard }) => idCard === request.idCard)
  // A pending or approved application blocks another one for the same number; a failed one
  // doesn't.
  if (former && former.reviewStatus !== REVIEW_STATUS.FAILED)
    refuse(former.reviewStatus === REVIEW_STATUS.APPROVED ? '该用户已经是志愿者' : '申请正在审核中，请耐心等待')
  applications.push({ ...request, id: nextId(applications), accountId: user.id, applyType, reviewStatus: REVIEW_STATUS.PENDING, failReason: null, createTime: dayjs().format('YYYY-MM-DD HH:mm:ss') })
}

/** The reviewer looks at the account's newest application that waits for it. */
export function review(user: Person, failReason: string | null) {
  const application = applicationsOf(user).find(({ reviewStatus }) => reviewStatus === REVIEW_STATUS.PENDING) ?? refuse('没有等待审核的申请')
  // Changes the stored row, since applicationsOf filters the rows without copying them. Null and
  // '' both mean approval, because only a reason that isn't empty counts as failure.
  Object.assign(application, { failReason, reviewStatus: failReason ? REVIEW_STATUS.FAILED : REVIEW_STATUS.APPROVED })
  if (!failReason)
    application.certNo ||= certificateNumber(application.id)
}

/**
 * The texts are matched to VOLUNTEER_DOCUMENTS by position, so both must keep the same order.
 */
const CONTENTS = [prose(`
  甲方为本基金会，乙方为签署本协议的志愿者。双方自愿订立以下条款。
  # 一、服务内容
  - 探访独居老人，每次两人同行。
  - 在社区活动中引导、登记和陪伴。
  - 急救知识的宣传。不做诊断，不给用药建议。
  # 二、志愿者的权利
  + 服务前接受免费培训，领取志愿者证。
  + 服务期间由基金会投保人身意外险。
  + 随时可以退出，提前三天告知即可。
  # 三、志愿者的责任
  + 不收取服务对象的钱物，不推销任何商品。
  + 为服务对象的健康和家庭情况保密，退出后也一样。
  + 身体不适时不勉强上岗。
  # 四、期限
  本协议自签署之日起两年内有效。期满前没有提出异议的，自动延续一年。`), prose(`
  本人自愿在基金会的公益活动中兼职服务，并郑重承诺：
  + 所填写的信息和上传的证件真实有效。
  + 不以基金会的名义从事与公益无关的活动。
  + 不向服务对象收取任何费用，不接受馈赠。
  + 按约定的时间到岗，临时不能到岗的提前说明。
  + 爱护发放的物品，退出时交还志愿者证。
  # 关于报酬
  兼职服务不领取工资。交通和用餐按基金会的标准报销。
  # 违反承诺的后果
  基金会可以取消本人的志愿者资格；造成损失的，由本人承担相应责任。`)]

export const volunteerAgreements: VolunteerAgreement[] = VOLUNTEER_DOCUMENTS.map(({ title }, index) => ({ name: `${settings.VITE_FOUNDATION_NAME}${title}`, content: CONTENTS[index] }))
