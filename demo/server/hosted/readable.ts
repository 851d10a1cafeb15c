/*
 * Holds the health articles that the app opens by name, as ready documents made once when the
 * module loads. `index.ts` gives each an address from its key. One article exists twice: the
 * second copy ends with two buttons and a script that post messages to the framing app, one
 * message being sent as soon as the page opens. That script takes `userId` from the query and
 * falls back to `FATHER` when it is missing, 0 or not a number. The buttons may stand before the
 * script, because their handlers look up `tell` and `userId` only when clicked.
 */
import type { HostedPageName } from './address'
import type { Document } from './layout'
import { FATHER } from '../data/people'
import { prose } from '../data/prose'

/** What the platform's script for hosted pages does in a browser. The page may be given a `userId` in its query. */
const TALKS_TO_THE_APP = `
  <button class="button" onclick="tell({ action: 'goToWeight', userId })">查看我的体重记录</button>
  <button class="button soft" onclick="tell({ action: 'closePage' })">看完了，返回</button>
  <script>
    const userId = Number(new URLSearchParams(location.search).get('userId')) || ${FATHER}
    const tell = arg => parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'postMessage', arg } }, '*')
    tell({ action: 'log', payload: '体重管理营页面已打开' })
  </script>`

/**
 * Kept apart from the record because two entries use it. A change to its text shows up in both
 * `weight-guide` and `weight-camp`. `Required` makes the banner obligatory, so the title of a
 * readable page stands in its picture.
 */
const weightGuide: Required<Document> = {
  title: '体重管理营',
  banner: { icon: 'body-scale', subtitle: '慢慢减，才减得稳' },
  body: prose(`
    超重的人在半年里减去体重的 5% 至 10%，血压、血糖和血脂往往都会跟着改善。
    # 从三件事做起
    + 每周固定一天，早起排便后称体重。
    + 每餐先吃蔬菜和肉蛋豆，再吃主食，七八分饱就停。
    + 每周快走五次，再做两次力量练习。
    > 老年人不宜过瘦。没有刻意减重却明显消瘦，请及时就医。`),
}

/**
 * The `Record` type ties this to `HostedPageName`: a new name does not compile until it has a page
 * here, and a page under an unlisted name is refused too. That way `hostedPage` cannot build an
 * address without a document behind it. Renaming a key changes the page's address.
 */
export const readablePages: Record<HostedPageName, Required<Document>> = {
  'salt-week': {
    title: '七天减盐计划',
    banner: { icon: 'salt', subtitle: '每天一小步，口味淡下来' },
    body: prose(`
      成年人每天吃盐不宜超过 5 克。味觉需要几周才能适应，所以不必一步到位，先从这七天开始。
      | 日子 | 今天只做一件事
      | 第一天 | 换上限盐勺，看看全家一天用了多少
      | 第二天 | 把咸菜、腐乳撤下餐桌
      | 第三天 | 用葱、姜、蒜、醋代替一半酱油
      | 第四天 | 菜快出锅时再放盐
      | 第五天 | 买东西先看营养成分表里的“钠”
      | 第六天 | 不喝菜汤，不用汤汁拌饭
      | 第七天 | 在外吃饭，说一句“请少放盐”
      > 低钠盐含钾较多。肾功能不全，或正在服用保钾利尿剂、普利类、沙坦类药物的人，换盐前请先问医生。`),
  },
  'walking-month': {
    title: '三十天健步走',
    banner: { icon: 'running-shoe', subtitle: '从十五分钟走起' },
    body: prose(`
      走路不挑场地，也不需要器械。用一个月的时间，慢慢达到每周 150 分钟。
      | 阶段 | 每次 | 每周
      | 第一周 | 轻松走 15 分钟 | 4 次
      | 第二周 | 稍快走 20 分钟 | 5 次
      | 第三周 | 快走 25 分钟 | 5 次
      | 第四周 | 快走 30 分钟 | 5 次
      # 怎样算合适
      - 微微出汗，能说话，但唱不了歌。
      - 开始和结束时各慢走 5 分钟。
      - 穿合脚、防滑的鞋，选平整明亮的路。
      > 出现胸闷、胸痛、头晕或明显气短，请马上停下并就医。有心脏病或关节疾病的人，开始前请先咨询医生。`),
  },
  'flu-vaccine': {
    title: '流感疫苗问答',
    banner: { icon: 'syringe', subtitle: '每年一针，护好全家' },
    body: prose(`
      # 谁最应该接种？
      60 岁以上的老人、慢性病患者、孕妇、6 个月至 5 岁的儿童，以及照顾他们的家人。
      # 什么时候打？
      最好在每年 10 月底前。接种后约 2 至 4 周产生保护；错过了，整个流行季节都可以补种。
      # 去年打过，今年还要打吗？
      要。流感病毒经常变异，疫苗的保护也会随时间减弱。
      # 打了就不会感冒吗？
      流感疫苗不预防普通感冒。它能减少得流感的机会，更能降低重症和住院的风险。
      > 正在发热或慢性病急性发作时请暂缓接种，有严重过敏史请事先告知医生。接种后留观 30 分钟。`),
  },
  'checkup-guide': {
    title: '年度体检指南',
    banner: { icon: 'stethoscope', subtitle: '查什么，怎么准备' },
    body: prose(`
      65 岁及以上的常住居民，每年可以在社区卫生服务中心享受一次免费健康体检。
      # 基本项目
      - 身高、体重、腰围和血压
      - 血常规、尿常规、空腹血糖、血脂和肝肾功能
      - 心电图和腹部超声
      # 体检之前
      + 前三天饮食照常，不饮酒，不剧烈运动。
      + 抽血前空腹 8 至 12 小时。
      + 降压药可用少量白水照常服下；降糖药和胰岛素带在身上，抽血后随早餐使用，或按医嘱。
      + 带上往年的报告和正在吃的药的清单。
      > 报告上的箭头不一定是病，但写着“建议复查”的项目，一定要按时去。`),
  },
  'home-safety': {
    title: '居家防跌倒清单',
    banner: { icon: 'house-with-garden', subtitle: '花十分钟，查一遍家' },
    body: prose(`
      老人跌倒，多数发生在最熟悉的家里。请和家人一起逐项看一看。
      # 卫生间
      - 马桶旁和淋浴处装有牢固的扶手。
      - 地面防滑，洗澡时有椅子可坐。
      # 卧室
      - 躺在床上就能开灯，去卫生间的路上有夜灯。
      - 坐在床边时，双脚能踩实地面。
      # 客厅和厨房
      - 过道上没有电线、杂物和会滑动的小地毯。
      - 常用的东西伸手可及，不用踩凳子。
      > 跌倒后不要急着起身。先看哪里疼、能不能动；撞到头部或髋部剧痛，请原地呼救并拨打 120。`),
  },
  'weight-guide': weightGuide,
  'weight-camp': { ...weightGuide, body: weightGuide.body + TALKS_TO_THE_APP },
}
