import type { HealthEquity } from '@/domain/membership/equity'
import type { MenuRow } from '@/features/account/useMenus'
import { openDocument } from '@/features/files/documents'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { imgUrl } from '@/utils/envConfig'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

const entry = (title: string, picture: string, open: () => unknown): MenuRow => ({ title, picture: `${imgUrl}/WeChat/${picture}.png`, open })

/** What the rights hub and the rights menus both offer. They check nothing: the hub does so before it opens one. */
export function useRightsEntries() {
  const { trigger: openOnce } = useSubmitGuard(async ({ lock, unlock }, open: () => Promise<unknown>) => {
    lock()
    await open().finally(unlock)
  })

  const openPdf = (name: string) => openOnce(() => openDocument(`${imgUrl}/WeChat/images/${name}.pdf`, { fileType: 'pdf' }).catch((failure) => {
    console.warn('文件打开失败', failure)
    toast('文件打开失败，请稍后重试')
  }))

  return {
    openOnce,
    entry,
    memberEntries: (holder: HealthEquity | undefined) => [
      entry('会员证书', 'images/ic_new_huiyuan_zhengshu', () => openPage('/setting/pages/certificateParticulars/certificateParticularsPage', { data: holder })),
      entry('会员公约', 'images/ic_new_huzhugongy', () => openPdf('hygy')),
    ],
    volunteerEntries: (idCard: string) => [
      entry('服务协议', 'images/ic_zhiyuanzhe_fuwuxieyi', () => openPage('/setting/pages/mutualAssistanceConvention/mutualAssistanceConventionPage', { title: '服务协议', idCard })),
      entry('救助权益', 'images/ic_new_shouyi', () => openPdf('help')),
      entry('救助申请', 'images/ic_new_huzhu', () => openPage('/setting/pages/mutualAidApplication/mutualAidApplicationPage')),
      entry('救助公示', 'images/ic_new_gongshi', () => openPage('/package-health-self/pages/healthEquityNotData/healthEquityNotDataPage', { title: '救助公示' })),
    ],
    serviceEntries: (idCard: string) => [
      entry('我的团队', 'images/ic_new_my_team', () => openPage('/setting/pages/myTeam/myTeamPage')),
      entry('亲情注册', 'images/ic_qinqing_new', () => openPage('/setting/pages/familyRegistration/familyRegistrationPage')),
      entry('账户设置', 'newImage/ic_zhanghao_shezhi_icon', () => openPage('/program/pages/accountSettings/accountSettingsPage', { idCard })),
      entry('联系客服', 'images/ic_new_kefu', () => openPage('/setting/pages/onlineCustomerService/onlineCustomerServicePage')),
    ],
  }
}
