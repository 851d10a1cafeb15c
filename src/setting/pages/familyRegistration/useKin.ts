import type { KinRow } from './kinRows'
import { ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { usePaymentNews } from '@/features/pay/usePaymentNews'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useBackToClose } from '@/hooks/useBackToClose'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { buyRights, renewRights } from '@/setting/rightsPurchases'
import { openPage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'
import { isToAdd, kinRows } from './kinRows'

const EDIT_PAGE = '/setting/pages/affectionRedact/affectionRedactPage'

export function useKin() {
  const { data: rows, status, load } = useLoaded<KinRow[]>(async () => {
    const { data } = await ApiModel.setting.getKinshipList({})
    return { data: kinRows(data ?? [], readUserInfoBean()?.user) }
  }, [])
  loadOnShow(load)
  usePaymentNews(load)

  /** Whom the user is asked about. */
  const toDelete = ref<KinRow>()
  const keep = () => toDelete.value = undefined
  useBackToClose(() => !!toDelete.value, keep)

  const { trigger: remove } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!toDelete.value)
      return
    lock()
    try {
      await ApiModel.setting.deleteAffection({ id: toDelete.value.id! })
      toast('删除成功', { icon: 'success' })
      keep()
      await load()
    }
    catch (failure) {
      console.warn('删除亲情记录失败', failure)
      explainFailure(failure, '删除失败！', { icon: 'error' })
    }
    finally {
      unlock()
    }
  })

  function goOn(row: KinRow) {
    if (isToAdd(row))
      openPage(EDIT_PAGE, { title: '新增亲情注册', isUpdate: false, relation: row.relation })
    else if (row.hasEquity)
      renewRights(row.idCard)
    else
      buyRights(row.idCard ? row : undefined)
  }

  return {
    rows,
    status,
    load,
    goOn,
    edit: (row: KinRow) => openPage(EDIT_PAGE, { title: '编辑信息', data: row, isUpdate: true }),
    toDelete,
    keep,
    remove,
  }
}
