import { ScaleBiz } from '../business/ScaleBiz'
import { ScaleProtocolBase } from './ScaleProtocolBase'

/** What every family of scales is derived from. */
export class ScaleProtocol extends ScaleProtocolBase {
  /** Made by `prepare`. */
  scaleBizImp!: ScaleBiz

  instanceScaleBiz() {
    this.scaleBizImp = new ScaleBiz(this)
  }
}
