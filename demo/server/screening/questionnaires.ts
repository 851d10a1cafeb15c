import type { CancerQuestion, CancerQuestionnaire, QuestionOption } from '@/domain/screening/questionnaire'
import { QuestionType } from '@/domain/screening/questionnaire'

type Question = [titleSort: number, question: string, typeId: number, options: Partial<QuestionOption>[]]

const yesNo = (titleSort: number, question: string): Question => [titleSort, question, QuestionType.Switch, []]

/** Each field is its label and its unit; a question's only field needs no label of its own. */
function texts(titleSort: number, question: string, ...fields: [label: string, end: string][]): Question {
  return [titleSort, question, QuestionType.Text, fields.map(([label, end]) => ({ label: label || question, value: '', end }))]
}

/** '吸烟 > 10,11' shows the questions 10 and 11 when it is chosen; '不吸烟 < 10,11' says that it hides them. */
function choice(typeId: number) {
  return (titleSort: number, question: string, ...options: string[]): Question => [titleSort, question, typeId, options.map((option, index) => {
    const [label, governed] = option.split(/ [<>] /)
    const value = String.fromCharCode(65 + index)
    return { label, value, logic: governed ? { from: value, type: option.includes('>') ? '1' : '0', value: governed } : null }
  })]
}

const one = choice(QuestionType.Single)
const many = choice(QuestionType.Multiple)

const aboutYou: Question[] = [
  texts(1, '性别：', ['', '']),
  texts(2, '您的年龄', ['', '岁']),
  texts(3, '您的身高和体重', ['身高', 'cm'], ['体重', 'kg']),
  one(4, '您做得最久的工作是哪一类？', '办公室', '工厂或工地', '务农', '其他'),
  yesNo(5, '工作中长期接触过石棉、油漆或粉尘'),
  yesNo(6, '最近半年没有刻意减肥，体重却少了5公斤以上'),
  one(7, '您上一次全面体检是什么时候？', '一年以内', '一到三年', '三年以前或没做过'),
]

const short: Question[] = [
  ...aboutYou,
  many(8, '医生说过您有这些病吗？（可多选）', '慢性肝炎或肝硬化 > 17,18', '胃溃疡或萎缩性胃炎', '肠息肉', '都没有'),
  texts(17, '肝病是哪一年查出来的？', ['', '年']),
  one(18, '肝病现在还在治疗吗？', '一直在治疗', '停了', '没治疗过'),
  one(9, '您吸烟吗？', '从不吸烟 < 10,11,12', '现在还吸 > 10,11', '已经戒了 > 12'),
  texts(10, '您吸烟多少年了？', ['', '年']),
  texts(11, '平均每天吸多少支？', ['', '支']),
  texts(12, '您戒烟多少年了？', ['', '年']),
  one(13, '您喝酒吗？', '不喝或很少喝', '每周都喝 > 14,15,16'),
  texts(14, '每周喝几次？', ['', '次']),
  texts(15, '每次喝多少？', ['白酒', '两'], ['啤酒', '瓶']),
  texts(16, '这样喝了多少年？', ['', '年']),
  one(19, '您常吃腌制、熏烤的食物吗？', '几乎不吃', '每周一两次', '几乎每天'),
  one(20, '您每天吃多少蔬菜水果？', '一斤以上', '半斤左右', '很少'),
  one(21, '您查过幽门螺杆菌吗？', '查过，没有感染', '查过，有感染', '没查过'),
  many(22, '最近三个月有过这些不舒服吗？（可多选）', '咳嗽超过三周', '吞咽困难', '大便带血', '身上摸到肿块', '都没有'),
  one(23, '直系亲属中有人患过癌症吗？', '没有', '有一位', '有两位或更多', '不清楚'),
  one(24, '您平时睡得怎么样？', '很好', '一般', '经常失眠'),
  // The app leaves these three out for women.
  one(27, '您夜里要起来小便几次？', '不超过一次', '两次', '三次或更多'),
  yesNo(28, '小便费力，尿线变细'),
  one(29, '您查过前列腺特异性抗原（PSA）吗？', '查过，正常', '查过，偏高', '没查过'),
]

/** The app hides what follows a question until its answer shows it. */
function family(titleSort: number, who: string): Question[] {
  return [
    one(titleSort, `您的${who}中有人患过癌症吗？`, '没有', `有 > ${titleSort + 1}`, '不清楚'),
    texts(titleSort + 1, `${who}患的是什么癌？多大年纪查出来的？`, ['癌症', ''], ['年龄', '岁']),
  ]
}

