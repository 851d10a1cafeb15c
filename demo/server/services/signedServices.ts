import type { Person } from '../data/people'
import type { Package, PackageProject } from './signServices'
import type { SignedRight, SignedService, SignedServiceDetail } from '@/domain/services/signedService'
import dayjs from 'dayjs'
import { CODE_STATE } from '@/domain/membership/codes'
import { SERVICE_TYPE } from '@/domain/services/signService'
import { FATHER, MOTHER } from '../data/people'
import { codes, grantCode } from '../membership/codes/codes'
import { nextId, table } from '../state'
import { packages } from './signServices'

interface SignedPackage {
  id: number
  userId: number
  packageId: number
  status: number
  orderPrice: number | null
  expirationTime: string
  /** Of the rights that are codes, by the name of the service. */
  codes: Record<string, string[]>
}

const SIGNED = 1
/** Codes of a store's goods are exchanged there. */
const FIRST_STORE_GOODS = 9001

export const packageOf = (id: unknown) => packages.find(entry => entry.id === Number(id))
const inDays = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD')

function past(userId: number, packageId: number, status: number, endsIn: number, more: Partial<SignedPackage> = {}): Omit<SignedPackage, 'id'> {
  return { userId, packageId, status, orderPrice: packageOf(packageId)!.price, expirationTime: inDays(endsIn), codes: {}, ...more }
}

/** The packages that people have signed up for. */
const records = table<SignedPackage>(() => [
  past(FATHER, 1, 1, 64),
  past(FATHER, 2, 0, 28),
  past(FATHER, 3, 1, 200),
  past(FATHER, 4, 2, -40),
  past(FATHER, 1, 8, -120, { orderPrice: null }),
  past(MOTHER, 2, 1, 12),
  past(FATHER, 7, 1, 30),
  past(FATHER, 105, 1, 3),
].map((record, index) => ({ id: index + 1, ...record })))

export const signedBy = (person: Person) => records.filter(({ userId }) => userId === person.id)
export const signedRecord = (id: unknown) => records.find(record => record.id === Number(id))
export const boughtBy = (person: Person, packageId: number) => signedBy(person).filter(record => record.packageId === packageId).length

function endOf({ cycleType, dateType, cycleNum, validityDate }: Package) {
  return cycleType === 1 ? validityDate! : dayjs().add(cycleNum, dateType === 2 ? 'day' : 'month').format('YYYY-MM-DD')
}

const projectsOf = ({ projects }: Package) => projects.flatMap(([, ofGroup]) => ofGroup)

export function signPackage(person: Person, bought: Package, { orderPrice, status = SIGNED }: { orderPrice: number, status?: number }) {
  const expirationTime = endOf(bought)
  const granted = projectsOf(bought).filter(({ codeType }) => codeType).map(({ name, num, codeType }) =>
    [name, Array.from({ length: num }, () => grantCode(person, codeType!, { effectiveTime: `${expirationTime} 23:59:59` }).code)])
  records.push({ id: nextId(records), userId: person.id, packageId: bought.id, status, orderPrice, expirationTime, codes: Object.fromEntries(granted) })
}

export function signedRow({ id, packageId, status, orderPrice, expirationTime }: SignedPackage): SignedService {
  const { name, content, priceType, isDiscount, price } = packageOf(packageId)!
  return { id, name, content, priceType, isDiscount, price, orderPrice, status, expirationTime }
}

/** Which codes an old record has brought is no longer known. */
function usableCodes({ userId, codes: granted }: SignedPackage, { name, num, codeType }: PackageProject) {
  const usable = codes.filter(code => code.userId === userId && code.codeType === codeType && code.state === CODE_STATE.USABLE).map(({ code }) => code)
  return granted[name] ? granted[name].filter(code => usable.includes(code)).length : Math.min(num, usable.length)
}

function rightOf(record: SignedPackage, right: PackageProject): SignedRight {
  const { name, content, priceType, num, codeType } = right
  return {
    name,
    content,
    priceType,
    num,
    goodsId: codeType ?? null,
    goodsType: codeType ? (codeType >= FIRST_STORE_GOODS ? '0' : '1') : null,
    remainingGoodsNum: codeType ? usableCodes(record, right) : null,
  }
}

export function signedDetail(record: SignedPackage): SignedServiceDetail {
  const signed = packageOf(record.packageId)!
  const rights = projectsOf(signed)
  return {
    ...signedRow(record),
    total: rights.reduce((sum, { num }) => sum + Math.max(0, num), 0),
    projectList: rights.map(right => rightOf(record, right)),
  }
}

export const isWeightProgramme = ({ packageId }: Pick<SignedPackage, 'packageId'>) => packageOf(packageId)!.serviceType === SERVICE_TYPE.WEIGHT
