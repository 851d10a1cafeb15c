import type { ClockInTile } from './clockInTiles'
import { computed, onMounted, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { RecordType } from '@/domain/vitals/metricCodes'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { openPage } from '@/utils/route'
import { isLogin } from '@/utils/session'
import { storage } from '@/utils/storage'
import { clockInTileOf } from './clockInTiles'

/** Today's clock-ins of the person shown, and where they lead. */
export function useClockIns(person: { userId: number | string, sex: number | string }) {
  const { data, status, load } = useLoaded(() => ApiModel.main.getHealthManagerList({ id: person.userId || storage.get('user-id') }).catch((failure) => {
    console.error('获取健康管理列表失败:', failure)
    throw failure
  }), [])
  const tiles = computed(() => data.value.map(clockInTileOf))

  async function initData() {
    if (isLogin())
      await load()
  }

  onMounted(initData)
  useAppEvent('refresh-health-manageList', load)
  watch(() => person.userId, () => {
    // The former person's entries must not stand under the new name, not even while the answer is on its way.
    data.value = []
    status.value = 'loading'
    load()
  })

  function openTile({ type }: ClockInTile) {
    const { userId, sex } = person
    if (type === RecordType.Weight)
      openPage('/health/pages/weightCheckIn/weightCheckInPage', { userId, dataType: type })
    else
      openPage('/health/pages/healthClockIn/healthClockIn', { bean: tiles.value.filter(tile => tile.type !== RecordType.Weight), index: type, userId, sex })
  }

  return {
    tiles,
    status,
    /** The report tells of the kinds that the tiles have. */
    hasReport: computed(() => !!tiles.value.length || status.value === 'loaded'),
    canEdit: computed(() => person.userId === storage.get('user-id')),
    initData,
    openTile,
    openReport: () => openPage('/health/pages/healthReport/healthReport', { userId: person.userId, bean: tiles.value }),
  }
}
