/*
 * Lets the simulated town's drawing serve as the map's ground.
 */
import type * as Real from '@/platform/mapGround'
import { drawTown } from '../town/drawing'

export const drawGround: typeof Real.drawGround = drawTown
