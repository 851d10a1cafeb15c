/** The parts of a report, under two tabs. */
export const reportTabs = [
  {
    key: 'data',
    label: '数据解读',
    children: [{ key: 'organ', label: '器官分析' }, { key: 'sleepAna', label: '睡眠分析' }, { key: 'sportAna', label: '运动分析' }, { key: 'physio', label: '生理指标' }],
  },
  {
    key: 'advice',
    label: '健康建议',
    children: [{ key: 'diet', label: '饮食' }, { key: 'tcm', label: '经络' }, { key: 'sleep', label: '睡眠' }, { key: 'exercise', label: '运动' }, { key: 'nutrition', label: '营养' }],
  },
]

/** Where a mark of the assessment leads, by its `type`. */
export const TAG_SECTION_MAP: Record<string, string | undefined> = { organ: 'organ', sleep: 'sleepAna', step: 'sportAna', indicator: 'physio' }

/** The places of a section's tab and chip. */
export function placeOfSection(tabKey: string, sectionKey: string | undefined) {
  const main = reportTabs.findIndex(({ key }) => key === tabKey)
  const sub = reportTabs[main]?.children.findIndex(({ key }) => key === sectionKey) ?? -1
  return sub < 0 ? undefined : { main, sub }
}
