let installed: (code: number) => void = () => {}

/** Gets the `code` of every answer. The entry installs what happens then, since this layer knows no store. */
export function authExpiredHandler(code: number) {
  installed(code)
}

export function setAuthExpiredHandler(handler: (code: number) => void) {
  installed = handler
}
