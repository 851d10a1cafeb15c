import type { PageLines } from '~tests/pages'
import { FATHER } from '~demo/server/data/cast'
import { child, father, mother } from '~demo/server/membership/rights/idCards'
import { volunteerAgreements } from '~demo/server/membership/rights/volunteers'
import { orders } from '~demo/server/pay/orders'

const { realName, phone, idCard } = mother
const wife = { id: 2, realName, phone, idCard, relation: '配偶', province: '浙江省', city: '杭州市', district: '西湖区', area: '文三路128号3幢201室' }

export default {
  'info/pages/myBussinessCard/index': { query: { bizId: 502, inviteUserId: 1001, inviteType: 1 } },
  'package-health-self/pages/healthEquityNotData/healthEquityNotDataPage': { query: { title: '救助公示' } },
  'package-health-self/pages/healthyRightsAndInterestsList/healthyRightsAndInterestsList': { query: { type: 1, userInfo: { status: 3 } }, moreQueries: [{ type: 2 }, { type: 3 }] },
  'setting/pages/affectionRedact/affectionRedactPage': { query: { title: '新增亲情注册', isUpdate: false, relation: '子女' }, moreQueries: [{ title: '编辑信息', isUpdate: true, data: wife }] },
  'program/pages/volunteerRegistrationDetails/volunteerRegistrationDetailsPage': { query: { idCard: father.idCard } },
  'setting/pages/buyOnlineConsultationSuccess/buyOnlineConsultationSuccess': { query: { orderNo: orders.find(({ userId }) => userId === FATHER)?.orderNo } },
  'setting/pages/certificateParticulars/certificateParticularsPage': { query: { data: { idCard: father.idCard } } },
  'setting/pages/chiefExperfDetail/chiefExperfDetail': { query: { bean: '/h5/experts/1.svg', title: '专家介绍' }, empty: true },
  'setting/pages/equityAgreement/equityAgreementPage': { query: { title: '服务协议', type: 19 } },
  'setting/pages/equityIntroduce/equityIntroduce': { query: { data: wife, isAffection: true } },
  'setting/pages/equityMessageConfirm/equityMessageConfirmPage': { query: {}, moreQueries: [{ messaegData: wife }] },
  'setting/pages/equityTopUp/equityTopUpPage': { query: { idCard: father.idCard } },
  'setting/pages/equityParticulars/equityParticularsPage': { query: { idCard: father.idCard } },
  'setting/pages/majordomInfo/majordomInfo': { query: { bean: { id: 502, realname: '沈立新', gender: 1, positionName: '健康管家', phone: '13700000502', intro: '术后康复', experience: null, avatar: null } } },
  'setting/pages/mutualAssistanceConvention/mutualAssistanceConventionPage': { query: { title: '服务协议', idCard: father.idCard } },
  'setting/pages/orderMajordomSuccess/index': { query: { data: { projectName: '睡眠调理', serviceTime: 30, date: '2026-06-20 09:30', remark: '请带血压计' } } },
  'setting/pages/payHealthEquitySuccess/payHealthEquitySuccessPage': { query: { idCard: father.idCard } },
  'setting/pages/quiltyDetail/quiltyDetail': { query: { bean: { code: '2YB5PR2SXN5B', state: 0, name: '社区食堂营养早餐' } } },
  'setting/pages/readVolunteerAgreement/readVolunteerAgreementPage': { query: { data: volunteerAgreements, index: 0 } },
  'setting/pages/readVolunteerAgreements/readVolunteerAgreementsPage': { query: { index: 0, data: volunteerAgreements[0].content, createTime: '2026-02-17 10:26:00', imaUrl: '/mobile/static/volunteer/signature.png' } },
  'setting/pages/uploadingVolunteerMaterial/uploadingVolunteerMaterialPage': { query: { idCard: child.idCard, realName: child.realName, relation: '子女', quitIndex: 2 } },
  'setting/pages/tarrowAgreement/tarrowAgreementPage': { query: { isRead: true }, moreQueries: [{ isRead: false }] },
  // Awaiting the choice of a butler, his confirmation, and in progress.
  'shop/pages/sorelServiceDetail/sorelServiceDetail': { query: { orderId: 1 }, moreQueries: [{ orderId: 2 }, { orderId: 3 }] },
  'setting/pages/tongueExchangeCodeList/tongueExchangeCodeList': { query: { codeType: 8, type: 0 }, moreQueries: [{ codeType: 5, type: 0 }, { codeType: 9001, type: 1 }] },
} satisfies PageLines
