import type { HealthEquity } from '@/domain/membership/equity'
import { onLoad, onReady } from '@dcloudio/uni-app'
import { getCurrentInstance } from 'vue'
import { ApiModel } from '@/api/model'
import { EQUITY_STATUS, heldEquity } from '@/domain/membership/equity'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { holderIdCard } from '@/setting/holderIdCard'
import { exportDrawing } from '@/utils/canvasPicture'
import { readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { saveMediaToAlbum } from '@/utils/tools/album'
import { CERTIFICATE, paintCertificate, PIXELS } from './certificate'

const CANVAS_ID = 'posterCanvas'

/** The certificate of whose number the query holds, drawn from his rights as the back end has them. */
export function useCertificate() {
  const component = getCurrentInstance()!.proxy!
  const scale = PIXELS / uni.getWindowInfo().pixelRatio
  const canvas = { id: CANVAS_ID, style: { width: `${CERTIFICATE.width * scale}px`, height: `${CERTIFICATE.height * scale}px` } }

  async function draw(equity: HealthEquity) {
    const context = uni.createCanvasContext(CANVAS_ID, component)
    await paintCertificate(context, equity, scale)
    return exportDrawing(context, CANVAS_ID, component)
  }

  let idCard = ''
  const { data: certificate, status, load } = useLoaded(async () => {
    const { data } = idCard ? await ApiModel.setting.getHealthEquityParticulars({ idCard }) : { data: null }
    const equity = heldEquity(data)
    if (!equity)
      return { data: null }
    const isClosed = equity.status === EQUITY_STATUS.CLOSED
    return { data: { isClosed, picture: isClosed ? '' : await draw(equity) } }
  })
  onLoad(query => idCard = holderIdCard(readQuery(query)))
  onReady(load)

  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    await saveMediaToAlbum(certificate.value?.picture ?? '')
      .then(() => toast('保存成功', { icon: 'success' }), (failure) => {
        console.warn('保存失败', failure)
        toast('保存失败，请稍后重试')
      })
      .finally(unlock)
  })

  return { canvas, certificate, status, load, save }
}
