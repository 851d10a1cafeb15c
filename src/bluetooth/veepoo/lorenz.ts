// The scatter plot of a night's heartbeats. The back end has the intervals, but only the SDK can work the plot out.
import type { LorenzRecord } from '@/domain/watch/uploads'
import { ApiModel } from '@/api/model'
import { veepooFeature } from '#phone/veepoo'
import { bluetoothLogger } from '../logger'
import { isPresent } from './answers'

/**
 * For an abort, rethrowAbort has to throw. For other failures it has to return, so that the caller
 * can log them and carry on.
 */
interface Session {
  callBackEnd: <Answer>(request: () => Promise<Answer>) => Promise<Answer>
  rethrowAbort: (failure: unknown) => void
}

const MIN_INTERVALS = 2000

/**
 * Gives undefined unless the points are a filled array, the star indexes are an array and the
 * health score is present. A partial plot is thus never uploaded.
 */
function plotOf(date: string, intervals: number[]): LorenzRecord | undefined {
  const drawArr = veepooFeature.veepooGetLorentzScatterPlotData(intervals)?.content
  const starIndexs = veepooFeature.veepooGetLorentzScatterPlotStarIndex(intervals)?.content
  const heartHealth = veepooFeature.VeepooGetHrvHeartHealthScore(intervals)?.content?.code
  if (Array.isArray(drawArr) && drawArr.length && Array.isArray(starIndexs) && isPresent(heartHealth))
    return { date, drawArr, heartHealth, luoentzIndex: [], luoentzPro: [], starIndexs }
}

async function savePlot(session: Session, date: string) {
  const answer = await session.callBackEnd(() => ApiModel.report.GetRR50Data(date))
  // Both limits are kept: 30 and 210 stay, 29 and 211 go. Text that is no number turns into NaN,
  // which fails both comparisons, and null turns into 0 and goes too.
  const intervals = (Array.isArray(answer.data) ? answer.data : []).map(Number).filter(interval => interval >= 30 && interval <= 210)
  // Counts what the filter left. With 2,100 intervals received and 150 of them out of range, 1,950
  // remain and the night is skipped.
  if (intervals.length < MIN_INTERVALS)
    return bluetoothLogger.log('[HRV洛伦兹] RR50 数据不足，跳过处理', { date, response: answer })
  const request = plotOf(date, intervals)
  if (!request)
    return bluetoothLogger.error('[HRV洛伦兹] SDK 未返回有效计算结果，跳过保存', { date, rr50Count: intervals.length })
  const response = await session.callBackEnd(() => ApiModel.report.SaveLorenzData(request))
  bluetoothLogger.success('[HRV洛伦兹] 保存成功', { request, response })
}

/** Only an abort rejects. */
export async function saveLorenzPlots(session: Session, dates: string[]) {
  if (!dates.length)
    return bluetoothLogger.log('[HRV洛伦兹] 本次无有效睡眠日期，跳过处理')
  bluetoothLogger.log('[HRV洛伦兹] 开始处理', { dates })
  // The dates run side by side, each with its own catch, so one failed night doesn't keep the
  // others from being saved. An abort thrown again inside the catch rejects the whole call.
  await Promise.all(dates.map(date => savePlot(session, date).catch((error) => {
    session.rethrowAbort(error)
    bluetoothLogger.error('[HRV洛伦兹] 处理失败，不影响主数据上报', { date, error })
  })))
}
