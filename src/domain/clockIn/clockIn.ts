/** One clock-in kind of a person, as it stands today. */
export interface HealthManageItem {
  /** A `RecordType`, or the code of a kind that the user has defined. */
  type: number
  name: string
  /** The newest value: "128/83" for blood pressure, minutes for sleep, "0" or "0/0" when there is none. */
  value: string
  /** Of that value, in seconds. */
  time: number | null
  /** The number of clock-ins; for sleep, the score. */
  times: number
  /** 1 when the kind is clocked in today. */
  status: number
}

/** The card of a clock-in kind, as its user sorts it. */
export interface HealthManageCard {
  /** As `HealthManageItem.type`. */
  cardType: number
  cardName: string
}

export interface HealthManageCards {
  /** On the health tab, in this order. */
  myList?: HealthManageCard[] | null
  /** Those left to choose. */
  otherList?: HealthManageCard[] | null
}
