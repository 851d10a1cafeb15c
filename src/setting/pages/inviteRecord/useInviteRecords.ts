import type { InviteOrderSort, InviteRecord } from '@/domain/account/organization'
import { onLoad, onReachBottom } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isMale } from '@/domain/account/user'
import { usePagedList } from '@/hooks/usePagedList'
import { storage } from '@/utils/storage'

interface SortColumn {
  label: string
  /** A tap takes the first order, or the second when the first holds already. */
  orders: InviteOrderSort[]
}

export const SORT_COLUMNS: SortColumn[] = [{ label: '激活时间', orders: [2, 4] }, { label: '注册时间', orders: [1, 3] }]

export function describeRecord({ name, sex, age, phone, createTime, actTime, deviceId }: InviteRecord) {
  const badges = [
    { text: '佩戴用户', look: 'tint-good', applies: deviceId },
    { text: '注册用户', look: 'tint-low', applies: !actTime },
    { text: '已解绑', look: 'tint-caution', applies: actTime && !deviceId },
  ]
  const lines = [['电话号码', phone], ['注册时间', createTime], ['激活时间', actTime]]
  return {
    name,
    sexAndAge: `${sex ? isMale(sex) ? '男' : '女' : ''} | ${age ?? '--'}岁`.trim(),
    badges: badges.filter(badge => badge.applies),
    lines: lines.filter(([, value]) => value).map(line => line.join('：')),
  }
}

export function useInviteRecords() {
  const orderSort = ref<InviteOrderSort>(1)
  /** "2026-03"; empty for all months. */
  const chosenMonth = ref('')

  const list = usePagedList((page) => {
    const [year, month = ''] = chosenMonth.value.split('-')
    return ApiModel.setting.getInviteReocord({ ...page, id: storage.get('userId'), orderSort: orderSort.value, year, month })
  })
  onLoad(list.reload)
  onReachBottom(list.loadMore)

  let shownOrder = orderSort.value

  async function sortBy({ orders: [first, second] }: SortColumn) {
    const order = orderSort.value = orderSort.value === first ? second : first
    await list.reload()
    if (order !== orderSort.value)
      return
    // After a failure the old rows stay, and so must their order: the next page would not fit them otherwise.
    if (list.status.value === 'failed') {
      orderSort.value = shownOrder
      return
    }
    shownOrder = order
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
  }

  function chooseMonth(month: string) {
    chosenMonth.value = month
    return list.restart()
  }

  const { total, status, moreStatus, reload, loadMore } = list
  return { records: computed(() => list.items.value.map(describeRecord)), total, status, moreStatus, reload, loadMore, orderSort, sortBy, chosenMonth, chooseMonth }
}
