import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { Package } from './signServices'
import type { SignOrderResult } from '@/domain/services/signOrder'
import type { SignAgreement, SignService } from '@/domain/services/signService'
import { FREE, isLimitReached, SERVICE_TYPE } from '@/domain/services/signService'
import { prose } from '../data/prose'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { placeOrder, placePaidOrder, SIGN_PACKAGE } from '../pay/orders'
import { buyPlan } from '../plans/planTable'
import { addProgramme } from '../plans/programmes'
import { videoAddress } from '../videos'
import { boughtBy, packageOf, signPackage } from './signedServices'
import { categories, packages } from './signServices'
import { saveSurveyAnswer, surveyAnswers, surveys } from './surveys'

const ON_SALE = 1
const IN_REVIEW = 0

export function packageFor(person: Person, { projects, video, survey, isReviewed, isCovered, hasProgramme, unorderable, categoryId, ...service }: Package, origin: string): SignService {
  return {
    ...service,
    buyCount: boughtBy(person, service.id),
    projectTypeList: projects.map(([name, projectList]) => ({ name, projectList: projectList.map(({ codeType, ...project }) => project) })),
    videoUrl: video && (video === 'good' ? videoAddress(origin) : videoAddress(origin).replace('morning-exercise', 'gone')),
  }
}

const agreement: SignAgreement = {
  name: '健康服务签约协议',
  content: prose(`
    # 一、服务内容
    服务机构按服务包页面写明的项目、次数和期限，为您提供健康管理服务。健康管家为您固定联系人。
    # 二、您的责任
    - 如实填写姓名、手机号和健康问卷。
    - 身体状况有变化时，及时告诉管家。
    - 突发不适时请拨打120，不要等待管家回复。
    # 三、费用与退款
    费用以下单时页面显示的金额为准。尚未使用任何一项服务时，七天内可以全额退款；已经使用的，按未使用的次数退还。
    # 四、个人信息
    您的健康记录只用于本次服务。未经您同意，不会提供给其他人。
    # 五、服务终止
    期限届满或次数用完后，服务自动结束，不会自动续费。
    > 健康管理服务不能代替诊断和治疗。`),
}

function answerOf(person: Person, bought: Package, orderPrice: number, planId: unknown): Extract<SignOrderResult, object> {
  const status = bought.isReviewed ? IN_REVIEW : 1
  signPackage(person, bought, { orderPrice, status })
  if (status === IN_REVIEW)
    return { status }
  if (bought.hasProgramme)
    addProgramme(person, `${bought.name}健康方案`)
  if (planId)
    buyPlan(person, planId)
  return { status, haveProgramme: !!bought.hasProgramme }
}

export const signing: Routes = {
  'POST customer/sign/category/list': () => categories,

  'POST customer/sign/service/list': ({ user, params, origin }): SignService[] => {
    const { serviceType = SERVICE_TYPE.PACKAGE, categoryId, name = '', pageNum = 1, pageSize = 100 } = params
    const listed = packages.filter(entry => entry.status === ON_SALE && entry.serviceType === Number(serviceType))
      .filter(entry => (!categoryId || entry.categoryId === Number(categoryId)) && entry.name.includes(String(name).trim()))
    return listed.slice((pageNum - 1) * pageSize, pageNum * pageSize).map(entry => packageFor(user, entry, origin))
  },

  'GET customer/sign/service/detail': ({ user, params, origin }) => packageFor(user, packageOf(params.id) ?? refuse('服务包不存在'), origin),

  'POST customer/operation/signAgreement': () => agreement,

  'POST customer/surveys/getSignSurveys': ({ user, params }) => {
    personShown(user, params.userId)
    const { survey } = packageOf(params.serviceId) ?? refuse('服务包不存在')
    return survey ? { questions: surveys[survey] } : []
  },

  'POST customer/surveys/saveAnswer': ({ user, params }) => saveSurveyAnswer(personShown(user, params.userId), params),

  'POST customer/sign/order/createOrder': ({ user, params }): SignOrderResult => {
    const { serviceId, payChannel, openId, planId, answerId } = params
    const person = personShown(user, params.userId)
    const bought = packageOf(serviceId) ?? refuse('服务包不存在')
    if (bought.status !== ON_SALE)
      refuse('该服务包已下架')
    if (!String(params.userName ?? '').trim() || !params.phone)
      refuse('请填写姓名和手机号')
    if (answerId && surveyAnswers.find(({ id }) => id === answerId)?.userId !== person.id)
      refuse('问卷答案不存在')
    const checkLimit = () => isLimitReached({ ...bought, buyCount: boughtBy(person, bought.id) }) && refuse(`该服务包每人限购${bought.limitCount}份`)
    checkLimit()
    if (bought.unorderable)
      return { signProjectVos: bought.unorderable }

    const order = { goodsType: SIGN_PACKAGE, name: bought.name }
    if (bought.priceType === FREE || bought.isCovered) {
      const answer = answerOf(person, bought, 0, planId)
      placePaidOrder(user, 'EXPERIENCE', { ...order, price: 0 })
      return bought.isCovered ? 1 : answer
    }
    const price = bought.price!
    const { wxmodel } = placeOrder(user, { channelName: payChannel, openId }, { ...order, price, checkSupply: checkLimit, onPaid: () => void answerOf(person, bought, price, planId) })
    return { status: 1, haveProgramme: !!bought.hasProgramme, wxmodel }
  },
}
