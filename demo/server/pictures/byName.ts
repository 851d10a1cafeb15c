/*
 * Draws an SVG for an image path from the words in its file name. The name is split into
 * lower-case words, which are tried against one table after another: special pictures, people,
 * organs, glyphs and at last general motifs. Within a table the first matching row wins, so a
 * narrow pattern must stand before a broad one that would also match. The last step has a fallback
 * motif, so a name that no table knows still gets a picture.
 */
import { logo } from './brand'
import { compositions } from './compositions'
import { bloodFatGuide } from './guides/bloodFatGuide'
import { calibrationGuides } from './guides/calibrationGuides'
import { forgetStep } from './guides/forgetSteps'
import { glucoseMonitorGuide } from './guides/glucoseMonitorGuide'
import { bloodPressureTable, glucoseTable } from './guides/gradingTables'
import { pointsRules } from './guides/pointsRules'
import { productGuides } from './guides/productGuides'
import { testGuides } from './guides/testGuides'
import { icon } from './icons'
import * as art from './illustrations'
import { glyphs, motifs, namedColours, organs, people } from './keywords'
import { acupointPicture, acupointWords } from './subjects/acupoints'
import { certificatePictures } from './subjects/certificate'
import { healthCardPictures } from './subjects/healthCards'
import { identityPictures } from './subjects/identity'
import { mealPictures } from './subjects/meals'
import { assessmentRing, assessmentWords, bodyGround, reportSky } from './subjects/reports'
import { stoolPicture } from './subjects/stools'
import { labSheet, signature, tongueFrame, tonguePhoto } from './subjects/tongues'
import { shape, svg } from './svg'
import { amber, blue, coral, green, grey, teal, toneFor } from './tones'

/**
 * Also serves as the sign that no motif was found: `drawByName` compares with it to choose a
 * ground without a motif.
 */
const FALLBACK_MOTIF = 'seedling'
/**
 * Used twice in `specials`, to build the pattern and to get the number back: 'level three' has
 * index 2 and gives badge 3.
 */
const LEVELS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight']
/**
 * Stands in the order of the digits 1 to 4 that end an organ's name, so a name ending in 3 is
 * drawn in coral.
 */
const ORGAN_STATES = [green, amber, coral, grey]

/** 'newImage/bg_share_clockIn.png' gives 'bg share clock in'. */
function wordsOf(path: string) {
  const name = path.split('/').pop()!.replace(/\.\w+$/, '')
  // A space goes in before lower-casing, while the capitals still show where words begin. Digits
  // split off only at a separator: 'step_1' gives 'step 1', but 'step1' stays one word. A name
  // without Latin letters or digits gives an empty text, which matches no row.
  return name.replace(/([a-z])([A-Z])/g, '$1 $2').toLowerCase().split(/[^a-z\d]+/).join(' ').trim()
}

function lookUp<Row extends [string, ...unknown[]]>(table: Row[], words: string) {
  // Matches whole words, so 'add' doesn't fit 'address'. The group makes the boundaries hold for
  // every alternative in a pattern, not just the outer two. A ^ or $ in a row refers to the whole
  // name.
  return table.find(([pattern]) => new RegExp(`\\b(?:${pattern})\\b`).test(words))
}

function alone(name: string, colour?: string) {
  return svg(96, 96, icon(name, [48, 48, 96], colour))
}

function subjectOf(words: string) {
  // With no matching row the empty array lets both defaults apply. A row that gives a motif but no
  // tone gets its tone from the words.
  const [, motif = FALLBACK_MOTIF, tone = toneFor(words)] = lookUp(motifs, words) ?? []
  return { motif, tone }
}

function banner(title: string, subtitle: string) {
  // The texts are fixed when `specials` is built, while motif and tone wait for the words of the
  // name being drawn.
  return (words: string) => compositions.banner({ ...subjectOf(words), title, subtitle })
}

