import type { SignService } from '@/domain/services/signService'
import type { ShowModalOptions } from '@/hooks/useModalPromise'
import { isWeightPackage } from '@/domain/services/signService'

/** For the `VarnPopup` of a package that the user may buy no more: see `isLimitReached`. */
export function limitNotice({ serviceType, limitCount }: Pick<SignService, 'serviceType' | 'limitCount'>): ShowModalOptions {
  const isWeight = isWeightPackage({ serviceType })
  const word = isWeight ? '套餐' : '服务包'
  return {
    content: `亲，您已购该${word}上限(限购${limitCount}份)啦，试试其他超值${word}吧~`,
    showCancel: false,
    confirmText: isWeight ? '我知道了' : '知道了',
    clickMaskClose: isWeight,
  }
}
