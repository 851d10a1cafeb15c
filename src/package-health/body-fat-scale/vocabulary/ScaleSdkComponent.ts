import type { ScaleOperation, ScaleSdkConfig } from '../api/config'
import { scaleLogTime } from './dates'

const SECRET_KEYS = ['wifiPwd', 'encryptKey', 'docker_secret_key']

/** A copy for the log. Of one of the SDK's own objects, which hold secrets somewhere inside, it is the name. */
export function withoutSecrets(value: unknown): unknown {
  if (Array.isArray(value))
    return value.map(withoutSecrets)
  if (value instanceof ScaleSdkComponent)
    return value.logContextId
  if (Object.prototype.toString.call(value) !== '[object Object]' || value instanceof Error)
    return value
  return Object.fromEntries(Object.entries(value as object).map(([key, field]) => [key, SECRET_KEYS.includes(key) && field ? '***' : withoutSecrets(field)]))
}

export function writeScaleLog({ logContextId, config }: { logContextId?: string, config?: ScaleSdkConfig }, ...details: unknown[]) {
  const logger = config?.logger ?? console
  logger.log(...logContextId ? [logContextId] : [], ...config?.logTime ? [scaleLogTime()] : [], ...details.map(withoutSecrets))
}

/** What every object of the SDK has: the one configuration, the operation of its connection, and a log. */
export class ScaleSdkComponent {
  logContextId = ''
  config!: ScaleSdkConfig
  operation!: ScaleOperation

  constructor({ config, operation }: { config?: ScaleSdkConfig, operation?: ScaleOperation } = {}) {
    this.setConfig(config)
    this.setOperation(operation)
  }

  setConfig(config?: ScaleSdkConfig) {
    if (config)
      this.config = config
  }

  setOperation(operation?: ScaleOperation) {
    if (operation)
      this.operation = operation
  }

  log(...details: unknown[]) {
    writeScaleLog(this, ...details)
  }
}
