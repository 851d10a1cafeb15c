import type { HealthEquity } from '@/domain/membership/equity'
import type { MenuRow } from '@/features/account/useMenus'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { EQUITY_STATUS } from '@/domain/membership/equity'
import { openDocument } from '@/features/files/documents'
import { openVideoDoctor } from '@/features/membership/videoDoctor'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { imgUrl } from '@/utils/envConfig'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

const TITLES: Record<string, string | undefined> = { 1: '会员权益', 2: '志愿者权益', 3: '其他服务' }

/** The video doctor gets a token, so its address is that of the stored rights and not of a link. */
async function openHoldersDoctor(idCard: string) {
  const { data } = await ApiModel.setting.getHealthEquityParticulars({ idCard })
  return openVideoDoctor({ address: data?.videoDoctorWx, idCard })
}

/** The rights of one holder, or the other services, by the query's `type`. */
export function useRightsMenu() {
  const rows = shallowRef<MenuRow[]>([])

  const { trigger: openOnce } = useSubmitGuard(async ({ lock, unlock }, open: () => Promise<unknown>) => {
    lock()
    await open().finally(unlock)
  })

  const openPdf = (name: string) => openOnce(() => openDocument(`${imgUrl}/WeChat/images/${name}.pdf`, { fileType: 'pdf' }).catch((failure) => {
    console.warn('文件打开失败', failure)
    toast('文件打开失败，请稍后重试')
  }))

  function rowsOf({ type, idCard = '', userInfo }: PageQuery): MenuRow[] {
    const holder = readJsonQuery<HealthEquity>(userInfo)
    const row = (title: string, picture: string, open: () => unknown): MenuRow => ({ title, picture: `${imgUrl}/WeChat/${picture}.png`, open })
    switch (type) {
      case '1': return [
        row('健康权益', 'images/ic_health_equity_icon', () => openOnce(() => openHoldersDoctor(idCard))),
        { ...row('会员证书', 'images/ic_new_huiyuan_zhengshu', () => openPage('/setting/pages/certificateParticulars/certificateParticularsPage', { data: holder })), value: holder?.status === EQUITY_STATUS.CLOSED ? '已关闭' : '' },
        row('会员公约', 'images/ic_new_huzhugongy', () => openPdf('hygy')),
      ]
      case '2': return [
        row('服务协议', 'images/ic_zhiyuanzhe_fuwuxieyi', () => openPage('/setting/pages/mutualAssistanceConvention/mutualAssistanceConventionPage', { title: '服务协议', idCard })),
        row('救助权益', 'images/ic_new_shouyi', () => openPdf('help')),
        row('救助申请', 'images/ic_new_huzhu', () => openPage('/setting/pages/mutualAidApplication/mutualAidApplicationPage')),
        row('救助公示', 'images/ic_new_gongshi', () => openPage('/package-health-self/pages/healthEquityNotData/healthEquityNotDataPage', { title: '救助公示' })),
      ]
      case '3': return [
        row('我的团队', 'images/ic_new_my_team', () => openPage('/setting/pages/myTeam/myTeamPage')),
        row('亲情注册', 'images/ic_qinqing_new', () => openPage('/setting/pages/familyRegistration/familyRegistrationPage')),
        row('账户设置', 'newImage/ic_zhanghao_shezhi_icon', () => openPage('/program/pages/accountSettings/accountSettingsPage', { idCard })),
        row('联系客服', 'images/ic_new_kefu', () => openPage('/setting/pages/onlineCustomerService/onlineCustomerServicePage')),
      ]
      default: return []
    }
  }

  onLoad((options) => {
    const query = readQuery(options)
    rows.value = rowsOf(query)
    uni.setNavigationBarTitle({ title: TITLES[query.type ?? ''] ?? '' })
  })

  return { rows }
}
