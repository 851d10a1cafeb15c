// Where the reports advise to press.
import type { AcupointDetail } from '@/domain/reports/healthAdvice'
import { prose } from '../data/prose'
import { acupointPicture } from '../pictures/address'

interface Acupoint extends AcupointDetail {
  id: number
  name: string
  imageUrl: string
}

/**
 * Only the location passes through `prose`, as it is written in marked lines; the function text is
 * stored as it stands.
 */
function acupoint(id: number, name: string, key: string, functionText: string, location: string): Acupoint {
  return { id, name, imageUrl: acupointPicture(key), functionText, location: prose(location) }
}

/**
 * Explains the finger widths used as a measure, and so closes just those locations that give a
 * distance in 寸. The leading mark needs a line of its own.
 */
const FINGERS = '> 自己的食指到小指并拢，四指的宽度是3寸；拇指的宽度是1寸。'

/**
 * The keys are what the advice refers to, while the numbers go out as ids and must stay unique.
 * `yongquan` is called for by a poor sleep score alone, not by a metric.
 */
export const acupoints = {
  neiguan: acupoint(1, '内关', 'neiguan', '宁心安神、和胃止呕，心慌、胸闷、晕车时都可以按。', `
    前臂内侧，手腕横纹的中点往上2寸，在两根筋之间。
    + 手心朝上，微微握拳，就能看到两根筋。
    + 用拇指按揉，有酸胀感就好。每次2分钟，左右手各一次。
    ${FINGERS}`),
  zusanli: acupoint(2, '足三里', 'zusanli', '健脾和胃、增强体力，是常用的保健穴位。', `
    小腿外侧，膝盖外侧的凹陷往下3寸，离小腿骨一横指。
    + 坐下，膝盖弯成直角。
    + 用拇指用力按揉，每次3分钟，饭后一小时再按。
    ${FINGERS}`),
  taichong: acupoint(3, '太冲', 'taichong', '平肝降火，着急上火、头胀的时候按一按。', `
    脚背上，大脚趾和二脚趾之间的缝往上推，推到骨头前的凹陷处。
    + 洗脚后按最合适。
    + 从凹陷处往脚趾方向推揉，每只脚2分钟。`),
  sanyinjiao: acupoint(4, '三阴交', 'sanyinjiao', '健脾、补肝、益肾，帮助睡眠。怀孕时不要按。', `
    小腿内侧，内脚踝尖往上3寸，小腿骨的后缘。
    + 坐着把脚搭在另一条腿上。
    + 用拇指按揉，每次3分钟。
    ${FINGERS}`),
  yongquan: acupoint(5, '涌泉', 'yongquan', '引火下行、安神助眠，睡前搓一搓，脚也暖和。', `
    脚底前三分之一处，脚趾弯起来时最凹的地方。
    + 睡前用温水泡脚15分钟。
    + 用掌心来回搓脚底，搓到发热为止。`),
  shenmen: acupoint(6, '神门', 'shenmen', '养心安神，躺下睡不着、容易醒的时候按。', `
    手腕横纹上，靠小指一侧的凹陷处。
    + 手心朝上，用另一只手的拇指按住。
    + 轻轻按揉，每次2分钟，左右手各一次。`),
  fenglong: acupoint(7, '丰隆', 'fenglong', '健脾化痰，体型偏胖、痰多的人可以常按。', `
    小腿外侧，外脚踝尖往上8寸，大约在小腿的正中，离小腿骨两横指。
    + 坐下放松小腿。
    + 用指关节按揉，每次3分钟。
    ${FINGERS}`),
  lieque: acupoint(8, '列缺', 'lieque', '宣肺止咳，感冒、咳嗽、脖子僵硬时都可以按。', `
    手腕上方，拇指一侧。两手虎口交叉，食指尖按到的凹陷处就是。
    + 用食指尖按压，有酸胀感就好。
    + 每次2分钟，左右手各一次。`),
}

/**
 * Taken from the keys, so renaming a point breaks the build wherever the advice still uses the old
 * name.
 */
export type AcupointName = keyof typeof acupoints