/** Pictures with a shape or a role of their own. */
const specials: [words: string, draw: (words: string) => string][] = [
  ...healthCardPictures(subjectOf),
  ['logo', () => svg(192, 192, logo([96, 96, 192]))],
  ['bg start', words => art.welcome(!words.includes('default'))],
  ['empty|null|not data|login tips', words => art.emptyState(/sleep|execise/.test(words) ? subjectOf(words).motif : undefined)],
  ['no login', () => compositions.avatar({ motif: 'tabler:user-filled', tone: { ...teal, deep: teal.main } })],
  ['mark line', art.underline],
  [`level (${LEVELS.join('|')})$`, words => art.levelBadge(LEVELS.indexOf(words.split(' ').pop()!) + 1)],
  ['bg integral get sign', art.rewardCard],
  ['^coin|bg integral two', art.coins],
  ['gload|gold coin|integral sign', art.singleCoin],
  ['video type|play', () => art.roundSign('tabler:player-play-filled', '#00000073')],
  ['add|plus', () => art.roundSign('tabler:plus', teal.main)],
  ['subtract|minus', () => art.roundSign('tabler:minus', coral.main)],
  ['uplod|upload img', () => art.uploadTile('tabler:camera-plus')],
  ['identity card back', () => art.uploadTile('tabler:shield-star')],
  ['identity card', () => art.uploadTile('tabler:id')],
  ['portrait', () => art.uploadTile('tabler:user-scan')],
  ['volunteer certificate', () => art.uploadTile('tabler:certificate')],

  [acupointWords, acupointPicture],
  [assessmentWords, assessmentRing],
  ...calibrationGuides,
  ...mealPictures,
  ['^tongue (top|under|cut) [1-6]$', tonguePhoto],
  ['lingual surface$', () => tonguePhoto('tongue top 1')],
  ['sublingual$', () => tonguePhoto('tongue under 1')],
  ['bg take (up|down)', tongueFrame],
  ['^lab sheet [12]$', labSheet],
  ['^signature$', signature],
  ...productGuides,
  ...identityPictures,
  ...testGuides,
  ['jfgz', pointsRules],
  ['health drink$', art.mealAndWater],
  ['cgm introduction', glucoseMonitorGuide],
  ['blood fat programme', bloodFatGuide],
  ['^icon stool (shape [1-7]|volume [1-5]|(odor|feel) [1-3])$', stoolPicture],
  ['^(huawei )?step [12]$', forgetStep],
  ['dbp (desc|level)', bloodPressureTable],
  ['(sugar|glucose) (desc|grading)', glucoseTable],
  ['osa progress', art.apnoeaDial],
  ['health status', () => art.dial([green.main, blue.main, amber.main, coral.main])],
  ['plane circle', () => art.dial([teal.soft])],
  // It turns around its right end, at the dial's centre, and leaves the middle free for a face.
  ['pointer', () => svg(160, 24, shape('M0 12L44 1a8 8 0 0 1 8 8V15a8 8 0 0 1 -8 8z', teal.deep))],
  ['icon point$', () => svg(24, 160, shape('M12 0L24 64H16V160H8V64H0z', teal.deep))],
  ['health circle|search bg|mes mask', () => art.rings(teal)],
  ...certificatePictures,
  ['zhengshu text', () => art.lettering('会员证书', 275, 83)],
  ['surprise', () => art.lettering('惊喜', 118, 68)],
  ['ai butter search', () => art.lettering('问管家', 74, 30, teal.deep)],
  ['qiang', () => art.lettering('抢购', 152, 72)],
  ['hua (zuo|you)', words => art.laurel(words.endsWith('zuo') ? -6 : 6)],

  ['hours report', banner('24小时动态评估报告', '看看这一天的身体状况')],
  ['risk warning', banner('疾病风险预警', '早发现，早安心')],
  ['health self new background', banner('了解自己', '几道题，看看身心状态')],
  ['equity details', banner('Tarrow会员权益', '给自己和家人多一份保障')],
  ['clockin ranking', banner('打卡排行榜', '每天坚持，一起更健康')],
  ['post tongue|post base|share health clock in', () => art.brandGround(600, 1020)],
  ['home main|main mini|title background', art.titleGround],
  ['main|health self$|bg health card$|discovery background|background news', art.pageHead],
  ['bg (tongue( img)? info( red icon)?|data analysis checked|health advice checked)$|bg (alter|seasonal)|advice title', words => art.softGround(words.includes('red') ? coral : teal)],
  ['^bg report (info|deficiency|healthly|sub|illness)', words => (words.includes('info') ? art.softGround : reportSky)(words.includes('deficiency') ? grey : subjectOf(words).tone)],
  ['body background', bodyGround],
  ['bg (share|health (risk|self)|report)|share img|cover|coupe|desc|intro|grading|level|suggest|adjust|picture|service package|fx1|[\\da-f]{32}', words => compositions.cover(subjectOf(words))],
  ['bg take|body fat mes$', words => alone(subjectOf(words).motif, teal.mid)],
]

/** Draws a picture of the static image base from the words in its file name. Every name gives one. */
export function drawByName(path: string) {
  const words = wordsOf(path)
  const special = lookUp(specials, words)
  // The row gets the words again because some drawings depend on them, such as the level of a
  // badge.
  if (special)
    return special[1](words)

  const person = lookUp(people, words)
  if (person)
    return compositions.avatar({ motif: person[1], tone: person[2] })

  // Only one word and a digit from 1 to 4 count as an organ with a state. 'step 1' has the same
  // form, but `specials` has taken it before this point.
  const organ = /^\w+ [1-4]$/.test(words) && lookUp(organs, words)
  if (organ)
    return alone(organ[1], ORGAN_STATES[Number(words.at(-1)) - 1].main)

  // A colour named in the file name wins over that of the glyph or the tone. It is looked up first
  // because both the glyph and the final drawing use it; the two grounds don't.
  const colour = lookUp(namedColours, words)?.[1]
  const glyph = lookUp(glyphs, words)
  if (glyph)
    return alone(glyph[1], colour ?? glyph[2])

  const { motif, tone } = subjectOf(words)
  // Reached only by backgrounds that no earlier table knew. Without a motif of their own they get
  // a plain ground rather than one with a seedling.
  if (/\b(?:bg|background)\b/.test(words))
    return motif === FALLBACK_MOTIF ? art.softGround(tone) : art.cardGround(motif, tone)
  return alone(motif, colour ?? tone.main)
}
