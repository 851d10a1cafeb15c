// The long pictures that describe the paid services. They stand over the buttons that buy them.
import type { Step } from './calibrationGuides'
import { longGuide } from './calibrationGuides'

/**
 * The one guide here drawn with a title bar: its first card starts at 170 + 260 + 32 = 462 instead
 * of 292. The `Step[]` type is needed on these lists, as plain arrays of strings would not fit the
 * tuple that `longGuide` takes.
 */
const TONGUE: Step[] = [
  ['填写信息', '写下姓名、性别和年龄，', '也可以替家人做。'],
  ['拍两张照片', '伸出舌头拍舌面，', '再抬起舌头拍舌下。'],
  ['回答几个问题', '睡眠、冷热、口干和大便，', '选一选就好。'],
  ['查看报告', '体质类型、风险提示、', '饮食和穴位的调理方案。'],
]

const SCREENING: Step[] = [
  ['签署同意书', '了解评估的内容和用途，', '在手机上签名。'],
  ['填写问卷', '生活习惯、病史和家族史，', '简版几分钟就能填完。'],
  ['上传检验单', '血常规和血生化，', '拍照或传PDF都可以。'],
  ['获取报告', '看看几种常见癌症的风险，', '以及需要做哪些检查。'],
]

const CONSULTATION: Step[] = [
  ['在线问医生', '三甲医院的医生图文问诊，', '全年不限次数。'],
  ['预约专家门诊', '需要到医院时，', '协助预约合适的科室。'],
  ['看懂检查报告', '化验单、片子报告，', '医生一条条讲给您听。'],
  ['怎样开通', '购买后会得到一个卡密，', '填上姓名和身份证号激活。'],
]

/**
 * Cards grow with their lines: the two with one line are 172 high, the last is 224.
 */
const HEALTH_CARD: Step[] = [
  ['全年健康咨询', '电话、图文随时问。'],
  ['体检报告解读', '每年一次，医生逐项说明。'],
  ['协助就医', '预约专家门诊，', '陪您做好就诊准备。'],
]

/**
 * These are benefits rather than stages, but `longGuide` still numbers them by position, so
 * reordering them changes their numbers.
 */
const RIGHTS: Step[] = [
  ['24小时视频医生', '随时呼叫，不限次数。'],
  ['线上购药', '指定药房按会员价结算，', '药品送到家。'],
  ['特定药品费用', '凭处方申请，', '最高520万元。'],
  ['重大疾病救助', '加入志愿者后可以申请，', '最高30万元。'],
]

/**
 * Explains how to use the benefits, whereas `RIGHTS` lists what they are. Each has its own picture
 * and caution.
 */
const RIGHTS_IN_USE: Step[] = [
  ['找医生', '在“健康权益”里点“24h视频医生”。'],
  ['买药', '把处方发给医生，', '由指定药房配送。'],
  ['续费', '到期前30天起可以续费，', '期限接在原来的后面。'],
]

const VOLUNTEERS: Step[] = [
  ['陪伴独居老人', '每月半天，两人同行，', '说说话、量量血压。'],
  ['帮忙办社区活动', '引导、登记、发放材料。'],
  ['先培训再上岗', '急救和陪护课程免费，', '服务期间有意外险。'],
]

const BUTLER_SERVICE: Step[] = [
  ['先评估', '看步态、力量和疼痛的位置。'],
  ['再练习', '每次半小时，', '动作由易到难。'],
  ['常回访', '每周通一次电话，', '按恢复的情况调整。'],
]

/**
 * Shared by the tongue and screening guides. The self-tests have a constant of the same name with
 * other words, so a change here does not reach them.
 */
const NOT_A_DIAGNOSIS = ['结果仅供日常健康管理参考，', '不能代替医生的诊断和治疗。']
/**
 * Shared by the consultation, rights contents and health card guides. Keep it to two lines, which
 * is what the caution box of `longGuide` holds.
 */
const EMERGENCY = ['胸痛、呼吸困难、意识不清时，', '请立即拨打120。']
/** The title bar of that page, with the phone's status bar. */
const TITLE_BAR = 170

/** By the words of their file names. */
export const productGuides: [words: string, draw: () => string][] = [
  ['tongue background', () => longGuide(['AI中医舌诊', '两张照片，看懂您的体质'], 'tongue', TONGUE, NOT_A_DIAGNOSIS, TITLE_BAR)],
  ['screening guide', () => longGuide(['AI防癌预警', '一次验血，早知道、早安心'], 'microscope', SCREENING, NOT_A_DIAGNOSIS)],
  ['consultation card guide', () => longGuide(['三甲一卡通', '在家就能问三甲医院的医生'], 'stethoscope', CONSULTATION, EMERGENCY)],
  ['rights guide', () => longGuide(['Tarrow会员权益', '给自己和家人多一份保障'], 'crown', RIGHTS, ['购买前请阅读健康告知，', '前90天为观察期。'])],
  ['rights contents', () => longGuide(['权益怎么用', '常用的都在这里'], 'crown', RIGHTS_IN_USE, EMERGENCY)],
  ['volunteer guide', () => longGuide(['一起做志愿者', '把时间分给需要的人'], 'handshake', VOLUNTEERS, ['志愿服务不收费，', '也不推销任何商品。'])],
  ['butler service', () => longGuide(['居家康复怎么做', '沈立新管家的三步法'], 'flexed-biceps', BUTLER_SERVICE, ['练习中出现胸闷、头晕，', '请马上停下休息。'])],
  ['health card guide', () => longGuide(['Vantor服务卡', '一张卡，照顾您一整年'], 'hospital', HEALTH_CARD, EMERGENCY)],
]
