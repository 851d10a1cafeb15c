export const PermissionCode = {
  checkFailed: 1001,
  cancelled: 1002,
  notGranted: 1003,
  /** The user was sent to the system settings and has to try again afterwards. */
  sentToSettings: 1005,
} as const

export class PermissionError extends Error {
  name = 'PermissionError'

  constructor(message: string, readonly code: typeof PermissionCode[keyof typeof PermissionCode], readonly originalError?: unknown) {
    super(message)
  }
}
