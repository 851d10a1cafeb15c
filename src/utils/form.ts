/** A mainland mobile number; blanks around it are allowed. */
export function isMobilePhone(value: unknown) {
  return typeof value === 'string' && /^1[3-9]\d{9}$/.test(value.trim())
}

/** What to tell the user about the number he typed; empty when it is fine. */
export function phoneProblem(phone: string) {
  if (!phone.trim())
    return '请输入手机号'
  return isMobilePhone(phone) ? '' : '请输入正确的手机号'
}

/** Reads an option that may be given plainly, as a getter or as a reference. */
export function unwrapValue<T>(source: T | (() => T) | { value: T }): T {
  if (typeof source === 'function')
    return (source as () => T)()
  return typeof source === 'object' && source !== null && 'value' in source ? source.value : source
}
