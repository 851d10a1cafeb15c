/*
 * Holds the delivery addresses and the rules for reading, finding and choosing them. Lookups start
 * from `addressesOf`, which returns the stored rows in a new array, so a change to a row found
 * there is a change to the table.
 */
import type { Person } from '../data/people'
import type { ShopAddress } from '@/domain/shop/address'
import { DAUGHTER, FATHER, MOTHER, personById } from '../data/people'
import { refuse } from '../endpoint'
import { table } from '../state'

type StoredAddress = Required<ShopAddress>

const WEST_LAKE = { province: '浙江省', provinceId: 330000, city: '杭州市', cityId: 330100, area: '西湖区', areaId: 330106 }
const QINHUAI = { province: '江苏省', provinceId: 320000, city: '南京市', cityId: 320100, area: '秦淮区', areaId: 320104 }

/**
 * The receiver may be someone else: the first address belongs to the father but names the daughter
 * and her phone.
 */
function homeOf(userId: number, receiver = personById(userId)) {
  return { ...WEST_LAKE, userId, receiver: receiver.name!, mobile: receiver.phone, addr: '文三路128号3幢201室' }
}

export const addresses = table<StoredAddress>(() => [
  { ...homeOf(FATHER, personById(DAUGHTER)), addr: '古翠路66号5幢1203室', commonAddr: 0 },
  { ...homeOf(FATHER), commonAddr: 1 },
  { ...QINHUAI, userId: FATHER, receiver: '周志强', mobile: '13900000018', addr: '瞻园路41号', commonAddr: 0 },
  { ...homeOf(MOTHER), commonAddr: 1 },
  { ...homeOf(DAUGHTER), addr: '古翠路66号5幢1203室', commonAddr: 1 },
].map((address, index) => ({ addrId: index + 1, ...address })))

/** The default one comes first. */
export const addressesOf = (user: Person) => addresses.filter(({ userId }) => userId === user.id).sort((a, b) => b.commonAddr - a.commonAddr)

/**
 * Searches this user's rows alone, so another person's address id is refused like one that does
 * not exist.
 */
export const ownAddress = (user: Person, addrId: unknown) => addressesOf(user).find(address => address.addrId === Number(addrId)) ?? refuse('收货地址不存在')

export function makeDefault(user: Person, chosen: StoredAddress) {
  // Compares by identity, so `chosen` must be the stored row, already in the table; a copy would
  // leave no default at all.
  addressesOf(user).forEach(address => address.commonAddr = Number(address === chosen))
}

export function readAddress(user: Person, fields: Record<string, any>): Omit<StoredAddress, 'addrId'> {
  const text = (name: string) => String(fields[name] ?? '')
  // Zero, a missing value and text that is no number are all refused.
  const id = (name: string) => Number(fields[name]) || refuse('请选择所在地区')
  // A mobile number has eleven digits and begins with 13 to 19.
  if (!text('receiver') || !/^1[3-9]\d{9}$/.test(text('mobile')) || !text('addr'))
    refuse('收货信息不完整')
  return {
    userId: user.id,
    receiver: text('receiver'),
    mobile: text('mobile'),
    province: text('province'),
    provinceId: id('provinceId'),
    city: text('city'),
    cityId: id('cityId'),
    area: text('area'),
    areaId: id('areaId'),
    addr: text('addr'),
    commonAddr: Number(Number(fields.commonAddr) === 1),
  }
}
