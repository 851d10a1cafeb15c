export interface Explanation {
  title?: string
  parts: { heading: string, lines: string[] }[]
}

const apnoea: Explanation = {
  title: '睡眠呼吸暂停检测',
  parts: [
    {
      heading: '1.关于睡眠呼吸暂停检测',
      lines: [
        '睡眠呼吸暂停是指睡眠中上气道完全或部分阻塞，和（或）呼吸中枢驱动减弱，导致呼吸反复停顿。',
        '它会引起慢性间歇性缺氧、反复微觉醒和睡眠结构紊乱，使人白天嗜睡、记忆力下降，并可能造成自主神经功能紊乱。',
      ],
    },
    {
      heading: '2.测量结果',
      lines: [
        '呼吸暂停低通气指数（AHI）是指平均每小时睡眠中呼吸暂停和低通气的次数，是判断睡眠呼吸暂停及其程度的主要依据。',
        '未见异常：AHI<5',
        '疑似轻度：5≤AHI<15',
        '疑似中度：15<AHI≤30',
        '疑似重度：AHI>30',
        '以上内容参考睡眠呼吸暂停与心血管疾病专家共识，以及成人阻塞性睡眠呼吸暂停低通气综合征基层诊疗指南。',
      ],
    },
  ],
}

const arrhythmia = {
  heading: '1. 关于心律失常',
  lines: [
    '心律失常是指心脏传导系统异常引起的心跳不规则、过快或过慢，房颤和早搏是其中常见的类型。',
    '脉搏波分析在安静状态下采集光电容积脉搏波（PPG）信号，分析一段时间内的心律，从中识别房颤和早搏事件。',
  ],
}

const fibrillation = {
  heading: '1.1. 关于房颤',
  lines: [
    '房颤是最常见的心律失常之一，可能出现心悸、气短、乏力或胸部不适，也可能没有任何症状。',
    '房颤会增加中风、血栓和心力衰竭的风险。及早筛查和治疗很有意义，经过规范治疗，患者同样可以正常生活。',
  ],
}

const prematureBeats = {
  heading: '1.2. 关于早搏',
  lines: [
    '早搏是最常见的心律失常之一，有的人毫无察觉，有的人会感到心悸。心脏病患者和健康人都可能出现早搏。',
    '频发房性早搏会增加发生房颤的风险，因此及早筛查很有意义。频繁的早搏会使心脏的排血量减少，可能引起乏力、头晕和胸闷。',
  ],
}

/** By the `descType` of the page's address: 1 is the breath, 2 the pulse. */
export function explanationOf(descType?: string): Explanation {
  if (descType === '1')
    return apnoea
  return { parts: [arrhythmia, fibrillation, ...descType === '2' ? [prematureBeats] : []] }
}
