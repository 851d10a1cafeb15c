// What must never reach the log: the session and anything that signs a user in.

/** The ends of names, so that `authToken` and `userPwd` count too. */
const SECRET_NAMES = '(?:authorization|auth-?id|token|tokenId|pwd|password)'
const SECRET_FIELD = new RegExp(`${SECRET_NAMES}$`, 'i')
/** As in a query or in JSON text, also JSON text within JSON text. */
const SECRET_IN_TEXT = new RegExp(String.raw`(${SECRET_NAMES}(?:=|\\*"\s*:\s*\\*"?))[^"\\&,}]*`, 'gi')

export const REDACTED = '[Redacted]'

export const isSecretField = (name: string) => SECRET_FIELD.test(name)

export const withoutSecrets = (text: string) => text.replace(SECRET_IN_TEXT, `$1${REDACTED}`)
