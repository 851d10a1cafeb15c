import { MovementState } from '@/domain/care/bodyData'
import { colors } from '@/theme'

export const MOVEMENTS = [
  { state: MovementState.Nobody, label: '无人', color: colors.movement.nobody },
  { state: MovementState.Slight, label: '轻微活动', color: colors.movement.slight },
  { state: MovementState.Frequent, label: '频繁活动', color: colors.movement.frequent },
  { state: MovementState.Still, label: '静卧', color: colors.movement.still },
]

export const movementColor = (state?: MovementState) => MOVEMENTS.find(look => look.state === state)?.color ?? colors.movement.other
