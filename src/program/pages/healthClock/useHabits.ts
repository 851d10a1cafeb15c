import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { defaultAvatar } from '@/features/account/avatar'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useLoaded } from '@/hooks/useLoaded'
import { today } from '@/utils/DateUtils'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'

export function useHabits() {
  const user = readUserInfoBean()?.user
  const { data: summary, status, load } = useLoaded(() => ApiModel.programNet.indexNew({ userId: storage.get('userId') }))
  onLoad(load)

  // A habit that is done stays so for the day, even if the next summary lags behind or does not come.
  const done = reactive(new Set<string>())
  const onToday = (type: number) => `${today.value} ${type}`
  watch(summary, () => summary.value?.clockIn?.forEach(({ type }) => done.add(onToday(Number(type)))), { flush: 'sync' })

  onOwnerEnd(watch(today, () => {
    summary.value = undefined
    load()
  }))

  // One lock for each habit: a tap on the next row counts while this one is being saved.
  const savingTypes = new Set<number>()

  async function clockIn(type: number) {
    const habit = onToday(type)
    if (done.has(habit) || savingTypes.has(type))
      return
    savingTypes.add(type)
    try {
      await ApiModel.programNet.saveClock({ type })
      done.add(habit)
      await load()
    }
    catch (failure) {
      console.warn('打卡失败', failure)
    }
    finally {
      savingTypes.delete(type)
    }
  }

  return {
    name: user?.name ?? '',
    avatar: user ? user.avatarUrl || defaultAvatar(user.sex) : '',
    figures: computed(() => [
      { label: '步数', value: summary.value?.step ?? '--' },
      { label: '呼吸训练', value: '--' },
      { label: '已打卡', value: summary.value?.count ?? '--' },
    ]),
    status,
    load,
    isDone: (type: number) => done.has(onToday(type)),
    clockIn,
  }
}
