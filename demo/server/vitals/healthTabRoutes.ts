// What the health tab asks for beside the newest readings.
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { HealthFunctionList, RankSetting } from '@/domain/vitals/healthIndex'
import { personShown } from '../family/family'
import { bloodFatStandardOf, glucoseStandardOf } from './standards'

/**
 * The keys are sent as type and the texts as name, in the order written here.
 */
const MEASURED = { hr: '心率', so: '血氧', temp: '体温', sleep: '睡眠', step: '步数', resp: '呼吸率', ecg: '心电', arrhythmia: '脉搏波', osa: '睡眠呼吸暂停', pressure: '压力', hrv: 'HRV' }
const ESTIMATED = { dbp: '血压', sugar: '血糖', uric: '尿酸', bloodFat: '血脂' }
/**
 * What remains on offer to someone without a watch.
 */
const MEASURED_BY_HAND = ['hr', 'so', 'temp']
const MODELS_WITH_ECG = ['X3', 'X5', 'ET620']

const TIPS = ['睡觉时也戴着手表，才能记录完整的睡眠', '手表戴在腕骨上方一指处，测得更准', '每天打开一次应用，手表数据会自动同步']
const RANK_RULES = '每完成一项健康打卡记 1 分，同一项目每天只记一次。月冠榜按近30日内有打卡之日的平均分排名，恒星榜按近30日的有效打卡天数排名。'

/**
 * Turns { hr: '心率' } into [{ type: 'hr', name: '心率' }].
 */
const itemsOf = (names: Record<string, string>) => Object.entries(names).map(([type, name]) => ({ type, name }))

function functionsOf({ watchType, deviceType }: Person): HealthFunctionList {
  const hasWatch = watchType !== -1
  // With a watch everything is offered except ecg, which also needs a listed model: an X3 has it,
  // a T1 does not. Without a watch only the three metrics measured by hand are left.
  const isOffered = (type: string) => hasWatch ? type !== 'ecg' || MODELS_WITH_ECG.includes(deviceType ?? '') : MEASURED_BY_HAND.includes(type)
  // Only the measured list is filtered. The estimated metrics are sent to people without a watch
  // too, while showRisk becomes 0 for them and 1 for the others.
  return {
    healthMonitoringList: itemsOf(MEASURED).filter(({ type }) => isOffered(type)),
    algoSimulationList: itemsOf(ESTIMATED),
    healthManageConfig: { showMonitorReport: 1, showRisk: Number(hasWatch) },
  }
}

/**
 * The first three routes depend on the person shown; tips and ranking rules are the same for
 * everyone.
 */
export const healthTab: Routes = {
  'POST customer/user/getDeviceFuncListMini': ({ user, params }) => functionsOf(personShown(user, params.id)),
  'GET customer/bloodsugar/getBloodSugarStandardValue': ({ user, params }) => glucoseStandardOf(personShown(user, params.id)),
  'POST v2/user/healthmanage/bloodfat/getBloodFatStandar': ({ user, params }) => bloodFatStandardOf(personShown(user, params.id)),
  'POST customer/warmTip/list': () => TIPS.map((content, index) => ({ id: index + 1, content })),
  'POST clockranksetting/findRankSetting': (): RankSetting => ({ rankStatus: 1, ruleIntro: RANK_RULES }),
}
