import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { shopApi } from '@/shop/shopApi'
import { MOST_PHOTOS, useOrderForm } from '@/shop/useOrderForm'
import { readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { useExpressCompany } from './useExpressCompany'

export const LONGEST_DESCRIPTION = 200

export function useReturnParcel() {
  const company = useExpressCompany()
  const phone = ref('')
  const description = ref('')
  let orderNumber = ''

  onLoad((options) => {
    const query = readQuery(options)
    phone.value = query.phone ?? ''
    orderNumber = query.orderNum ?? ''
  })

  const { photos, submit, isSubmitting } = useOrderForm({
    entry: () => ({
      isCompanyKnown: company.isKnown.value,
      parcel: { orderNumber, expressNo: company.expressNo.value, expressName: company.expressName.value, phone: phone.value, buyerMsg: description.value },
    }),
    problemOf({ isCompanyKnown, parcel: { expressNo, expressName, phone } }) {
      if (!expressNo.trim())
        return '请输入物流单号'
      if (!expressName)
        return '请输入物流公司'
      if (!phone)
        return '请输入联系电话'
      return isCompanyKnown ? '' : '请输入真实存在的物流公司'
    },
    send: ({ parcel }, addresses) => shopApi.submitRefundGoodsInfo({ ...parcel, photoFiles: addresses.join() }),
    successText: '提交成功',
    failureText: '提交失败',
  })

  function addPhotos() {
    if (photos.paths.value.length < MOST_PHOTOS)
      return photos.pick()
    toast(`最多选择${MOST_PHOTOS}张图片`)
  }

  return { company, phone, description, photos, addPhotos, submit, isSubmitting }
}
