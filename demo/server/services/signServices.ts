import type { surveys } from './surveys'
import type { SignCategory } from '@/domain/services/signedService'
import type { SignOrderResult } from '@/domain/services/signOrder'
import type { SignProject, SignService, SignServiceOffer } from '@/domain/services/signService'
import dayjs from 'dayjs'
import { SERVICE_CODE } from '@/domain/membership/codes'
import { SERVICE_TYPE } from '@/domain/services/signService'
import { prose } from '../data/prose'
import { picture } from '../pictures/address'

/** One service of a package. With a `codeType` its uses are codes: see `grantCode`. */
export interface PackageProject extends SignProject {
  codeType?: number
}

export interface Package extends Omit<SignService, 'buyCount' | 'projectTypeList'> {
  categoryId: number
  projects: [group: string, projects: PackageProject[]][]
  survey?: keyof typeof surveys
  /** A butler looks at it before it counts. */
  isReviewed?: boolean
  /** The member's level covers its price. */
  isCovered?: boolean
  /** A butler writes a health programme for whoever signs it. */
  hasProgramme?: boolean
  unorderable?: Extract<SignOrderResult, object>['signProjectVos']
  /** It has a video: a good one, or one that is gone. */
  video?: 'good' | 'missing'
}

const CHRONIC = 1
const DIET = 2
const HOME = 3
const SPORT = 4
const SLEEP = 5

export const categories: SignCategory[] = ['慢病管理', '饮食营养', '居家照护', '运动康复', '睡眠心理'].map((categoryName, index) => ({ categoryId: index + 1, categoryName }))

const FOREVER = { cycleType: 2, dateType: 1, cycleNum: 3, validityDate: null }

function project(name: string, content: string, num: number, price: number | null = null, more: Partial<PackageProject> = {}): PackageProject {
  return { ...FOREVER, name, content, num, price, priceType: price === null ? 1 : 2, ...more }
}

const followUp = project('管家随访', '每两周一次电话随访，了解您的感受，解答疑问。需要时管家会约您的家人一起聊一聊，把家里能帮上忙的事也安排好。', 6, 50)
const tongue = project('AI中医舌诊', '拍两张舌照，得到体质分析和调养建议', 3, 39, { codeType: SERVICE_CODE.TONGUE })
const breakfast = project('社区食堂营养早餐', '凭兑换码到社区食堂领取', 10, 12, { codeType: 9001 })

/** What most packages have in common. */
const USUAL = { ...FOREVER, serviceType: SERVICE_TYPE.PACKAGE, status: 1, signStatus: 0, priceType: 2, isDiscount: 0, limitType: 0, limitCount: 0, agreement: 1, categoryId: CHRONIC, projects: [['健康服务', [followUp]]] } satisfies Partial<Package>

function benefits(name: string) {
  return prose(`
  # 您将得到
  - 一位固定的健康管家，工作日八点到二十点在线。
  - 按您的记录调整的建议，而不是千篇一律的文章。
  # 怎样使用
  + 签约后，在“我的权益”里查看兑换码。
  + 需要改期时，提前一天告诉管家。
  > ${name}不能代替就医。出现不适，请及时到医院。`)
}

type Draft = Pick<Package, 'id' | 'name' | 'content' | 'price' | 'totalPrice'> & Partial<Package> & { icon: string }

function packed({ icon, ...draft }: Draft): Package {
  const cover = picture('cover', icon)
  const isWeight = draft.serviceType === SERVICE_TYPE.WEIGHT
  return {
    ...USUAL,
    showUrl: cover,
    filesList: [{ fileUrl: cover }, { fileUrl: picture('goods', icon) }],
    ...draft.isDiscount === 1 && { levelName: '会员', discountRatio: 9 },
    [isWeight ? 'introduce' : 'benefitDetail']: benefits(draft.name),
    ...draft,
  }
}

const UNORDERABLE = [['智能血压计', '库存不足'], ['血糖试纸', '已下架'], ['足部护理', '暂不支持您所在的城市']].map(([goodsName, failMsg]) => ({ goodsName, failMsg }))

/** The first four stand on the home tab. */
const NAMED: Draft[] = [
  { id: 1, icon: 'red-heart', name: '血压管理季度包', content: '管家每周解读血压记录，每月上门随访一次', price: 299, totalPrice: 459, survey: 'full', hasProgramme: true, projects: [['健康服务', [followUp, tongue]], ['生活服务', [breakfast]]] },
  { id: 2, icon: 'green-salad', name: '控糖饮食指导', content: '营养师按您的血糖和口味，定制四周家常食谱', price: 178.2, totalPrice: 198, isDiscount: 1, categoryId: DIET, agreement: 0 },
  { id: 3, icon: 'house-with-garden', name: '居家安全评估', content: '上门查看浴室、卧室和过道，排除跌倒隐患', priceType: 1, price: 0, totalPrice: 0, categoryId: HOME, agreement: 0, survey: 'short', isReviewed: true },
  { id: 4, icon: 'crescent-moon', name: '安睡21天', content: '结合手表的睡眠记录，一步步调整作息，少起夜、睡得沉', priceType: 3, price: 129, totalPrice: 0, categoryId: SLEEP, dateType: 2, cycleNum: 21 },
  { id: 5, icon: 'clipboard', name: '体检报告解读', content: '医生用您听得懂的话，讲清楚每一项异常', priceType: 1, price: 0, totalPrice: 99, agreement: 0 },
  { id: 6, icon: 'crown', name: '会员年度随访', content: '全年四次随访，会员等级已包含', price: 120, totalPrice: 240, isCovered: true, cycleNum: 12 },
  { id: 7, icon: 'foot', name: '足部护理体验', content: '第一次体验，每人限购一份', price: 9.9, totalPrice: 88, categoryId: HOME, limitType: 2, limitCount: 1 },
  { id: 8, icon: 'full-moon', name: '中秋团圆体检', content: '活动已经结束', price: 399, totalPrice: 599, status: 0 },
  { id: 9, icon: 'wrapped-gift', name: '爸妈健康礼包', content: '血压计、试纸和上门护理，一次配齐', price: 368, totalPrice: 520, agreement: 0, unorderable: UNORDERABLE },
  { id: 10, icon: 'snowflake', name: '冬季养肺到年底', content: '固定在十二月三十一日结束', price: 88, totalPrice: 128, cycleType: 1, validityDate: dayjs().endOf('year').format('YYYY-MM-DD') },
]

