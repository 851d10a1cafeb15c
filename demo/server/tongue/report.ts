/*
 * Builds the report of a tongue order from one entry of `constitutions` and a small shift of its
 * score. tongueReport draws both by order number for new orders, while the prepared orders call
 * reportOn with values of their own. reportOn derives the risk for 24 solar terms from the shifted
 * score, and planFor lays the entry's texts out as the treatment plan. Nothing is stored here, so
 * equal arguments give an equal report.
 */
import type { Constitution } from './constitutions'
import type { TongueResult, TongueTreatPlan } from '@/domain/tongue/result'
import dayjs from 'dayjs'
import { randomFor } from '../data/random'
import { picture } from '../pictures/address'
import { acupoints } from '../reports/acupoints'
import { constitutions } from './constitutions'
import { solarTermAt, solarTermsAround } from './solarTerms'

export const tonguePicture = (view: 'top' | 'under' | 'cut', look: number) => `/mobile/static/camera/tongue_${view}_${look}.png`

const GOODS = [
  { imageUrl: picture('goods', 'beans'), name: '五色杂豆 1千克' },
  { imageUrl: picture('goods', 'honey-pot'), name: '秦岭土蜂蜜 500克' },
  { imageUrl: picture('goods', 'bucket'), name: '恒温按摩足浴桶' },
]

/**
 * Books to name under the recipes; planFor chooses one by the number of diseases.
 */
const SOURCES = ['《本草纲目》', '《养老奉亲书》', '《随息居饮食谱》']

/** Every form that a block of the report can take is in here: paragraphs, tables with and without descriptions, and gaps. */
function planFor({ causes, diseases, medicine, herbs, acupoints: points, eat, avoid, recipe, exercise, mood, explanation }: Constitution): TongueTreatPlan {
  const photoOf = (icon: string) => picture('goods', icon)
  // The first point is set apart because a paragraph without a picture of a point stands between
  // it and the rest.
  const [firstPoint, ...otherPoints] = points.map(name => acupoints[name])
  const press = ({ name, imageUrl, functionText }: typeof firstPoint) => ({ photo: imageUrl, bottom: name, desc: `${functionText}<br>用拇指按揉2到3分钟，有酸胀感就好。` })
  return {
    main_performance: [{ message: explanation }],
    occur_reason: causes.map(message => ({ message })),
    high_risk_disease: [{ message: diseases.join(','), img: picture('cover', 'anatomical-heart') }],
    drug_health_care: [
      { message: medicine, items: [] },
      { message: '适合您的药食同源之物', items: herbs.map(([icon, name]) => ({ photo: photoOf(icon), name })) },
      { message: '怎么用', items: herbs.map(([icon, name, desc], index) => ({ photo: photoOf(icon), name, ...index !== 1 && { desc } })) },
    ],
    massage_health_care: [
      { message: '每天早晚各按一次。<br>饭后一小时内、皮肤有伤口时不要按。', photo: '' },
      press(firstPoint),
      { message: '按完喝一杯温水，不要马上洗冷水。', photo: '' },
      ...otherPoints.map(press),
    ],
    diet_rehabilitation_v2022: {
      eatingHabits: [{ title: '宜吃', content: eat }, { title: '少吃', content: avoid }],
      dietaryRecuperate: [
        { img: photoOf(recipe.icon), name: recipe.name, herbs: recipe.herbs, food: recipe.food, cookMethods: recipe.steps, efficacy: recipe.effect, reference: SOURCES[diseases.length % SOURCES.length] },
        { img: photoOf('teacup-without-handle'), name: '红枣枸杞茶', herbs: '枸杞5克', food: '红枣3颗', cookMethods: [], efficacy: '平补气血', reference: SOURCES[0] },
      ],
    },
    sports_health_care: [{ message: exercise }, { message: '运动时胸闷、头晕就马上停下来休息。' }],
    recuperates: [{ message: mood }],
  }
}

/**
 * The lower bounds belong to the higher level: 65 is 高, 64 and 40 are 中, 39 is 低.
 */
const levelOf = (probability: number) => probability >= 65 ? '高' : probability >= 40 ? '中' : '低'

/** The report on two photos. The same order always gets the same one. */
export function tongueReport(orderNo: string, reportTime: string) {
  // Seeded by the order number alone, so `reportTime` has no influence on what is drawn.
  const { pick, between } = randomFor('tongue', orderNo)
  return reportOn(pick(constitutions), between(-6, 6), reportTime)
}

/**
 * `constitution` has to be an entry of `constitutions` itself. It is looked up by identity for its
 * picture, and a copy would get number 0.
 */
export function reportOn(constitution: Constitution, spread: number, reportTime: string) {
  const { name, score, explanation, tongue, description, pathology, locations } = constitution
  const scope = score + spread
  // A slow wave around the score, up to 14 either way and kept within 3 to 96. With a score of 52
  // and no spread, index 5 gives 52 + 13.9, rounded to 66, which is 高. With 16, index 14 would
  // come to 2 and is raised to 3.
  const terms = solarTermsAround(reportTime).map((term, index) => {
    const probability = Math.max(3, Math.min(96, Math.round(scope + 14 * Math.sin(index / 3))))
    // Both forms are sent.
    return { ...term, probability: index % 2 ? probability : String(probability), level: levelOf(probability) }
  })
  // Taken by position, so this order must match the tuple in Constitution.
  const [colorOfTongueNames, colorOfMossNames, shapeOfTongueNames, mossNames, bodyfluidNames, veinNames] = tongue
  // The overall score also goes out in both forms: 74 with spread -3 is sent as the text '71',
  // with spread 2 as the number 76. A negative odd spread leaves -1, which counts as true as well.
  const result: TongueResult = {
    illProbability: { scope: spread % 2 ? String(scope) : scope, explanation, illProbabilities: terms },
    constitutionNames: name,
    colorOfTongueNames,
    colorOfTongueDescribe: `【中医描述】${description}</br>【病理原理】${pathology}`,
    ossSplitImgUrl: tonguePicture('cut', constitutions.indexOf(constitution) + 1),
    colorOfMossNames,
    shapeOfTongueNames,
    mossNames,
    bodyfluidNames,
    veinNames,
    syndromesElement: { locationList: locations.map(location => ({ name: location })) },
    treatPlanJson: [planFor(constitution)],
  }
  // Goods are offered from a score of 30 up. 平和质 with spread 3 comes to 25 and gets an empty list.
  return {
    reportTime: dayjs(reportTime).format('YYYY-MM-DD HH:mm:ss'),
    solartermsName: solarTermAt(reportTime),
    goodList: scope < 30 ? [] : GOODS,
    tongueResultJson: result,
  }
}
