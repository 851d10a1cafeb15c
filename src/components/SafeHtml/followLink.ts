import { openPage } from '@/utils/route'
import { webAddressOf } from '@/utils/webAddress'

/** What most hosts do with a tapped link: dial a number, show a web page, and nothing else. */
export function followLink(href: string) {
  if (href.startsWith('tel:'))
    uni.makePhoneCall({ phoneNumber: href.slice('tel:'.length), fail: failure => console.warn(failure.errMsg) })
  else if (webAddressOf(href))
    openPage('/package-other/pages/webview/index', { src: href })
}
