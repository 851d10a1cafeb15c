export interface ShopAddress {
  /** Missing while it is being added. */
  addrId?: number
  userId?: number
  receiver: string
  mobile: string
  province: string
  provinceId: number
  city: string
  cityId: number
  area: string
  areaId: number
  /** Street, building and room. */
  addr: string
  /** 1: the default address. */
  commonAddr: number
}

export const writtenAddress = ({ province, city, area, addr }: Pick<ShopAddress, 'province' | 'city' | 'area' | 'addr'>) => province + city + area + addr
