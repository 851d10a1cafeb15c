import * as cards from './cards'
import { drawAdaptiveText, drawRoundRect, rpxTopx } from './drawing'
import * as posterCanvas from './posterCanvas'

export type { ShareAppConfig, ShareOptions } from './cards'
export type { PosterConfig, PreviewPosterConfig } from './posters'

/** Cards and posters for WeChat. Most pages only place `shareButton`. */
export const ShareUtil = { ...cards, ...posterCanvas, rpxTopx, drawRoundRect, drawAdaptiveText }
