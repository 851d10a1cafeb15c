import type { HostedPageName } from '../../hosted/address'

/** An article as it is written: a text in the marks of `prose`, or the hosted page that it links to. */
export type Draft = { name: string, icon: string } & ({ text: string, isVideo?: true } | { page: HostedPageName })
