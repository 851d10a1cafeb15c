/*
 * Sends well-formed answers through the repair rules and checks that nothing a reader would notice
 * has changed. The first test compares the lines before and after the repair. The second cuts each
 * answer at random places, joins the pieces with appendAnswerChunk and wants the same HTML as for
 * the uncut text. A rule that takes an ordinary hyphen, number or pipe for damage fails in the
 * first, and a joint that loses or adds something visible fails in the second.
 */
import { expect, it } from 'vitest'
import { answerTo, QUICK_QUESTIONS } from '~demo/server/aiButler/answers'
import { FATHER, personById } from '~demo/server/data/people'
import { randomFor } from '~demo/server/data/random'
import { appendAnswerChunk } from './assembly'
import { renderReplyHtml } from './render'
import { normalizeAnswerMarkdown, prepareAnswerMarkdown } from './repair'

/** As the model writes them when nothing has gone wrong. */
const ANSWERS = [
  '1. 每日饮水1500-2000毫升，少量多次。\n2. 成人每日食盐摄入量5克以内，少吃腌制食品。\n3. 空腹血糖3.9-6.1为正常范围，超过7.0请就医。',
  '请勿自行停药-换药，也不要随意加量。',
  '周一-周五每天散步半小时，周六-周日休息。',
  '常用的降压药有肾素-血管紧张素系统抑制剂、β-受体阻滞剂和钙通道阻滞剂。',
  '您提到的症状和下丘脑-垂体-肾上腺轴有关，建议查一查皮质醇。',
  '1. 周一-周五早睡，周末也不要熬夜。\n2. 使用肾素-血管紧张素系统抑制剂期间，每三个月复查一次血钾。',
  '1. 高血压患者每天食盐不超过5克，少吃咸菜。\n2. 老年人每周运动3-5次，每次30分钟左右。\n3. 肥胖人群您可以先从少喝甜饮料开始做起。',
  '1. 控制体重，BMI保持在18.5-23.9之间。\n2. 测量体脂率 HRV和静息心率，每周各一次。\n3. 低密度脂蛋白LDL-C低于2.6mmol/L。',
  '### 1. 了解您的BMI指数和腰围\n\nBMI等于体重除以身高的平方。\n\n### 2. 晚餐\n\n清淡为主。',
  '### 1. 早餐\n燕麦牛奶\n一个鸡蛋\n\n### 2. 午餐\n杂粮饭配青菜',
  '## 一、总体评价\n\n良好\n\n## 二、建议\n\n继续保持。',
  '您家里有人得过糖尿病吗？一、二级亲属患病会增加您的风险；三、四代以内的情况也可以告诉医生。',
  '请在下周二，一定要空腹来抽血。每周三、一早测体重。',
  '脉压差 = 收缩压（高压） - 舒张压（低压），正常为30-40毫米汞柱。',
  '**早餐**- 燕麦粥配鸡蛋\n**午餐** - 杂粮饭配青菜\n**晚餐** - 清蒸鱼（少油） - 八分饱',
  '- 散步 - 每天半小时\n- 太极 - 每周三次\n- 游泳 - 量力而行',
  '- 早餐：\n  - 燕麦粥\n  - 鸡蛋1个\n- 午餐：\n  - 杂粮饭',
  '1. 饮食\n   - 少盐少油\n   - 多吃蔬菜\n2. 运动\n   - 每周5次\n   - 每次30分钟',
  'T值的含义：\n- -1.0以上：正常\n- -2.5到-1.0：骨量减少\n\n室外-5℃以下时请不要晨练，体感温度：-10℃。',
  '-10℃以下的天气不要晨练。\n-2.5以下为骨质疏松。',
  '| 时间 | 血压 | 评价 |\n|---|---|---|\n| 06-12 | 128/82 - 正常 | 周一-周三 |\n| 06-13 | 142/90 | 偏高 |\n\n表中（早晨）的数值请以第二次为准。',
  '**建议：** 清淡饮食。\n\n**注意：** 血压高于180/110时请马上就医，不要等到第2天。',
  '> 温馨提示：以上内容仅供参考。\n\n如有胸闷、胸痛，请拨打120。',
  '请到门诊3#楼2层取药，取药号为A-12，电话010-12345678。',
  '维生素B12、Omega-3脂肪酸和辅酶Q10都可以从食物中获得。维生素 D 每天 400-800 IU 就够了。',
  '您的睡眠得分为85分，其中深睡1小时20分，占22%。血氧在95%-99%之间，夜间最低SpO2为93%。',
  '血压：128/82 - ✅ 正常\n心率：75次/分 - ✅ 正常\n血糖：7.8 - ⚠️ 偏高',
  '✅ 每天吃早餐\n⚠️ 不要空腹喝浓茶\n💡 小贴士：饭后半小时再散步',
  '糖化血红蛋白控制在7. 老年人可以放宽到8. 请以医生的意见为准。',
  '服药时间：早上7:00-8:00，晚上19:00-20:00，两次间隔12小时。复查日期是2026-07-15。',
  '第一，按时服药；第二，定期复查；第三，保持心情舒畅。',
  '**1. 按时服药**\n\n每天固定时间服用。\n\n**2. 定期复查**\n\n每3个月一次。',
  '一、控制饮食\n\n主食粗细搭配，每餐一拳头大小。\n\n二、适量运动\n\n饭后1小时快走，心率以（220-年龄）×60%-70%为宜。',
  '甲状腺功能（TSH-FT4）检查前不需要空腹-但最好在上午抽血。',
  '如果您在服用他汀类药物，出现肌肉酸痛…请及时复诊。2周后复查肝功能，1-2个月后复查血脂。',
  '总胆固醇 5.8 mmol/L（参考值 < 5.2）- 偏高\n尿蛋白（-）、Rh(-)、表面抗体(+)，收缩压|舒张压|脉压差三项正常。',
  '1. **控制饮食**：每天盐<5克，油25-30克。\n2. **适量运动**：心率=(220-年龄)×60%~70%。\n3. **按时服药**：不要漏服-补服。',
  '您可以这样安排一天：\n\n**早晨 7:00** - 起床喝温水200ml\n**上午 9:00-10:00** - 散步\n\n---\n\n以上内容仅供参考。',
  '*请整片吞服，不要掰开。* 漏服时：*想起来就补服。* 不要加量。\n\n*以上内容仅供参考。*\n\n祝您健康！',
  '**一、饮食**：少盐少油。\n**二、运动：** 每天快走30分钟。',
  '**早餐** 7:00 | **午餐** 12:00 | **晚餐** 18:00\n高压 128 | 低压 82 | 脉搏 72 | 体温 36.5',
  '可以，原因有三：一、您的血压稳定；二、没有胸痛；三、医生同意。',
  '尿蛋白：- 尿糖：- 比重：1.020\nPRO：- GLU：- KET：- 均为阴性。\n**表面抗原**：- **表面抗体**：+\n白细胞- 蛋白- 潜血+',
  '您的尿常规：\n尿蛋白：-\n尿糖：-\n\n1. 隐血：-\n2. 胆红素：-',
  'You may have type 1. Please see a doctor.\n\n1. Walk daily.\n2. Drink water.',
  '参考资料：https://example.com/a-b/2026-06-17?x=1#top',
]

