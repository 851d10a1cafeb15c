/** Invented people. `portrait` names an icon; `fields` are what their introduction lists. */
export const experts = [
  { id: 1, name: '沈怀远', position: '主任医师', portrait: 'man-health-worker-light', job: '从事心血管内科临床工作三十二年，擅长老年高血压与冠心病的长期管理。', fields: ['老年高血压的用药调整', '冠心病的康复与随访', '血脂异常与房颤的管理'] },
  { id: 2, name: '顾清岚', position: '副主任医师', portrait: 'woman-health-worker-light', job: '内分泌学博士，专注糖尿病防治二十年，擅长制订个体化的控糖方案。', fields: ['糖尿病前期的生活干预', '动态血糖报告解读', '高尿酸与骨质疏松'] },
  { id: 3, name: '陆知秋', position: '注册营养师', portrait: 'woman-scientist-light', job: '从事临床营养工作十五年，擅长慢性病人群的膳食搭配与体重管理。', fields: ['少盐少油的家常食谱', '老年人的营养与肌肉', '循序渐进的体重管理'] },
  { id: 4, name: '韩柏舟', position: '康复治疗师', portrait: 'man-health-worker-medium-light', job: '运动康复硕士，长期指导中老年人进行力量训练与防跌倒练习。', fields: ['膝关节与腰背的康复', '平衡与步态训练', '慢性病人群的运动指导'] },
]
