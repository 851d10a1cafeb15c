// What the demo's AI can see in a tongue. The words are everyday ones: people read this about themselves.
import type { AcupointName } from '../reports/acupoints'

/**
 * planFor shows the icon and name in two tables and the use in the second one alone, where the
 * herb at index 1 goes without its text. The use may hold `<br>` for a line break.
 */
type Herb = [icon: string, name: string, use: string]

/**
 * One entry feeds a whole report: reportOn takes the name, score and tongue from it, and planFor
 * turns the rest into blocks of advice.
 */
export interface Constitution {
  name: string
  /** The middle of its risk scores. */
  score: number
  /**
   * Appears twice in a report: beside the risk score, and as the main performance in the plan.
   */
  explanation: string
  /** Colour, coating, shape, quality of the coating, moisture, the veins below. */
  tongue: [string, string, string, string, string, string]
  /**
   * reportOn joins this with `pathology` into a single text, each part under its own heading.
   */
  description: string
  pathology: string
  /** Some are none of the six organs that the report draws. */
  locations: string[]
  /**
   * Each entry becomes a paragraph of its own. An empty list would leave that block of the plan
   * empty.
   */
  causes: string[]
  /**
   * Sent as one string joined with commas, so an entry must not contain an ASCII comma itself.
   * Their number also picks the book named under the recipe: three diseases give index 0 of
   * SOURCES, a single one gives index 1.
   */
  diseases: string[]
  /**
   * A paragraph ahead of the two herb tables, sent with an empty list of items.
   */
  medicine: string
  herbs: Herb[]
  /**
   * Needs at least one entry. planFor takes the first apart from the others to put a paragraph
   * between them, and would read fields of undefined if the list were empty.
   */
  acupoints: AcupointName[]
  eat: string
  avoid: string
  /**
   * `herbs` here is plain text for this one dish and independent of the `herbs` list above. The
   * steps stay a list in the report.
   */
  recipe: { icon: string, name: string, herbs: string, food: string, steps: string[], effect: string }
  /**
   * planFor adds a fixed second paragraph about when to stop.
   */
  exercise: string
  mood: string
}

/**
 * The order matters. The place in the list, counted from 1, is the number of the `cut` picture,
 * and the prepared orders name entries by index: finding 5 is 血瘀质, with pictures numbered 6. A row
 * inserted in the middle would shift both. A further row needs pictures under its own number,
 * since tongueReport may pick it for any new order.
 */