const OTHERS: [categoryId: number, icon: string, name: string, content: string, price: number][] = [
  [CHRONIC, 'drop-of-blood', '血糖管理月度包', '每周两次血糖解读，及时调整饮食', 128],
  [CHRONIC, 'pill', '用药整理', '药师上门清点药箱，理清每天怎么吃', 68],
  [CHRONIC, 'bone', '骨密度关怀', '骨质疏松风险评估和补钙方案', 158],
  [CHRONIC, 'anatomical-heart', '冠心病康复指导', '出院后三个月的运动和用药陪伴', 399],
  [CHRONIC, 'lungs', '慢阻肺呼吸训练', '在家跟练，学会省力的呼吸方法', 199],
  [DIET, 'fish', '低嘌呤食谱', '尿酸偏高也能吃得香', 98],
  [DIET, 'steaming-bowl', '软食一周', '牙口不好时的七日三餐', 58],
  [DIET, 'glass-of-milk', '老年营养筛查', '看看蛋白质和钙够不够', 39],
  [DIET, 'teacup-without-handle', '四季茶饮顾问', '按体质搭配代茶饮', 49],
  [HOME, 'bathtub', '助浴服务', '两位护理员上门，安全洗个澡', 168],
  [HOME, 'bed', '卧床照护指导', '教家人翻身、擦洗和防压疮', 238],
  [HOME, 'old-woman', '家人喘息半日', '护理员代为陪伴四小时', 199],
  [SPORT, 'person-walking', '快走训练营', '从每天两千步开始', 79],
  [SPORT, 'person-in-lotus-position', '太极八周', '每周两次小班课，练平衡防跌倒', 288],
  [SPORT, 'leg', '膝关节养护', '在家就能做的六个动作', 118],
  [SPORT, 'flexed-biceps', '力量训练入门', '弹力带和小哑铃，防止肌肉流失', 138],
  [SLEEP, 'sleeping-face', '打鼾评估', '连续七晚监测，给出就医建议', 99],
  [SLEEP, 'speech-balloon', '心理倾谈', '和咨询师聊五十分钟', 260],
]

const weight = (draft: Draft): Draft => ({ serviceType: SERVICE_TYPE.WEIGHT, dateType: 1, ...draft, projects: draft.projects ?? [['方案服务', [project('专属减脂方案', '按您的身体数据和口味制定', 1), followUp]]] })

const WEIGHT_PROGRAMMES = [
  { id: 101, icon: 'body-scale', name: '智能减脂90天', content: '一对一减脂方案，管家每天看您的记录', price: 178.2, totalPrice: 198, survey: 'full', video: 'good' },
  { id: 102, icon: 'green-apple', name: '轻体21天体验', content: '先试三周，不用填问卷', priceType: 1, price: 0, totalPrice: 99, agreement: 0, dateType: 2, cycleNum: 21 },
  { id: 103, icon: 'stethoscope', name: '三高减脂营', content: '由医生审核后开始', priceType: 1, price: 0, totalPrice: 0, survey: 'short', isReviewed: true },
  { id: 104, icon: 'crown', name: '会员减脂月', content: '会员等级已包含', price: 60, totalPrice: 120, isCovered: true, cycleNum: 1, video: 'missing' },
  { id: 105, icon: 'hundred-points', name: '减脂首周特惠', content: '每人限购一份', price: 9.9, totalPrice: 49, dateType: 2, cycleNum: 7, limitType: 2, limitCount: 1 },
  { id: 106, icon: 'wrapped-gift', name: '减脂器材礼包', content: '体脂秤、跳绳和代餐，一次配齐', price: 268, totalPrice: 368, agreement: 0, unorderable: UNORDERABLE },
  { id: 107, icon: 'beach-with-umbrella', name: '夏日塑形到年底', content: '固定在十二月三十一日结束，周期由您来定', price: 128, totalPrice: 128, cycleType: 1, validityDate: dayjs().endOf('year').format('YYYY-MM-DD') },
  { id: 108, icon: 'full-moon', name: '中秋不胖计划', content: '活动已经结束', price: 99, totalPrice: 99, status: 0 },
] satisfies Draft[]

export const packages: Package[] = [
  ...NAMED,
  ...OTHERS.map(([categoryId, icon, name, content, price], index) => ({ id: 20 + index, categoryId, icon, name, content, price, totalPrice: Math.round(price * 1.4) })),
  ...WEIGHT_PROGRAMMES.map(weight),
].map(packed)

/** What the home tab shows. */
export const signServices: SignServiceOffer[] = packages.slice(0, 4).map(({ id, name, content, filesList, priceType, price, totalPrice, isDiscount }) => ({ id, name, content, filesList: filesList!.slice(0, 1), priceType, price, totalPrice, isDiscount }))
