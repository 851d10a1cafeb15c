/*
 * Holds the state of the address form, for a new address as well as for changing one. The page's
 * query decides which: an address in `bean` fills the form, and its `addrId` later makes the
 * request an update. `save` names the first problem or sends the form, then announces the change
 * and leaves. The region list loads with the page and gets another chance when the picker is
 * opened.
 */
import type { AreaNode } from '@/domain/account/region'
import type { ShopAddress } from '@/domain/shop/address'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { shopApi } from '@/shop/shopApi'
import { isMobilePhone } from '@/utils/form'
import { leavePage } from '@/utils/leavePage'
import { readJsonQuery, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const LEVELS = ['province', 'city', 'area'] as const

/**
 * Without an address this gives empty texts, no ids and `isDefault` false, which is the form for a
 * new one.
 */
function formOf(address?: ShopAddress) {
  const { addrId, receiver = '', mobile = '', addr = '', commonAddr, province = '', city = '', area = '', provinceId, cityId, areaId } = address ?? {}
  return { addrId, receiver, mobile, addr, isDefault: commonAddr === 1, province, city, area, provinceId, cityId, areaId }
}

type AddressForm = ReturnType<typeof formOf>

/**
 * Joined without a separator, and empty when no level has a name, which `addressProblem` takes as
 * no region chosen.
 */
const regionTextOf = (form: AddressForm) => LEVELS.map(level => form[level]).join('')

/** What the user is asked to mend first; empty when the form can be sent. */
function addressProblem(form: AddressForm) {
  if (!form.receiver.trim())
    return '请输入收货人'
  if (!form.mobile)
    return '请输入手机号码'
  if (!isMobilePhone(form.mobile))
    return '请输入正确的手机号码'
  if (!regionTextOf(form))
    return '请选择所在地区'
  return form.addr.trim() ? '' : '请输入详细地址，如小区楼栋/乡村名称'
}

/**
 * `isDefault` exists only in the form; the server gets `commonAddr` as 1 or 0.
 */
function sendAddress({ isDefault, ...fields }: AddressForm) {
  const address = { ...fields, userId: storage.get('userId'), commonAddr: isDefault ? 1 : 0 } as ShopAddress
  return address.addrId ? shopApi.updateAddress(address) : shopApi.addAddressInfo(address)
}

export function useAddressForm() {
  const form = ref(formOf())
  const isPickingRegion = ref(false)
  const regions = useLoaded(() => ApiModel.main.getAreaCode(), [])
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  onLoad((query) => {
    const address = readJsonQuery<ShopAddress>(readQuery(query).bean)
    if (address) {
      form.value = formOf(address)
      uni.setNavigationBarTitle({ title: '修改收货地址' })
    }
    regions.load()
  })

  async function openRegions() {
    // A failed load is repeated here, and the picker stays shut if that fails too. A list that is
    // still loading does not hold it back.
    if (regions.status.value === 'failed')
      await regions.load()
    isPickingRegion.value = regions.status.value !== 'failed'
  }

  // Takes the path from the province down. A level that the path lacks is emptied, so nothing of
  // the former region remains.
  function setRegion(path: AreaNode[]) {
    for (const [index, level] of LEVELS.entries()) {
      form.value[level] = path[index]?.areaName ?? ''
      form.value[`${level}Id`] = path[index]?.areaId
    }
  }

  // The lock is set only once the form is complete, so a reported problem can be mended and sent
  // straight away.
  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = addressProblem(form.value)
    if (problem)
      return tellProblem(problem)

    // Settled before sending, so the messages of success and failure speak of the same action.
    const action = form.value.addrId ? '修改' : '添加'
    lock()
    try {
      await sendAddress(form.value)
    }
    catch (failure) {
      // He can try again with what he typed.
      unlock()
      explainFailure(failure, `${action}失败`)
      // Thrown on after the message, so whoever awaits `save` learns that nothing was saved.
      throw failure
    }
    // Still locked: a tap while the page closes must not save a second time.
    toast(`${action}成功`, { icon: 'success' })
    emitAppEvent('refres-address', '')
    // Goes through `goOn` because the user may have left before the answer, and `leavePage` would
    // then close another page.
    goOn(leavePage)
  })

  return { form, regionText: computed(() => regionTextOf(form.value)), regionTree: regions.data, isPickingRegion, openRegions, setRegion, save }
}
