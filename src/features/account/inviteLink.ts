import { envConfig } from '@/utils/envConfig'
import { buildUrl } from '@/utils/route'

/** The values of `inviteType`: whose code an invitation carries. */
export const InviteType = { person: 1, specialPerson: 2, organization: 3 } as const

interface ParsedInviteLink {
  phone: string
  authCode: string
  params: Record<string, string | undefined>
}

/** The content of a registration QR code. `code` is an organisation's authorisation code or a person's phone. */
export function buildInviteLink(code: string, inviteType: number) {
  return buildUrl(`${envConfig.getHost()}/shareApi/register/${encodeURIComponent(code)}`, { inviteType })
}

function paramsOf(link: string) {
  const params: ParsedInviteLink['params'] = {}
  const start = link.indexOf('?')
  for (const piece of start < 0 ? [] : link.slice(start + 1).split('&')) {
    const [key, value = ''] = piece.split('=')
    try {
      if (key)
        params[decodeURIComponent(key)] = decodeURIComponent(value)
    }
    catch {
      // A piece that is not valid percent-encoding is dropped.
    }
  }
  return params
}

/** Who invites, as registration reads a scanned text: "/register/" and a phone, a code, or a phone and a code. */
export function parseInviteLink(link: unknown): ParsedInviteLink {
  const text = typeof link === 'string' ? link : ''
  const phone = text.match(/\/register\/(1[3-9]\d{9})(?:[/?]|$)/)?.[1] ?? ''
  const codePattern = phone ? /\/register\/1[3-9]\d{9}\/([\dA-Za-z]{6})(?:\?|$)/ : /\/register\/([\dA-Za-z]{6})(?:\?|$)/
  return { phone, authCode: text.match(codePattern)?.[1] ?? '', params: paramsOf(text) }
}

/** The code with which a user joins an organisation: the end of the link's path. Empty for a text that is no such link. */
export function parseJoinCode(link: string) {
  if (link.indexOf('/') < 1 || link.indexOf('?') < 1 || paramsOf(link).inviteType === String(InviteType.specialPerson))
    return ''
  return link.split('?')[0].match(/\/([^/]+)$/)?.[1] ?? ''
}
