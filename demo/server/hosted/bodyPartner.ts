/*
 * Builds the body-composition report for one user code, or a page on how to get measured when no
 * analysis has that code. Height and time come from the stored analysis, and the other figures
 * from `bodyCompositionOf`.
 */
import type { Document } from './layout'
import dayjs from 'dayjs'
import { prose } from '../data/prose'
import { analyses } from '../devices/analyserRoutes'
import { bodyCompositionOf } from '../scale/bodyComposition'

const nothingMeasured: Document = {
  title: '体成分分析',
  banner: { icon: 'flexed-biceps', subtitle: '看看肌肉和脂肪各有多少' },
  body: prose(`
    您还没有测量记录。到门店的体测仪上站一分钟，报告就会出现在这里。
    - 测量前两小时不要进食，也不要剧烈运动。
    - 脱去鞋袜，取下手表和金属饰物。
    > 装有心脏起搏器的人请不要测量。`),
}

/** Stands in for the site of the body-composition partner: the user's latest report. */
export function bodyPartnerPage(userCode?: string): Document {
  // `find` stops at the first match, so the report is the latest only as long as `analyses` keeps
  // newer entries ahead of older ones.
  const analysis = analyses.find(each => each.userCode === userCode)
  if (!analysis)
    return nothingMeasured
  const body = bodyCompositionOf(analysis)
  return {
    title: '体测报告',
    banner: { icon: 'flexed-biceps', subtitle: `身体得分 ${body.score}` },
    body: prose(`
      测量时间：${dayjs(analysis.time).format('YYYY-MM-DD HH:mm')}
      | 项目 | 结果
      | 身高 | ${analysis.height} cm
      | 体重 | ${body.weight} kg
      | BMI | ${body.bmi}
      | 体脂率 | ${body.bodyFat}%
      | 肌肉量 | ${body.muscleMass} kg
      | 水分 | ${body.water}%
      | 内脏脂肪等级 | ${body.visceralFat}
      | 基础代谢 | ${body.bmr} 千卡
      > 每月在同一时段测量一次，更容易看出变化。`),
  }
}