const full: Question[] = [
  ...aboutYou,
  one(8, '您的最高学历是？', '小学及以下', '初中或高中', '大专及以上'),
  one(9, '您吸烟吗？', '从不吸烟', '现在还吸，或已经戒了 > 10,11'),
  texts(10, '您一共吸了多少年？', ['', '年']),
  texts(11, '平均每天吸多少支？', ['', '支']),
  one(12, '家里或单位有人在您旁边吸烟吗？', '没有', '有 > 13,14'),
  texts(13, '每周有几天会吸到二手烟？', ['', '天']),
  texts(14, '这样多少年了？', ['', '年']),
  one(15, '您喝酒吗？', '不喝或很少喝', '每周都喝 > 16'),
  texts(16, '每次喝多少？', ['白酒', '两'], ['啤酒', '瓶']),
  one(17, '您爱喝很烫的水或茶吗？', '不爱', '爱 > 18'),
  texts(18, '每天喝几杯？', ['', '杯']),
  one(19, '您常吃腌制、熏烤的食物吗？', '几乎不吃', '每周一两次', '几乎每天'),
  one(20, '您每天吃多少蔬菜？', '一斤以上', '半斤左右', '很少'),
  one(21, '您每天吃多少水果？', '半斤以上', '一个左右', '很少'),
  one(22, '您每周运动几次？（每次30分钟以上）', '三次以上', '一两次', '几乎不运动'),
  one(23, '您平时睡得怎么样？', '很好', '一般', '经常失眠'),
  yesNo(24, '最近一年遇到过让您很难过的大事'),
  one(25, '下面的问题，请按您的情况选择', '我是男士 > 26,27,28,29', '我是女士 > 31,32,33,34,35'),
  one(26, '您夜里要起来小便几次？', '不超过一次', '两次', '三次或更多'),
  yesNo(27, '小便费力，尿线变细'),
  one(28, '您查过前列腺特异性抗原（PSA）吗？', '查过，正常', '查过，偏高', '没查过'),
  one(29, '医生说过您前列腺增生吗？', '没有', '说过'),
  texts(31, '您第一次来月经和绝经时多大？', ['初潮', '岁'], ['绝经', '岁']),
  texts(32, '您生过几个孩子？', ['', '个']),
  one(33, '您喂过母乳吗？', '喂过', '没喂过'),
  one(34, '您做过乳腺检查吗？', '做过，正常', '做过，有结节', '没做过'),
  one(35, '您做过宫颈癌筛查吗？', '做过，正常', '做过，有异常', '没做过'),
  many(40, '医生说过您有这些病吗？（可多选）', '慢性肝炎或肝硬化 > 80,81', '胃溃疡或萎缩性胃炎', '肠息肉', '肺结核', '糖尿病', '都没有'),
  texts(80, '肝病是哪一年查出来的？', ['', '年']),
  one(81, '肝病现在还在治疗吗？', '一直在治疗', '停了', '没治疗过'),
  ...family(67, '父母'),
  ...family(69, '兄弟姐妹'),
  ...family(71, '子女'),
  ...family(73, '祖父母和外祖父母'),
  one(84, '您做过胃镜吗？', '没做过', '做过 > 85'),
  one(85, '胃镜的结果是？', '正常', '胃炎或溃疡', '有息肉'),
  one(89, '您做过肠镜吗？', '没做过', '做过 > 90'),
  one(90, '肠镜的结果是？', '正常', '有息肉，已切除', '有息肉，没切除'),
  one(91, '您做过胸部CT吗？', '没做过', '做过 > 92'),
  one(92, 'CT的结果是？', '正常', '有结节'),
  one(93, '您查过幽门螺杆菌吗？', '没查过', '查过 > 94'),
  one(94, '幽门螺杆菌的结果是？', '没有感染', '有感染，已治疗', '有感染，没治疗'),
  one(95, '您长期吃什么药吗？', '不吃', '吃 > 96'),
  texts(96, '请写下药名', ['', '']),
  many(97, '最近三个月有过这些不舒服吗？（可多选）', '咳嗽超过三周', '痰里带血', '吞咽困难', '大便带血', '身上摸到肿块', '都没有'),
]

function questionnaire(directoryId: number, title: string, questions: Question[]): CancerQuestionnaire {
  return {
    title,
    questionList: questions.map(([titleSort, question, typeId, options], index): CancerQuestion =>
      ({ id: directoryId * 1000 + titleSort, typeId, question, topicSort: index + 1, titleSort, directoryId, descAnswer: JSON.stringify(options) })),
  }
}

export const questionnaires = [questionnaire(61, '防癌风险评估问卷(简版)', short), questionnaire(62, '防癌风险评估问卷(完整版)', full)]