export const constitutions: Constitution[] = [
  {
    name: '平和质',
    score: 22,
    explanation: '精力充沛、睡眠好、胃口正常，约30%的人属于这种体质。',
    tongue: ['淡红舌', '白苔', '胖瘦适中', '薄苔', '润泽', '正常'],
    description: '舌色淡红而有光泽，像刚洗过的桃花。',
    pathology: '气血充足，阴阳平衡，脏腑功能正常。',
    locations: [],
    causes: ['生活有规律，饮食和运动都适度。', '先天禀赋较好。'],
    diseases: ['感冒'],
    medicine: '目前不需要用药，按时体检就好。',
    herbs: [['teacup-without-handle', '枸杞菊花茶', '清肝明目，每天一杯'], ['honey-pot', '蜂蜜', '早晨用温水冲服'], ['chestnut', '红枣', '每天三到五颗']],
    acupoints: ['zusanli', 'neiguan'],
    eat: '五谷杂粮、应季的蔬菜水果',
    avoid: '过饱过饥，太咸太油',
    recipe: { icon: 'steaming-bowl', name: '山药小米粥', herbs: '枸杞5克', food: '山药100克、小米50克', steps: ['山药去皮切块。', '和小米一起煮30分钟。', '加枸杞再煮5分钟。'], effect: '健脾养胃' },
    exercise: '每天快走30分钟，也可以打太极拳。',
    mood: '保持现在的好心情，多和朋友来往。',
  },
  {
    name: '气虚质',
    score: 41,
    explanation: '容易疲乏、气短，说话声音低，稍一活动就出汗。',
    tongue: ['淡白舌', '白苔', '舌边有齿痕', '薄苔', '润泽', '正常'],
    description: '舌色比正常人浅，舌边有牙齿压出的印子。',
    pathology: '脾肺气虚，推动血液的力量不足，舌面得不到充分滋养。',
    locations: ['脾', '肺'],
    causes: ['长期劳累，休息不够。', '吃饭不定时，脾胃受损。'],
    diseases: ['感冒', '胃下垂', '慢性疲劳'],
    medicine: '可以在中医师指导下服用补中益气类的成药。',
    herbs: [['herb', '黄芪', '煮水当茶<br>每次10克'], ['ginger-root', '党参', '炖汤时放几片'], ['mushroom', '茯苓', '煮粥，健脾祛湿']],
    acupoints: ['zusanli', 'neiguan', 'taichong'],
    eat: '山药、红枣、鸡肉、小米',
    avoid: '生萝卜、槟榔，以及生冷的食物',
    recipe: { icon: 'pot-of-food', name: '黄芪炖鸡', herbs: '黄芪15克、红枣5颗', food: '鸡肉250克', steps: ['鸡肉焯水。', '放入砂锅，加黄芪和红枣。', '小火炖1小时，少放盐。'], effect: '补气健脾' },
    exercise: '散步、八段锦，以微微出汗为度，不要大汗淋漓。',
    mood: '少思虑，事情分几天做，不必一天做完。',
  },
  {
    name: '痰湿质',
    score: 52,
    explanation: '体型偏胖、肚子松软，嘴里发黏，早上起来痰多。',
    tongue: ['淡红舌', '白苔', '胖大舌', '腻苔', '水滑', '轻度扩张'],
    description: '舌体胖大，上面像铺了一层湿湿的粉。',
    pathology: '脾的运化变慢，水湿停在体内，日久成痰。',
    locations: ['脾', '胃', '膀胱'],
    causes: ['爱吃甜食和油腻。', '活动少，久坐不动。', '住处潮湿。'],
    diseases: ['高血脂', '高血压', '2型糖尿病'],
    medicine: '可以在中医师指导下服用健脾化痰类的成药。',
    herbs: [['beans', '薏米', '炒过再煮水<br>每天一杯'], ['lemon', '陈皮', '泡茶，理气化痰'], ['lotus', '荷叶', '夏天泡水喝']],
    acupoints: ['fenglong', 'zusanli', 'sanyinjiao'],
    eat: '冬瓜、白萝卜、薏米、赤小豆',
    avoid: '肥肉、甜点、啤酒',
    recipe: { icon: 'bowl-with-spoon', name: '薏米冬瓜汤', herbs: '陈皮3克', food: '冬瓜300克、薏米30克', steps: ['薏米泡2小时。', '先煮薏米40分钟。', '放冬瓜和陈皮，再煮15分钟。'], effect: '健脾利湿' },
    exercise: '每天快走40分钟，每周游泳或骑车两次。',
    mood: '多出门见见朋友，别总待在沙发上。',
  },
  {
    name: '阴虚质',
    score: 58,
    explanation: '手心脚心发热、口干，夜里容易醒，大便偏干。',
    tongue: ['红舌', '黄苔', '舌面有裂纹', '少苔', '干燥', '正常'],
    description: '舌色偏红，舌苔少，中间有几道裂纹。',
    pathology: '体内津液不足，虚火上升，熏蒸舌面。',
    locations: ['心', '肾', '肺'],
    causes: ['经常熬夜。', '爱吃辛辣、烧烤。', '年纪增长，津液渐少。'],
    diseases: ['失眠', '便秘', '干眼'],
    medicine: '可以在中医师指导下服用滋阴降火类的成药。',
    herbs: [['lotus', '百合', '煮粥或炖汤'], ['pear', '雪梨', '隔水蒸熟吃<br>润肺止咳'], ['teacup-without-handle', '麦冬', '泡茶，每次6克']],
    acupoints: ['sanyinjiao', 'yongquan', 'shenmen'],
    eat: '银耳、百合、鸭肉、豆腐',
    avoid: '辣椒、羊肉、油炸食物',
    recipe: { icon: 'pear', name: '银耳雪梨羹', herbs: '百合10克', food: '银耳半朵、雪梨1个', steps: ['银耳泡发撕小。', '小火煮1小时。', '放雪梨和百合，再煮20分钟。'], effect: '滋阴润燥' },
    exercise: '选早晚凉快时散步，出汗后及时喝水。',
    mood: '睡前一小时放下手机，听听慢一点的音乐。',
  },
  {
    name: '阳虚质',
    score: 63,
    explanation: '怕冷、手脚凉，吃了凉的就肚子不舒服，夜尿多。',
    tongue: ['淡白舌', '白苔', '胖嫩舌', '滑苔', '水滑', '轻度扩张'],
    description: '舌色淡白，舌体胖嫩，舌面水多。',
    pathology: '阳气不足，不能温化水液，水湿上泛到舌面。',
    locations: ['肾', '脾', '膀胱'],
    causes: ['常吃生冷，夏天久吹空调。', '年纪增长，阳气渐衰。'],
    diseases: ['关节炎', '慢性腹泻', '水肿'],
    medicine: '可以在中医师指导下服用温补肾阳类的成药。',
    herbs: [['ginger-root', '生姜', '早晨切两片<br>泡红糖水'], ['chestnut', '核桃', '每天两个'], ['wood', '肉桂', '炖肉时放一小块']],
    acupoints: ['zusanli', 'yongquan', 'sanyinjiao'],
    eat: '羊肉、韭菜、核桃、桂圆',
    avoid: '冷饮、西瓜、苦瓜',
    recipe: { icon: 'pot-of-food', name: '当归生姜羊肉汤', herbs: '当归10克、生姜30克', food: '羊肉500克', steps: ['羊肉焯水去腥。', '和当归、生姜一起小火炖2小时。', '出锅前加少许盐。'], effect: '温中补虚' },
    exercise: '晴天上午多晒背，做些慢跑、踢毽子这样的活动。',
    mood: '多晒太阳，多听欢快的曲子。',
  },
  {
    name: '血瘀质',
    score: 74,
    explanation: '面色偏暗、皮肤容易青紫，有时胸口或关节刺痛。',
    tongue: ['紫暗舌', '白苔', '舌上有瘀点', '薄苔', '润泽', '迂曲增粗'],
    description: '舌色发紫，舌边有暗色的小点，舌下的青筋又粗又弯。',
    pathology: '血行不畅，瘀在脉络里，舌色因此发暗。',
    locations: ['心', '肝'],
    causes: ['长期久坐，血流缓慢。', '心情压抑，气滞则血瘀。', '受寒后血脉收缩。'],
    diseases: ['冠心病', '脑卒中', '静脉曲张'],
    medicine: '请先到医院查心电图和血脂。正在服用抗凝药的人，不要自行加用活血的药。',
    herbs: [['rosette', '丹参', '遵医嘱服用'], ['cherries', '山楂', '饭后泡水<br>胃酸多的人少喝'], ['hibiscus', '玫瑰花', '每次3朵泡茶']],
    acupoints: ['neiguan', 'taichong', 'sanyinjiao'],
    eat: '黑木耳、洋葱、山楂、深海鱼',
    avoid: '肥肉、奶油，以及冷饮',
    recipe: { icon: 'steaming-bowl', name: '木耳洋葱炒蛋', herbs: '山楂5克', food: '木耳100克、洋葱半个、鸡蛋2个', steps: ['木耳泡发焯水。', '鸡蛋先炒熟盛出。', '炒香洋葱和木耳，再放回鸡蛋。'], effect: '活血通络' },
    exercise: '每坐一小时起来走5分钟，每天做一遍伸展操。',
    mood: '有心事就和家人说说，不要闷着。',
  },
]
