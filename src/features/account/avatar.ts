import { isMale } from '@/domain/account/user'
import { imgUrl } from '@/utils/envConfig'

/** The picture of someone who has not chosen one. */
export function defaultAvatar(sex?: string | number | null) {
  return `${imgUrl}/WeChat/images/${isMale(sex) ? 'icon_man' : 'icon_woman'}.png`
}
