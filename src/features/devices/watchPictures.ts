import { imgUrl } from '@/utils/envConfig'

const WATCH_PICTURES: Record<string, string> = {
  X1: 'icon_x1',
  X2: 'icon_4g_x2',
  A3: 'icon_4g_a3',
  U32: 'icon__u32',
  H18: 'icon_h18',
  A2: 'icon_a2',
  T1: 'icon_T1',
  T2: 'icon_T2',
  ZE12: 'icon_ze12',
}

/** By the model code; a watch that has no picture of its own gets the first model's. */
export const watchPictureOf = (model?: string | null) => `${imgUrl}/WeChat/images/${WATCH_PICTURES[model ?? ''] ?? WATCH_PICTURES.X1}.png`
