/*
 * Checks the pictures from both sides: addresses built by `picture` are requested through the
 * server, and file names the app asks for go straight to `drawByName`. Drawings are compared as
 * SVG text, by an icon's outline, a colour or a whole label. Blood pressure grades are also held
 * against the app's own grading functions.
 */
import { describe, expect, it, vi } from 'vitest'
import { getBloodPressureStatus, getBloodPressureStatusText } from '@/domain/vitals/vitalSigns'
import { server } from '..'
import { picture } from './address'
import { drawByName } from './byName'
import { BLOOD_PRESSURE_ROWS } from './guides/gradingTables'
import { hasIcon, icon } from './icons'
import { glyphs, motifs, organs, people } from './keywords'

/**
 * Position, size and colour only affect the group around an icon, so its first path is the same
 * wherever it is drawn. The space before `d` keeps the pattern from matching an `id`. An icon
 * without a path would make this throw.
 */
function outlineOf(name: string) {
  return icon(name, [0, 0, 1]).match(/ d="[^"]+"/)![0]
}

describe('pictures named by the back end', () => {
  it('are drawings with a size, whatever their ending says', async () => {
    const answer = await server.request(picture('cover', 'red-heart'))
    expect(answer.headers.get('content-type')).toContain('image/svg+xml')
    expect(await answer.text()).toMatch(/^<svg [^>]*width="640" height="480"/)
  })

  it('show the texts of a banner as text, never as markup', async () => {
    const answer = await server.request(picture('banner', 'red-heart', { title: '<script>', subtitle: '盐 & 糖' }))
    const drawing = await answer.text()
    // The closing tag in the expected text shows that the escaped title stands inside a text
    // element.
    expect(drawing).toContain('>&#60;script&#62;</text>')
    expect(drawing).toContain('>盐 &#38; 糖</text>')
  })

  // In turn: a name absent from the set, a name that every object inherits, a set that is not on
  // the list, and an inherited name used as the kind.
  it.each(['icon/no-such-icon', 'icon/constructor', 'icon/other-set:heart', 'toString/red-heart'])('answer 404 for %s', async (name) => {
    // The route warns about each unknown picture; this keeps the expected warning out of the test
    // output.
    vi.spyOn(console, 'warn').mockImplementationOnce(() => {})
    expect((await server.request(`/mobile/static/drawn/${name}.png`)).status).toBe(404)
  })
})

describe('pictures named by the app', () => {
  it.each([
    ['images/icon_woman.png', 'woman-light'],
    ['images/icon_man.png', 'man-light'],
    ['images/icon_unchecked.png', 'tabler:circle'],
    ['images/icon_suqare_checked.png', 'tabler:square-rounded-check-filled'],
    ['images/bg_health_clock_in_sugar.png', 'drop-of-blood'],
    ['wear-mgmt/blood-oxygen.png', 'bubbles'],
    ['public/healthServicePackage.png', 'stethoscope'],
    ['newReport/gan_2.png', 'healthicons:liver'],
    ['sleep/never_heard_of.png', 'seedling'],
  ])('%s shows %s', (path, name) => {
    expect(drawByName(path)).toContain(outlineOf(name))
  })

  it('take the colour that their name asks for', () => {
    expect(drawByName('icon_return_white.png')).toContain('color="#FFFFFF"')
    expect(drawByName('icon_return_black.png')).not.toContain('#FFFFFF')
  })

  it('grade blood pressure as the app does', () => {
    // Reads the whole numbers at the ends of a band: ＜90 gives 89, 90-119 gives 90 and 119, and
    // ≥180 gives 180.
    const endsOf = (band: string) => band.match(/\d+/g)!.map(end => Number(end) - (band.startsWith('＜') ? 1 : 0))
    for (const [, grade, systolic, , diastolic] of BLOOD_PRESSURE_ROWS) {
      // Each end is tried with the other reading held at a normal value, 75 or 120, so that it
      // alone decides the grade.
      const pairs = [...endsOf(systolic).map(high => [high, 75]), ...endsOf(diastolic).map(low => [120, low])]
      expect(pairs.map(([high, low]) => getBloodPressureStatusText(getBloodPressureStatus(high, low)))).toEqual(pairs.map(() => grade))
      expect(drawByName('/WeChat/images/bg_dbp_desc.png')).toContain(`>${grade}<`)
    }
  })

  it.each([
    ['bg_dbp_level.png', '3级高血压'],
    ['bg_sugar_grading.png', '低血糖'],
    ['dac7155222d77afb67d34a54bcda0284.png', '血压校准须知'],
    ['img_sugar_adjust_tips.png', '血糖校准须知'],
    ['0c03da118eaf2205a48c40d133c2cac8.png', '尿酸校准须知'],
    ['666305ae913df9dbacef5ce6bcd11c00.png', '血脂校准须知'],
  ])('%s can be read: %s', (name, words) => {
    // The angle brackets make the words match a whole label, not part of a longer one.
    expect(drawByName(name)).toContain(`>${words}<`)
  })

  it('use only icons that exist', () => {
    const names = [...glyphs, ...motifs, ...organs, ...people].map(([, name]) => name)
    // Comparing with an empty list makes a failure name the missing icons, which would otherwise
    // throw only when drawn.
    expect(names.filter(name => !hasIcon(name))).toEqual([])
  })
})
