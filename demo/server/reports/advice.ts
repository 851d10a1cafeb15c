// What follows from the figures of a report.
import type { Person } from '../data/people'
import type { AcupointName } from './acupoints'
import type { GradedMetric } from './dayHealth'
import type { RecipeName } from './recipes'
import type { AdvisedGoods, ReportHealthAdvice } from '@/domain/reports/healthAdvice'
import type { MotionAnalysis } from '@/domain/reports/motionAnalysis'
import dayjs from 'dayjs'
import { prose } from '../data/prose'
import { goods, offeredTo } from '../shop/goods'
import { acupoints } from './acupoints'
import { recipes } from './recipes'

/**
 * `eat` and `avoid` are lists in one text, parted by '、', because `listed` splits them there to
 * drop repeats and count items.
 */
interface Advice {
  eat: string
  avoid: string
  recipes: RecipeName[]
  acupoints: AcupointName[]
  nutrition: string
  /** How the names of the goods begin. */
  goods: string[]
}

/** For everyone, after what a worrying metric calls for. */
const ALWAYS: Advice = {
  eat: '新鲜蔬菜、杂粮饭、鸡蛋、牛奶、豆腐',
  avoid: '油炸食品、腌菜、甜饮料',
  recipes: ['steamedFish', 'yamPorridge'],
  acupoints: ['zusanli', 'neiguan'],
  nutrition: '每天喝一杯牛奶、吃一小把坚果，晒太阳20分钟，帮助骨骼吸收钙。',
  goods: ['中老年高钙奶粉', '每日坚果'],
}

/**
 * The Record type demands an entry for each graded metric, so a new metric can't be added without
 * its advice.
 */
const FOR_METRIC: Record<GradedMetric, Advice> = {
  heartRate: { eat: '香蕉、菠菜、燕麦', avoid: '浓茶、咖啡、白酒', recipes: ['lilyPorridge'], acupoints: ['neiguan', 'shenmen'], nutrition: '心率波动时，注意补充含钾、含镁的食物，例如香蕉、深绿色蔬菜和坚果。', goods: ['每日坚果'] },
  bloodOxygen: { eat: '雪梨、银耳、瘦肉', avoid: '烟、酒、过饱的晚餐', recipes: ['pearSoup'], acupoints: ['lieque'], nutrition: '血氧偏低时，适量吃瘦肉、蛋黄等含铁的食物，帮助血液带氧。', goods: [] },
  respiration: { eat: '雪梨、白萝卜、山药', avoid: '辛辣食物、冷饮', recipes: ['pearSoup'], acupoints: ['lieque'], nutrition: '每天喝够1500毫升温水，保持呼吸道湿润。', goods: [] },
  temperature: { eat: '鸡蛋面、青菜、温开水', avoid: '生冷、油腻、辛辣食物', recipes: ['yamPorridge'], acupoints: ['lieque'], nutrition: '发热时多喝温水，少量多餐，吃容易消化的粥和面。', goods: ['红外额温计'] },
  bloodPressure: { eat: '芹菜、香蕉、燕麦、低脂牛奶', avoid: '咸菜、腊肉、方便面、浓肉汤', recipes: ['celeryPorridge'], acupoints: ['taichong'], nutrition: '血压偏高时，每天吃盐不超过5克，可以换成低钠盐；肾功能不好的人换盐前先问医生。', goods: ['低钠食用盐', '上臂式电子血压计'] },
  glucose: { eat: '苦瓜、黄瓜、荞麦、豆制品', avoid: '白粥、糕点、蜂蜜、果汁', recipes: ['bitterMelon'], acupoints: ['sanyinjiao', 'zusanli'], nutrition: '血糖偏高时，用杂粮和豆类代替三分之一的精米白面，水果放在两餐之间吃。', goods: ['五色杂豆', '家用血糖仪'] },
  uricAcid: { eat: '冬瓜、黄瓜、樱桃、低脂牛奶', avoid: '动物内脏、海鲜、浓肉汤、啤酒', recipes: ['winterMelonSoup'], acupoints: ['sanyinjiao', 'taichong'], nutrition: '尿酸偏高时，每天喝水2000毫升左右，肉类先焯水再煮，不喝汤。', goods: ['有机燕麦米'] },
  bloodFat: { eat: '木耳、洋葱、山楂、燕麦', avoid: '肥肉、动物油、奶油蛋糕', recipes: ['blackFungusSalad'], acupoints: ['fenglong'], nutrition: '血脂偏高时，炒菜改用橄榄油或茶籽油，每天不超过25克，每周有两天用豆腐代替肉。', goods: ['特级初榨橄榄油', '深海鱼油'] },
}

/**
 * The order is fixed by the arithmetic below, where months count from 0: March is 2, and (2 + 10)
 * % 12 / 3 gives 0, spring. December, 11, gives 9 / 3 = 3, and February, 1, gives 11 / 3, rounded
 * down to 3, so both are winter.
 */
const SEASONS = [
  { seasonalWellnessTitle: '春季', seasonalWellnessText: '早晚温差大，外套不要急着脱。多吃绿叶菜，少吃酸味，天气好的时候到户外走一走。' },
  { seasonalWellnessTitle: '夏季', seasonalWellnessText: '上午十点到下午四点少出门，随身带水，小口多喝。空调不低于26℃，不要对着人吹。' },
  { seasonalWellnessTitle: '秋季', seasonalWellnessText: '天气干燥，多喝温水，吃些梨和银耳。早晚加一件薄外套，流感疫苗可以提前打。' },
  { seasonalWellnessTitle: '冬季', seasonalWellnessText: '起床前先在床边坐一分钟再站起来。出门戴好帽子和围巾，太阳出来以后再锻炼。' },
]

