import { readJsonQuery } from '@/utils/route'

/** The record that a page is opened with. One that can't be read counts as on, with the usual values. */
export function handedOver<Setting extends { state?: unknown }>(query: string | undefined): Partial<Setting> {
  return query === undefined ? {} : readJsonQuery<Partial<Setting>>(query) ?? { state: 0 } as Partial<Setting>
}

/** A missing number comes as 0 or not at all. */
export const numberOr = (usual: number, value: unknown) => Number(value) || usual
