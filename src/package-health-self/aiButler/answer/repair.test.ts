import { Buffer } from 'node:buffer'
import { describe, expect, it } from 'vitest'
import { renderReplyHtml } from './render'
import { normalizeAnswerMarkdown, prepareAnswerMarkdown } from './repair'

const repair = (text?: string) => normalizeAnswerMarkdown(prepareAnswerMarkdown(text))

/** The rendered reply, a line for each heading, paragraph, item, row and rule. */
function outline(text: string) {
  const blocks = renderReplyHtml(repair(text)).replace(/\n/g, '').matchAll(/<(h\d|p|li|tr)>(.*?)<\/\1>|<hr>/g)
  return [...blocks].map(([, tag = 'hr', inner = '']) => `${tag} ${inner.replace(/<\/t[dh]><t[dh][^>]*>/g, '¦').replace(/<\/?(?:t[dh]|p)\b[^>]*>/g, '')}`.trim())
}

describe('a damaged answer', () => {
  it.each([
    [
      'all on one line',
      '总体平稳。##一、测量结果|日期|血压||---|---||06-12|130/80||06-13|128/82|二、建议：- 少盐。- 多动。---本建议仅供健康参考',
      ['p 总体平稳。', 'h2 一、测量结果', 'tr 日期¦血压', 'tr 06-12¦130/80', 'tr 06-13¦128/82', 'h2 二、建议：', 'li 少盐。', 'li 多动。', 'hr', 'p 本建议仅供健康参考'],
    ],
    [
      'broken over too many lines',
      '一\n、化验结果\n| 项目 | 结果 | 状态 |\n|---|---\n|\n---|\n| 血糖 | 5.6 |\n| 正常 |\n|\n| 尿酸 | 480 | 偏高 |\n**\n饮食\n：**少喝肉汤\n-\n多喝水',
      ['h2 一、化验结果', 'tr 项目¦结果¦状态', 'tr 血糖¦5.6¦正常', 'tr 尿酸¦480¦偏高', 'p <strong>饮食：</strong> 少喝肉汤', 'li 多喝水'],
    ],
    [
      'with tags for line feeds and no blanks',
      '**一、睡眠**<br>1.按时起床。2. 午睡半小时<br>---<br>###小结<br>-✅入睡快-⚠️夜里易醒',
      ['h2 一、睡眠', 'li 按时起床。', 'li 午睡半小时', 'hr', 'h3 小结', 'li ✅入睡快', 'li ⚠️夜里易醒'],
    ],
    [
      'with tables glued to their lead-ins',
      '数据如下：| 日期 | 血压 |\n|---|---|\n| 06-12 | 130/80 |\n1. 化验：| 项目 | 结果 |\n|---|---|\n| 尿蛋白 | - |\n\nWeight: | a | b | |---|---| | 1 | 2 |',
      ['p 数据如下：', 'tr 日期¦血压', 'tr 06-12¦130/80', 'li 化验：', 'tr 项目¦结果', 'tr 尿蛋白¦-', 'p Weight:', 'tr a¦b', 'tr 1¦2'],
    ],
    ['read as Latin-1', Buffer.from('## 血压正常').toString('latin1'), ['h2 血压正常']],
  ])('%s', (_, text, blocks) => {
    expect(outline(text)).toEqual(blocks)
  })

  it('leaves the paragraph above a rule a paragraph', () => {
    expect(outline('请继续保持\n\n---\n\n## 小结')).toEqual(['p 请继续保持', 'hr', 'h2 小结'])
  })
})

describe('a sound table', () => {
  const TABLE = [
    '| 日期 | 收缩压 | 舒张压 | 评价 | 脉压差 |',
    '|:---:|---:|:---|---|---|',
    '| 06-12 | 130 | 80 | 正常 | 50 |',
    '| 06-13 |  | 95 | 偏高\\|复测 | -- |',
  ].join('\n')

  it('stays as it is, with a blank line to the text around it, which is mended', () => {
    expect(repair(`##血压\n${TABLE}\n-少盐\n\n\n${TABLE}`)).toBe(`## 血压\n\n${TABLE}\n\n- 少盐\n\n${TABLE}`)
  })

  it('stays as it is at every moment while its rows arrive', () => {
    for (let length = TABLE.indexOf('| 06-12') + 1; length <= TABLE.length; length++)
      expect(repair(TABLE.slice(0, length))).toBe(TABLE.slice(0, length).replace(/\n$/, ''))
  })

  it('loses only its line-break tags, and blank lines between its rows', () => {
    expect(repair(TABLE.replace('正常', '正常<br>平稳').replace(/\n/g, '\n\n'))).toBe(TABLE.replace('正常', '正常 平稳'))
  })
})

describe('any text', () => {
  const SCRAPS = ['|', '|', '||', '| ', ' |', '｜', '-', '- ', '--', '---', ':', '：', '#', '## ', '### ', '*', '**', '＊＊', '•', '✅', '⚠️', '💡', '📊', '\n', '\n', '\n\n', '\r\n', ' ', '  ', '\u3000', '1', '27', '3. ', '.', '06-12', '2026-6-9', '4/5', '8次', '一', '二、', '血压', '正常', '建议', '本建议仅供健康参考', '内', '。', '，', '（', '）', ')', '%', 'BMI', '<br>', '\n|---|---|\n']
  const digitsOf = (text: string) => text.replace(/\D/g, '')

  it('keeps every digit, in order', () => {
    let seed = 16
    const below = (limit: number) => (seed = seed * 48271 % 2147483647) % limit
    for (let run = 0; run < 2000; run++) {
      const text = Array.from({ length: 1 + below(80) }, () => SCRAPS[below(SCRAPS.length)]).join('')
      const repaired = repair(text)
      expect(digitsOf(repaired), JSON.stringify(text)).toBe(digitsOf(text))
      expect(renderReplyHtml(repaired), JSON.stringify(text)).not.toContain('内容解析异常')
    }
  }, 60_000)

  // A pattern that backtracks without bounds would take hours over these, and the test's time would run out.
  it.each([
    ['padded cells', `## 结果（本周）|${'    正常    |'.repeat(40)} 尾`],
    ['separator cells', `| a | b ${'| --- '.repeat(60)}x`],
    ['lines after an open bold', `**\n${'  文字  \n\n'.repeat(100)}`],
    ['blank lines', `##${' \n'.repeat(300)}**${'\n'.repeat(300)}一`],
  ])('is done in time with many %s', (_, text) => {
    expect(repair(text).replace(/[\s|#*-]/g, '')).toBe(text.replace(/[\s|#*-]/g, ''))
  })

  it('may be missing', () => {
    expect([prepareAnswerMarkdown(null), normalizeAnswerMarkdown(undefined)]).toEqual(['', ''])
  })
})
