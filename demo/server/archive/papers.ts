/*
 * Holds a fixed set of medical papers as lines of text and serves each as a picture, a PDF or a
 * Word file, made anew for each request. `paperPath` writes an address and `paperAt` reads it
 * back, so a change to one needs the same change in the other. The route finds the paper first and
 * then chooses the maker by the extension.
 */
import { strToU8, zipSync } from 'fflate'
import { Hono } from 'hono'
import { colors } from '@/theme'
import { pdfOf } from '../files/pdf'
import { BOLD, box, CENTRED, line, svg, tag, text, WHITE } from '../pictures/svg'

/** A medical paper as it is written: the cells of a line are parted by "|". */
export interface Paper {
  title: string
  lines: string[]
}

/**
 * The outer `trim` drops the newline after the opening backtick, and the inner one the
 * indentation, so the texts can be indented along with the code.
 */
const paper = (title: string, lines: string) => ({ title, lines: lines.trim().split('\n').map(line => line.trim()) })

/** Each can be had as a picture, a PDF and a Word file. */
export const papers = {
  'blood-count': paper('血常规检验报告单', `
    项目 | 结果 | 参考范围
    白细胞 | 6.2 | 3.5-9.5
    红细胞 | 4.61 | 4.3-5.8
    血红蛋白 | 142 | 130-175
    血小板 | 208 | 125-350
    中性粒细胞% | 58.4 | 40-75
    淋巴细胞% | 32.1 | 20-50`),
  'blood-lipids': paper('血脂检验报告单', `
    项目 | 结果 | 参考范围
    总胆固醇 | 5.86 ↑ | <5.20
    甘油三酯 | 2.12 ↑ | <1.70
    高密度脂蛋白 | 1.02 | >1.00
    低密度脂蛋白 | 3.92 ↑ | <3.40`),
  'kidney-function': paper('肾功能检验报告单', `
    项目 | 结果 | 参考范围
    肌酐 | 88 | 57-111
    尿素 | 5.9 | 3.6-9.5
    尿酸 | 462 ↑ | 208-428
    胱抑素C | 0.94 | 0.51-1.09`),
  'glucose': paper('糖化血红蛋白报告单', `
    项目 | 结果 | 参考范围
    空腹血糖 | 6.0 | 3.9-6.1
    餐后2小时血糖 | 8.4 ↑ | <7.8
    糖化血红蛋白 | 6.1 | 4.0-6.5`),
  'urine': paper('尿常规检验报告单', `
    项目 | 结果 | 参考范围
    尿蛋白 | 阴性 | 阴性
    尿糖 | 阴性 | 阴性
    尿潜血 | 阴性 | 阴性
    酸碱度 | 6.0 | 4.5-8.0`),
  'ecg': paper('心电图报告单', `
    心率 | 72次/分
    节律 | 窦性心律
    PR间期 | 168毫秒
    QRS时限 | 92毫秒
    诊断：窦性心律，左心室高电压
    建议结合血压随访`),
  'chest-ct': paper('胸部CT检查报告单', `
    所见：双肺纹理清晰，走行自然。
    右肺上叶见一枚小结节，约4毫米。
    气管通畅，纵隔未见肿大淋巴结。
    意见：右肺上叶微小结节
    建议十二个月后复查`),
  'abdomen': paper('腹部超声检查报告单', `
    肝：大小正常，回声略增强
    胆囊：壁光滑，未见结石
    胰、脾：未见异常
    双肾：左肾囊肿，约1.2厘米
    意见：轻度脂肪肝，左肾小囊肿`),
  'carotid': paper('颈动脉超声检查报告单', `
    右侧内中膜厚度 | 1.1毫米
    左侧内中膜厚度 | 1.0毫米
    右侧分叉处见斑块，约2.1毫米
    血流通畅，无明显狭窄
    意见：双侧颈动脉粥样硬化`),
  'summary': paper('体检总结', `
    血压 138/86，略高
    血脂、尿酸偏高
    轻度脂肪肝
    建议：清淡饮食，少吃内脏和海鲜
    每周快走五次，每次三十分钟
    三个月后复查血脂和尿酸`),
  'prescription': paper('门诊处方笺', `
    苯磺酸氨氯地平片 5毫克
    每日一次，每次一片，早上服
    阿托伐他汀钙片 20毫克
    每日一次，每次一片，睡前服
    共二十八天`),
  'medicine-box': paper('药盒说明', `
    苯磺酸氨氯地平片
    规格 | 5毫克 × 28片
    用法 | 口服，每日一次
    贮藏 | 遮光，密封保存
    请按医生的嘱咐用药`),
  'discharge': paper('出院小结', `
    住院天数 | 5天
    入院原因 | 反复头晕三天
    治疗 | 调整降压药，监测血压
    出院情况 | 血压平稳，头晕消失
    出院后低盐饮食，两周后门诊复查`),
  'visit': paper('门诊病历', `
    主诉：头晕两天，晨起明显
    血压 | 152/94
    神清，四肢活动自如
    处理：调整用药，每日测血压
    一周后复诊`),
} satisfies Record<string, Paper>

