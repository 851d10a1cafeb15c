/*
 * Builds the rows of a menu page from its query. `onLoad` lets `rowsOf` pick the rows by `type`
 * and sets the title by the same value. The rows' actions run later, at a tap; the one for the
 * video doctor then asks the server for the holder's rights by id card.
 */
import type { HealthEquity } from '@/domain/membership/equity'
import type { MenuRow } from '@/features/account/useMenus'
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { EQUITY_STATUS } from '@/domain/membership/equity'
import { useRightsEntries } from '@/features/membership/useRightsEntries'
import { openVideoDoctor } from '@/features/membership/videoDoctor'
import { watchTopPage } from '@/utils/functions/pages'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

/**
 * Keyed by the query's `type`, so a new type needs an entry here as well as a case in `rowsOf`.
 */
const TITLES: Record<string, string | undefined> = { 1: '会员权益', 2: '志愿者权益', 3: '其他服务' }

/** The video doctor gets a token, so its address is that of the stored rights and not of a link. */
async function openHoldersDoctor(idCard: string) {
  // Taken before the request, so that it marks the page the tap came from. If the user has left it
  // by the time the answer arrives, nothing opens.
  const page = watchTopPage()
  const { data } = await ApiModel.setting.getHealthEquityParticulars({ idCard })
  // A holder without rights gives an undefined address, which ends in a toast.
  return page.isStillThere() && openVideoDoctor({ address: data?.videoDoctorWx, idCard })
}

/** The rights of one holder, or the other services, by the query's `type`. */
export function useRightsMenu() {
  const rows = shallowRef<MenuRow[]>([])
  const { openOnce, entry, memberEntries, volunteerEntries, serviceEntries } = useRightsEntries()

  function rowsOf({ type, idCard = '', userInfo }: PageQuery): MenuRow[] {
    const holder = readJsonQuery<HealthEquity>(userInfo)
    switch (type) {
      case '1': {
        // Relies on `memberEntries` giving the certificate first and the convention second.
        const [certificate, convention] = memberEntries(holder)
        // The certificate is copied to add its state: '已关闭' for closed rights, otherwise empty,
        // also when `userInfo` holds no readable record.
        return [
          entry('健康权益', 'images/ic_health_equity_icon', () => openOnce(() => openHoldersDoctor(idCard))),
          { ...certificate, value: holder?.status === EQUITY_STATUS.CLOSED ? '已关闭' : '' },
          convention,
        ]
      }
      case '2': return volunteerEntries(idCard)
      case '3': return [
        ...serviceEntries(idCard),
        entry('会员权益', 'images/ic_quanyi_huiyuan_new', () => openPage('/setting/pages/myEquity/myEquityPage', { userId: storage.get('userId'), isMine: true })),
      ]
      // An unknown type gets no rows, and likewise an empty title.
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
