const BASE_TAIL = '-0000-1000-8000-00805F9B34FB'

/** The 16-bit part of a UUID, as the log shows it. */
export const shortUuid = (uuid = '') => uuid.slice(4, 8)

/** Only a text of four characters is widened. */
export const fullUuid = (uuid = '') => (uuid.length === 4 ? `0000${uuid}${BASE_TAIL}` : uuid).toUpperCase()

export const ScaleUuid = {
  CURRENT_TIME_SERVICE: fullUuid('1805'),
  CURRENT_TIME: fullUuid('2A2B'),
  USER_DATA_SERVICE: fullUuid('181C'),
  USER_CONTROL_POINT: fullUuid('2A9F'),
  USER_AGE: fullUuid('2A80'),
  USER_BIRTHDAY: fullUuid('2A85'),
  USER_GENDER: fullUuid('2A8C'),
  USER_HEIGHT: fullUuid('2A8E'),
  /** The vendor's own, among the user's data. */
  USER_ALGORITHM: fullUuid('2AFF'),
  WEIGHT_SERVICE: fullUuid('181D'),
  WEIGHT_FEATURE: fullUuid('2A9E'),
  WEIGHT_MEASUREMENT: fullUuid('2A9D'),
  BODY_COMPOSITION_SERVICE: fullUuid('181B'),
  BODY_COMPOSITION_FEATURE: fullUuid('2A9B'),
  BODY_COMPOSITION_MEASUREMENT: fullUuid('2A9C'),
} as const
