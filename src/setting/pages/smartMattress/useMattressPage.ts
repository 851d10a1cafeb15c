import type { SheetKey } from './controls'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { closeTimeIn, hasTwoZones } from '@/domain/devices/mattress'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'
import { useMattress } from './useMattress'

const TOAST_MS = 1500
const LEAVE_AFTER_MS = 1550

export function useMattressPage() {
  const query = usePageQuery()
  const sn = () => query.value?.sn ?? ''
  const mattress = useMattress(sn)
  const goOn = useWayOut()
  const dialog = ref<Modal>()
  const ask = (content: string) => dialog.value?.showModal({ content, clickMaskClose: true })

  /** A level's wheel stays on its row when its sheet closes; the timer's begins anew. */
  const sheet = reactive({ isOpen: false, key: 'reTime' as SheetKey, rows: { reTime: 0, ulw: 0, np: 0, gz: 0 } })
  const closeTimePreview = ref('')

  function turnSheet(row: number) {
    sheet.rows[sheet.key] = row
    closeTimePreview.value = sheet.key === 'reTime' ? closeTimeIn(row + 1) : ''
  }

  function openSheet(key: SheetKey) {
    if (!mattress.isTunable.value)
      return
    sheet.key = key
    turnSheet(key === 'reTime' ? 0 : sheet.rows[key])
    sheet.isOpen = true
  }

  function confirmSheet() {
    const { key, rows } = sheet
    return key === 'reTime' ? mattress.setTimer(rows.reTime + 1) : mattress.setLevel(key, rows[key])
  }

  async function tapPower() {
    if (mattress.isOff.value)
      await mattress.switchOn()
    else if (await ask('确定退出设置吗？退出后所有功能将关闭，但不会关闭智能床垫'))
      await mattress.switchOff()
  }

  const { trigger: unbind } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!await ask('是否解除绑定该设备'))
      return
    lock()
    if (!await ApiModel.main.unBindDevSN({ sn: sn() }).then(() => true, () => false))
      return unlock()
    toast('解绑成功', { icon: 'success', duration: TOAST_MS })
    goOn(leavePage, LEAVE_AFTER_MS)
  })

  const zones = computed(() => {
    const { lct, rct, lrt, rrt } = mattress.values.value
    const isTwoZone = hasTwoZones(query.value?.modelType)
    const left = { key: 'lct' as const, title: isTwoZone ? '左侧温度' : '床垫设置温度', degrees: lct, actual: lrt }
    return isTwoZone ? [left, { key: 'rct' as const, title: '右侧温度', degrees: rct, actual: rrt }] : [left]
  })

  return { ...mattress, zones, dialog, sheet, closeTimePreview, openSheet, turnSheet, confirmSheet, tapPower, unbind }
}
