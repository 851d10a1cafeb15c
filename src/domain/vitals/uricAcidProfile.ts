/** What a person's uric-acid estimates take into account besides his watch. */
export interface UricAcidProfile {
  /** In cm and kg. */
  height?: string | number | null
  weight?: string | number | null
  smokeState?: number | null
  drinkState?: number | null
}

/** `value` is the code of the answer: 2 often, 1 sometimes, 0 never. */
export interface HabitOption {
  value: number
  title: string
  description?: string
}

export const smokingOptions: HabitOption[] = [
  { value: 2, title: '经常吸烟', description: '每天吸卷烟1支以上，连续或累计6个月' },
  { value: 1, title: '偶尔吸烟', description: '每周吸卷烟超过4次，但平均每天不足1支' },
  { value: 0, title: '不吸烟' },
]

export const drinkingOptions: HabitOption[] = [
  { value: 2, title: '经常饮酒', description: '每周饮酒频率大于等于3次' },
  { value: 1, title: '偶尔饮酒', description: '每周大于等于1次，小于等于3次' },
  { value: 0, title: '不饮酒', description: '饮酒频率每30天小于等于1次' },
]