/**
 * The same two steps in the same order as splitThinkBlocks takes for a reply. Change them
 * together, or these tests will check another path than the one answers take.
 */
const repair = (text: string) => normalizeAnswerMarkdown(prepareAnswerMarkdown(text))

/** The lines of an answer without its heading marks and blank lines. */
const linesOf = (text: string) => text.split('\n').map(line => line.replace(/^#+ /, '').trimEnd()).filter(Boolean)

it.each(ANSWERS)('comes out as it went in: %j', (answer) => {
  // Both sides go through linesOf, so a rule may add blank lines, heading marks or blanks at a
  // line's end. A changed indent, a lost character or two joined lines still fail.
  expect(linesOf(repair(answer))).toEqual(linesOf(answer))
})

/** An item may stand in a paragraph of its own or not. */
const shown = (text: string) => renderReplyHtml(repair(text)).replace(/(<li>)<p>|<\/p>\s*(<\/li>)/g, '$1$2')

/**
 * Stands outside ANSWERS because it takes part in the piecewise test alone: nothing here promises
 * that its lines leave the repair unchanged.
 */
const BOLD_TITLES = '**一、饮食**\n\n1. 少盐\n2. 少油\n\n**二、运动**\n\n每天快走。'

/**
 * Keeps what follows the last closing tag. Without such a tag, split returns the whole answer as
 * its one element, so pop always finds something.
 */
const demoAnswers = QUICK_QUESTIONS.map(question => answerTo(question, personById(FATHER)).split('</think>').pop()!)

it.each([...ANSWERS, BOLD_TITLES, ...demoAnswers])('comes in piece by piece as if at once: %j', (answer) => {
  const whole = shown(answer)
  // Later runs allow longer pieces. In run 0 both bounds are 1, so each piece is a single UTF-16
  // unit and an emoji such as 💡 arrives in two halves.
  for (let run = 0; run < 12; run++) {
    const random = randomFor('pieces', answer, run)
    let buffer = ''
    for (let at = 0; at < answer.length;) {
      // The end may lie beyond the answer. The slice then stops at the last character and the loop
      // ends.
      const end = at + random.between(1, run + 1)
      buffer = appendAnswerChunk(buffer, { answer: answer.slice(at, end) })
      at = end
    }
    // Compares the HTML and not the buffer, since joining may put in blank lines that make no
    // difference once rendered.
    expect(shown(buffer)).toBe(whole)
  }
})