/**
 * `satisfies` keeps the keys as literal types, so a paper added above becomes a valid name by
 * itself.
 */
export type PaperName = keyof typeof papers
export type PaperFormat = 'png' | 'pdf' | 'docx'

export const paperPath = (name: PaperName, format: PaperFormat) => `/mobile/papers/${name}.${format}`

/** The paper at an address, in whatever format. */
export function paperAt(address: string): Paper | undefined {
  // Only the end is anchored, so a full address with a host matches as well, while one with a
  // query behind the extension does not. `/mobile/papers/blood-count.pdf` gives `blood-count`.
  const name = address.match(/\/mobile\/papers\/([\w-]+)\.(?:png|pdf|docx)$/)?.[1]
  // A name such as `constructor` fits the pattern too, and a plain lookup would find it on the
  // prototype; `hasOwn` keeps it out.
  return name && Object.hasOwn(papers, name) ? papers[name as PaperName] : undefined
}

/**
 * Where the cells of a row begin, from left to right. A fourth cell would have no place.
 */
const COLUMNS = [70, 350, 530]

/** A photographed sheet, with the seal of the institution. */
function sheetOf({ title, lines }: Paper) {
  const { ink, danger } = colors
  // SVG paints in order: the background and the sheet must come first, or they would cover the
  // writing.
  return svg(750, 1000, ...[
    box(0, 0, 750, 1000, 0, '#DCE3E5'),
    box(26, 26, 698, 948, 6, WHITE),
    text('杭州颐和健康管理中心', 375, 96, 26, ink.soft, CENTRED),
    text(title, 375, 152, 40, ink.DEFAULT, { ...BOLD, ...CENTRED }),
    line('M60 186H690', ink.DEFAULT, 3),
    ...lines.flatMap((row, index) => {
      // The bar parts cells only with a blank on either side; a line without one is a single cell.
      const cells = row.split(' | ')
      // Seven lines are the most that stay clear of the seal: the seventh is written at 688 with
      // its rule at 716, and the seal begins at 788. The rule of an eighth would lie at 790.
      const y = 244 + index * 74
      // An arrow turns its cell red. The first cell is bold only when others follow, so a whole
      // sentence stays in plain type.
      return [
        ...cells.map((cell, column) => text(cell, COLUMNS[column], y, 30, cell.includes('↑') ? danger.deep : ink.DEFAULT, cells.length > 1 && column === 0 ? BOLD : {})),
        line(`M60 ${y + 28}H690`, colors.line, 2),
      ]
    }),
    tag('circle', { 'cx': 590, 'cy': 860, 'r': 72, 'fill': 'none', 'stroke': danger.DEFAULT, 'stroke-width': 5 }),
    text('报告专用章', 590, 870, 25, danger.DEFAULT, { ...BOLD, ...CENTRED }),
    text('本单仅供演示', 70, 910, 26, ink.soft),
  ])
}

/**
 * Ranges such as `<5.20` would break the XML if the sign were not escaped.
 */
const paragraph = (words: string) => `<w:p><w:r><w:t xml:space="preserve">${words.replace(/</g, '&lt;')}</w:t></w:r></w:p>`

/** The least that makes a Word file. */
function wordFileOf({ title, lines }: Paper) {
  // An XML declaration must be the very first thing in its file, so nothing may be put before it.
  const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
  const formats = 'http://schemas.openxmlformats.org'
  // The first entry gives the types of the parts, the second points to the main document, and the
  // third is that document. The path `word/document.xml` stands in all three places and has to
  // change in all of them together.
  return zipSync({
    '[Content_Types].xml': strToU8(`${head}<Types xmlns="${formats}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/></Types>`),
    '_rels/.rels': strToU8(`${head}<Relationships xmlns="${formats}/package/2006/relationships"><Relationship Id="r1" Type="${formats}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`),
    'word/document.xml': strToU8(`${head}<w:document xmlns:w="${formats}/wordprocessingml/2006/main"><w:body>${[title, ...lines].map(paragraph).join('')}</w:body></w:document>`),
  })
}

export const paperFiles = new Hono().get('/mobile/papers/:file', (c) => {
  const found = paperAt(c.req.path)
  if (!found)
    return c.body(null, 404)
  // `paperAt` has already matched the address, so there is exactly one dot and one of the three
  // extensions behind it.
  const format = c.req.param('file').split('.')[1] as PaperFormat
  // The picture is SVG in spite of its extension, and the content type has to say so for a browser
  // to draw it.
  if (format === 'png')
    return c.body(sheetOf(found), 200, { 'content-type': 'image/svg+xml; charset=utf-8' })
  if (format === 'pdf')
    return c.body(pdfOf(found), 200, { 'content-type': 'application/pdf' })
  // Only `docx` is left by now.
  return new Response(wordFileOf(found) as BodyInit, { headers: { 'content-type': 'application/vnd.openxmlformats-officedocument.wordprocessingml.document' } })
})
