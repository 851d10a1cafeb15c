import type { ShopAddress } from '@/domain/shop/address'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { toastFailure } from '@/api/failure'
import { emitAppEvent } from '@/events'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { shopApi } from '@/shop/shopApi'
import { leavePage } from '@/utils/leavePage'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const ADDRESS_FORM = '/shop/pages/addAddress/addAddress'

export function useAddresses() {
  const dialog = ref<{ showModal: (options: { title: string, content: string }) => Promise<boolean> }>()
  /** An order asks for one of the addresses. */
  const isChoosing = ref(false)

  const { data: addresses, status, load } = useLoaded(() => shopApi.getAddressList({ userId: storage.get('userId') }).catch(toastFailure('获取地址失败')), [])
  useAppEvent('refres-address', load)
  /** Also for the order that this page may have been opened from. */
  const tellOfChange = () => emitAppEvent('refres-address', '')
  onLoad((query) => {
    isChoosing.value = Number(query?.fromType) === 1
    load()
  })

  function choose(address: ShopAddress) {
    if (!isChoosing.value)
      return
    emitAppEvent('chooseAddress', address)
    leavePage()
  }

  const { trigger: makeDefault } = useSubmitGuard(async ({ lock, unlock }, { addrId }: ShopAddress) => {
    lock()
    await shopApi.setDefaultAddress({ addrId: addrId!, userId: storage.get('userId') }).catch(toastFailure('设置失败')).finally(unlock)
    toast('设置成功', { icon: 'success' })
    tellOfChange()
  })

  const { trigger: remove } = useSubmitGuard(async ({ lock, unlock }, { addrId }: ShopAddress) => {
    if (!await dialog.value?.showModal({ title: '提示', content: '确定要删除该地址吗？' }))
      return
    lock()
    await shopApi.deleteAddress({ addrId: addrId!, userId: storage.get('userId') }).finally(unlock)
    toast('删除成功', { icon: 'success' })
    tellOfChange()
  })

  return {
    dialog,
    addresses,
    status,
    load,
    isChoosing,
    choose,
    makeDefault,
    remove,
    edit: (address: ShopAddress) => openPage(ADDRESS_FORM, { bean: address }),
    add: () => openPage(ADDRESS_FORM),
  }
}
