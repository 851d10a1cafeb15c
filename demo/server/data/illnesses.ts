/** The dictionary of the medical history, in the order in which the form shows it. */
export const illnesses = ([
  [146, '无'],
  [147, '高血压'],
  [148, '糖尿病'],
  [149, '冠心病'],
  [150, '高血脂'],
  [151, '脑卒中'],
  [152, '慢阻肺'],
  [154, '高尿酸血症'],
  [155, '骨质疏松'],
  [156, '慢性肾病'],
  [153, '肿瘤'],
  [157, '其他'],
] as const).map(([id, name]) => ({ id, name, mark: '', status: 0 }))

export function historyNameOf(historyId = '') {
  return illnesses.filter(({ id }) => historyId.split(',').includes(String(id))).map(({ name }) => name).join(',')
}
