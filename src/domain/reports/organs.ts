// The organ clock: each organ owns two hours of the day.
export interface OrganPeriod {
  label: string
  /** Begins the names of its pictures. */
  iconKey: string
  /** Under it a report holds the organ's `model`, and under it with "ListData" the organ's trend. */
  modelKey: string
  timeText: string
}

function period(label: string, iconKey: string, modelKey: string, timeText: string): OrganPeriod {
  return { label, iconKey, modelKey, timeText }
}

/** By organ code, clockwise from the top. */
export const organPeriods = [
  period('心脏', 'xinzang', 'heart', '午时 11:00-13:00'),
  period('小肠', 'xiaochang', 'smallIntestine', '未时 13:00-15:00'),
  period('膀胱', 'pangguang', 'bladder', '申时 15:00-17:00'),
  period('肾', 'shen', 'kidney', '酉时 17:00-19:00'),
  period('心包', 'xinbao', 'pericardium', '戌时 19:00-21:00'),
  period('淋巴', 'linba', 'lymph', '亥时 21:00-23:00'),
  period('胆囊', 'danlang', 'cholecyst', '子时 23:00-01:00'),
  period('肝脏', 'gan', 'liver', '丑时 01:00-03:00'),
  period('肺', 'fei', 'lungs', '寅时 03:00-05:00'),
  period('大肠', 'dachang', 'largeIntestine', '卯时 05:00-07:00'),
  period('胃', 'wei', 'stomach', '辰时 07:00-09:00'),
  period('脾脏', 'pizang', 'spleen', '巳时 09:00-11:00'),
]
