/*
 * Turns a query's `type` into the full address of a fixed agreement on the maker's host. The app
 * id picks one of two sets of paths and the type picks the document in it. A type that names none
 * gives undefined, which leaves the fallback to the caller.
 */
import { makerHost } from '@/utils/editions'

type DocumentSet = Record<'user' | 'privacy' | 'signature', string>

const FIRST_SET: DocumentSet = {
  user: '/api/static/app/privacyMiniProgram.html',
  privacy: '/api/static/app/privacyNewMiniProgram.html',
  signature: '/api/static/app/electronicProtocol.html',
}
const SECOND_SET: DocumentSet = { user: '/set2/yhxy.html', privacy: '/set2/yszc.html', signature: '/set2/dzxy.html' }

/**
 * In a Map, a type such as 'constructor' finds nothing, where a plain object would hand back an
 * inherited member.
 */
const DOCUMENT_OF_TYPE = new Map<string | undefined, keyof DocumentSet>([['1', 'user'], ['2', 'privacy'], ['3', 'privacy'], ['4', 'signature']])

export const defaultDocument = makerHost + FIRST_SET.privacy

/** The address of the fixed agreement that a query's `type` names in an edition, if it names one. */
export function documentOf(type: string | undefined, appId: string) {
  const document = DOCUMENT_OF_TYPE.get(type)
  const set = appId && appId === import.meta.env.VITE_SECOND_DOCUMENTS_APP_ID ? SECOND_SET : FIRST_SET
  return document && makerHost + set[document]
}
