// The town that the demo's map draws and its map service searches. The browser reads this too, so it imports only types.
import type { Place, Point } from '@/domain/safety/geography'

/** Where the simulated phone is at first: on a map, which lies off the satellites' coordinates. */
export const HOME: Place = { latitude: 30.2718, longitude: 120.1598 }

/** In metres. The town repeats itself in all directions, so that no one drags the map off its edge. */
export const PERIOD = 6000
/** Around Hangzhou. */
const METRES_PER_DEGREE = { latitude: 110_850, longitude: 96_200 }

/** From one coordinate to the nearest repetition of the other. */
export function wayTo(from: number, to: number) {
  const way = (to - from) % PERIOD
  return way - PERIOD * Math.round(way / PERIOD)
}

const wave = (at: number, times: number, shift: number) => Math.sin(2 * Math.PI * (times * at / PERIOD + shift)) - Math.sin(2 * Math.PI * shift)
/** How far the streets of a ruled plan bend. */
const bendOf = ({ x, y }: Point): Point => ({ x: 95 * wave(y, 1, 0.1) + 32 * wave(y, 3, 0.35), y: 80 * wave(x, 1, 0.6) + 36 * wave(x, 2, 0.2) })

/** Streets, places and parks stand on a plan of straight lines, in metres east and north of `HOME`. */
export function placeOnMap(point: Point): Place {
  const bend = bendOf(point)
  return { latitude: HOME.latitude + (point.y + bend.y) / METRES_PER_DEGREE.latitude, longitude: HOME.longitude + (point.x + bend.x) / METRES_PER_DEGREE.longitude }
}

export function pointOnPlan({ latitude, longitude }: Place): Point {
  const target = { x: (longitude - HOME.longitude) * METRES_PER_DEGREE.longitude, y: (latitude - HOME.latitude) * METRES_PER_DEGREE.latitude }
  let point = target
  for (let round = 0; round < 12; round++) {
    const bend = bendOf(point)
    point = { x: target.x - bend.x, y: target.y - bend.y }
  }
  return point
}

export interface Street {
  name: string
  /** Metres north of home for a street that runs east, and east of home for one that runs north. */
  at: number
  runsEast: boolean
  isMain: boolean
}

function streets(runsEast: boolean, isMain: boolean, list: [name: string, at: number][]): Street[] {
  return list.map(([name, at]) => ({ name, at, runsEast, isMain }))
}

export const STREETS = [
  ...streets(true, true, [['环城南路', -2720], ['凤凰路', -1330], ['文三路', 24], ['湖滨路', 1420], ['北苑大道', 2500]]),
  ...streets(true, false, [['桂花街', -2240], ['学府街', -1790], ['百草街', -890], ['书院街', -430], ['丰收街', 500], ['翠柳街', 960], ['古井街', 1930]]),
  ...streets(false, true, [['西溪大道', -2640], ['青竹路', -1080], ['中兴路', 820], ['东园路', 2150]]),
  ...streets(false, false, [['梧桐路', -2120], ['杏林路', -1620], ['槐树路', -610], ['桥西路', -150], ['学士路', 340], ['柳营路', 1390], ['兰亭路', 1760]]),
]

/** Where the middle of the river runs, in metres east of home. */
export const riverAt = (y: number) => 1105 + 70 * Math.sin(2 * Math.PI * y / PERIOD) + 30 * Math.sin(6 * Math.PI * y / PERIOD)
export const RIVER_WIDTH = 78

interface Park extends Point {
  name: string
  halfWidth: number
  halfHeight: number
  /** The name of the water in its middle. */
  lake?: string
}

export const PARKS: Park[] = [
  { name: '翠湖公园', x: -615, y: 955, halfWidth: 438, halfHeight: 418, lake: '翠湖' },
  { name: '龙山森林公园', x: 2620, y: 1400, halfWidth: 440, halfHeight: 960, lake: '龙山水库' },
  { name: '百草园', x: 95, y: -660, halfWidth: 205, halfHeight: 190 },
  { name: '梧桐公园', x: -1870, y: -1560, halfWidth: 215, halfHeight: 190, lake: '映月池' },
  { name: '运河码头公园', x: 1600, y: -2000, halfWidth: 140, halfHeight: 170 },
]

export type LandmarkKind = 'medical' | 'school' | 'transport' | 'shop' | 'leisure' | 'office' | 'homes'

export interface Landmark extends Point {
  name: string
  kind: LandmarkKind
}

const landmarks = (kind: LandmarkKind, list: [name: string, x: number, y: number][]): Landmark[] => list.map(([name, x, y]) => ({ name, kind, x, y }))

/** In the order in which the map gives them room. */
export const LANDMARKS = [
  ...landmarks('medical', [['市第一人民医院', -1350, 250], ['妇幼保健院', 580, 1180], ['中医院', 1960, -1100], ['文三路社区卫生服务中心', 210, 130], ['凤凰路社区卫生服务中心', -820, -1210], ['康宁大药房', -60, 95], ['同春药店', 600, -560], ['口腔医院', -1860, 720]]),
  ...landmarks('transport', [['文三路地铁站', 820, 50], ['青竹路地铁站', -1080, 48], ['湖滨路地铁站', 820, 1446], ['凤凰路地铁站', -1080, -1304], ['城东汽车站', 2300, -250], ['火车西站', -2400, 2200]]),
  ...landmarks('school', [['江南大学', -1860, 1660], ['第二中学', 570, 260], ['文三小学', -380, -210], ['老年大学', 80, 720], ['凤凰幼儿园', -370, -1100], ['职业技术学院', 1950, 2200]]),
  ...landmarks('leisure', [['市图书馆', 560, -1080], ['体育中心', -1360, -1600], ['文化宫', 570, 1660], ['博物馆', -1340, 1180], ['百草园戏台', 60, -600], ['滨河步道', 1000, -250], ['游泳馆', -1870, -260]]),
  ...landmarks('shop', [['银泰广场', 570, -150], ['文三路菜市场', -390, 140], ['世纪联华超市', 100, -270], ['东园商城', 1950, 300], ['花鸟市场', -1350, -640], ['老街茶馆', -860, -640], ['知味小吃', 230, -150], ['丰收农贸市场', -1340, 730], ['凤凰购物中心', 80, -1560]]),
  ...landmarks('office', [['区政府', -2380, 260], ['文三路派出所', -240, 62], ['邮政局', 430, 80], ['工商银行', -520, 75], ['社区居委会', 60, 300], ['夕阳红养老院', -860, 250], ['居家养老服务中心', -390, 330]]),
  ...landmarks('homes', [['翠苑小区', 80, -130], ['文华苑', -400, -330], ['学士花园', 580, 720], ['青竹新村', -850, -250], ['桂花城', -860, -2000], ['梧桐里', -1870, 250], ['湖滨花园', 90, 1190], ['东方名苑', 1560, -640], ['兰亭雅居', 1570, 720], ['古井坊', -380, 1680], ['北苑家园', 90, 2200], ['书院里', 560, -720], ['凤凰山庄', -390, -1560], ['杏林公寓', -1860, -1100]]),
]
