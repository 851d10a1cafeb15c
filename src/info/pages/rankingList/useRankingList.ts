import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { RankType } from '@/domain/activities/clockInRanking'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { appCache } from '@/utils/cache'
import { openPage, readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'

export const boards = [
  { type: RankType.Champion, name: '月冠榜', unit: '分', column: '平均分', description: '综合近30日打卡平均分排序，角逐质量冠军！' },
  { type: RankType.Persistence, name: '恒星榜', unit: '天', column: '天数', description: '近30日有效打卡天数排序，致敬坚持的恒星！' },
]

function ownProfile() {
  const stored = readUserInfoBean()?.user
  const cached = appCache.get('user-info') || undefined
  return { name: stored?.name || cached?.name || '', avatarUrl: stored?.avatarUrl || cached?.avatarUrl || '' }
}

/** A text, or a record that the rules' page gets as JSON. */
async function askForRules() {
  try {
    const { data } = await ApiModel.main.findRankSetting({})
    return data?.ruleIntro
  }
  catch (failure) {
    console.warn('获取打卡规则失败', failure)
  }
}

export function useRankingList() {
  const boardIndex = ref(0)
  const board = computed(() => boards[boardIndex.value])
  const own = ref(ownProfile())
  const rules = ref<unknown>('')

  // The answer keeps its board, whose unit it is in while the next one is on its way.
  const { answer: ranking, status, choose, reload } = usePeriodAnswer(async (shown: typeof boards[number]) =>
    ({ ...shown, ...(await ApiModel.main.getRankingList({ type: shown.type })).data }))

  const load = () => ranking.value ? reload() : choose(board.value)

  function selectBoard(index: number) {
    boardIndex.value = index
    return choose(board.value)
  }

  onLoad(async (query) => {
    const { ruleInfo = '' } = readQuery(query)
    rules.value = ruleInfo.trim() ? ruleInfo : await askForRules()
  })
  onShow(() => {
    own.value = ownProfile()
    return load()
  })

  return {
    boardIndex,
    board,
    selectBoard,
    own,
    ranking,
    status,
    load,
    openRules: () => openPage('/setting/pages/richText/richText', { bean: ['string', 'object'].includes(typeof rules.value) ? rules.value ?? '' : '', title: '打卡分值规则' }),
  }
}
