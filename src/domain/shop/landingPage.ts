/** A page of pictures that the operator has put together. */
export interface LandingPage {
  name: string
  /** 1: online. */
  status: number
  hotspotList?: PictureBlock[] | null
}

interface PictureBlock {
  imageUrl: string
  /** JSON: a list of boxes. */
  hotConfig?: string | null
}

/** A part of a picture that takes a tap. Its place is in percent of the picture. */
interface Box {
  type: number | string
  typeValue?: number | string | null
  xValue: number | string
  yValue: number | string
  widthPct: number | string
  heightPct: number | string
  zIndex?: number | string | null
}

export const BOX_TYPE = { GOODS: 1, SERVICE_PACKAGE: 2, SHOP: 3, POINTS_SHOP: 4 } as const

const percent = (value: unknown) => `${Number(value) || 0}%`

/** None for a picture whose boxes can't be read. */
export function boxesOf({ hotConfig }: PictureBlock) {
  try {
    const boxes: Box[] = JSON.parse(hotConfig || '[]')
    return boxes.map(({ type, typeValue, xValue, yValue, widthPct, heightPct, zIndex }) => ({
      type: Number(type),
      typeValue,
      style: { left: percent(xValue), top: percent(yValue), width: percent(widthPct), height: percent(heightPct), zIndex: Number(zIndex) || 0 },
    }))
  }
  catch {
    console.warn('解析热区配置失败:', hotConfig)
    return []
  }
}
