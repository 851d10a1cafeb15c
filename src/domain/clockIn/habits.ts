/** The habits have a numbering of their own: their types are no record kinds. */
export const habits = [
  { type: 1, text: '规律起床', icon: 'icon_clock_in_one.png' },
  { type: 2, text: '每天喝水', icon: 'icon_clock_in_two.png' },
  { type: 3, text: '今日饮食', icon: 'icon_clock_in_three.png' },
  { type: 4, text: '步行', icon: 'icon_clock_in_four.png' },
  { type: 5, text: '呼吸训练', icon: 'icon_clock_in_five.png' },
  { type: 6, text: '睡眠', icon: 'icon_clock_in_six.png' },
]

export interface HabitClockSummary {
  count?: number | null
  step?: number | null
  /** The habits that are done. */
  clockIn?: { type: number }[] | null
}