/** Spring begins with March. */
const seasonOf = (month: number) => SEASONS[Math.floor((month + 10) % 12 / 3)]

/**
 * Keeps the first occurrence of an item, so what stands earlier keeps its rank.
 */
const unique = <Item>(items: Item[]) => [...new Set(items)]
/**
 * '苦瓜、黄瓜' and '黄瓜、芹菜' with a limit of 2 give '苦瓜、黄瓜'; repeats don't use up places.
 */
const listed = (texts: string[], most: number) => unique(texts.flatMap(text => text.split('、'))).slice(0, most).join('、')

/**
 * The limit of four applies to the beginnings, not the goods: one beginning may match several
 * articles or none. Prices are those offered to the visitor, who may be someone other than the
 * person reported on.
 */
function advisedGoods(visitor: Person, beginnings: string[]): AdvisedGoods[] {
  return unique(beginnings).slice(0, 4).flatMap(beginning => goods.filter(({ prodName }) => prodName.startsWith(beginning))).map(article => offeredTo(visitor, article)).map(({ prodId, prodName, pic, price }) => ({ id: prodId, prodId, name: prodName, imageUrl: pic, price, isFree: false }))
}

function sleepAdviceOf(score: number | undefined) {
  // Compared with undefined and not tested for truth, since a score of 0 is still a score and
  // deserves the advice for poor sleep.
  if (score === undefined)
    return prose('戴着手表睡觉，就能看到每晚的睡眠分析。')
  // A score of exactly 75 already counts as good, in line with the additions for poor sleep in
  // `adviceFor`.
  return score < 75
    ? prose(`睡眠得分${score}分，还有提升的空间。
      + 每天固定时间上床和起床，周末也一样。
      + 午睡不超过半小时，下午三点以后不喝茶。
      + 睡前一小时放下手机，用温水泡脚15分钟。
      > 连续两周睡不好，请到医院的睡眠门诊看看。`)
    : prose(`睡眠得分${score}分，睡得不错。
      + 保持现在的作息时间。
      + 卧室安静、避光，温度在20℃左右。`)
}

function sportAdviceOf({ avgSteps, stepReference }: MotionAnalysis, hasHighPressure: boolean) {
  // Reaching the reference exactly is enough. The phrase is used only when there are steps to
  // report; otherwise the text asks for the watch to be worn.
  const pace = Number(avgSteps) >= Number(stepReference) ? '步数已经达标，可以加两次力量练习' : '每天多走十分钟，慢慢增加到目标步数'
  return prose(`${avgSteps ? `每天约${avgSteps}步，${pace}。` : '佩戴手表后，就能得到更准确的运动建议。'}
    + 每周五天，每次快走或打太极拳30分钟，微微出汗、还能说话就好。
    + 每周两次力量练习：扶着椅背踮脚、靠墙半蹲，各做10下。
    > ${hasHighPressure ? '血压高于160/100mmHg时先休息，不要憋气用力，早晨服药后再出门。' : '饭后半小时再运动，感到头晕、胸闷就马上停下来。'}`)
}

export function adviceFor(visitor: Person, worries: GradedMetric[], sleepScore: number | undefined, motion: MotionAnalysis): ReportHealthAdvice {
  // Worries come first and the general advice last, so the limits cut the general part. Blood
  // pressure and glucose name four foods each to avoid, which fills all eight places and leaves
  // none for the general ones.
  const parts = [...worries.map(metric => FOR_METRIC[metric]), ALWAYS]
  // Without a score the comparison with undefined is false, so nothing is added for sleep. The
  // porridge may already be there for the heart rate, hence `unique` around both sources.
  const dishes = unique([...parts.flatMap(part => part.recipes), ...sleepScore! < 75 ? ['lilyPorridge' as const] : []])
  const points = unique([...parts.flatMap(part => part.acupoints), ...sleepScore! < 75 ? ['yongquan' as const] : []])
  // Lists carry just what a card shows; the longer texts of recipes and acupoints stay out of the
  // report.
  const entryOf = ({ id, name, imageUrl }: { id: number, name: string, imageUrl: string }) => ({ id, name, imageUrl })
  return {
    dietaryAdvice: {
      dietaryGuidance: { recommendedFood: listed(parts.map(({ eat }) => eat), 10), avoidedFoods: listed(parts.map(({ avoid }) => avoid), 8) },
      foodRecommends: dishes.map(name => entryOf(recipes[name])),
      seasonalWellness: seasonOf(dayjs().month()),
    },
    acupointList: points.map(name => entryOf(acupoints[name])),
    nutritionalAdvice: {
      nutritionalAdviceText: prose(parts.map(({ nutrition }) => `- ${nutrition}`).join('\n')),
      recommendedProductList: advisedGoods(visitor, parts.flatMap(part => part.goods)),
    },
    sleepAdvice: { sleepAdviceText: sleepAdviceOf(sleepScore) },
    sportAdvice: { sportAdviceText: sportAdviceOf(motion, worries.includes('bloodPressure')) },
  }
}

/** The season needs no figures. */
export const adviceWithoutFigures = (): ReportHealthAdvice => ({ dietaryAdvice: { seasonalWellness: seasonOf(dayjs().month()) } })
