import type { AreaNode } from '@/domain/account/region'

/** A few of each, under their official codes. A district is given by the last two digits of its own. */
const PROVINCES: [code: number, name: string, ...cities: [code: number, name: string, districts: string][]][] = [
  [11, '北京市', [1, '北京市', '01东城区 02西城区 05朝阳区 06丰台区 08海淀区']],
  [31, '上海市', [1, '上海市', '01黄浦区 04徐汇区 05长宁区 06静安区 15浦东新区']],
  [32, '江苏省', [1, '南京市', '02玄武区 04秦淮区 06鼓楼区'], [2, '无锡市', '11滨湖区 13梁溪区'], [5, '苏州市', '06吴中区 08姑苏区 83昆山市']],
  [33, '浙江省', [1, '杭州市', '02上城区 05拱墅区 06西湖区 08滨江区 09萧山区 10余杭区'], [2, '宁波市', '03海曙区 05江北区 12鄞州区'], [3, '温州市', '02鹿城区 04瓯海区'], [6, '绍兴市', '02越城区 03柯桥区']],
  [44, '广东省', [1, '广州市', '04越秀区 05海珠区 06天河区'], [3, '深圳市', '03罗湖区 04福田区 05南山区']],
  [51, '四川省', [1, '成都市', '04锦江区 05青羊区 07武侯区'], [7, '绵阳市', '03涪城区 04游仙区']],
]

export const regions: AreaNode[] = PROVINCES.map(([province, areaName, ...cities]) => ({
  areaId: province * 10_000,
  areaName,
  areas: cities.map(([city, areaName, districts]) => {
    const areaId = province * 10_000 + city * 100
    return { areaId, areaName, areas: districts.split(' ').map(district => ({ areaId: areaId + Number.parseInt(district), areaName: district.slice(2) })) }
  }),
}))

/** One level of the tree without those below it; 0 is the whole country. */
export function areasWithin(pid: number): AreaNode[] {
  const levels = [regions, regions.flatMap(({ areas }) => areas!), regions.flatMap(({ areas }) => areas!.flatMap(({ areas }) => areas!))]
  const parentOf = [() => 0, (id: number) => Math.floor(id / 10_000) * 10_000, (id: number) => Math.floor(id / 100) * 100]
  return levels.flatMap((areas, level) => areas.filter(({ areaId }) => parentOf[level](areaId) === pid).map(({ areaId, areaName }) => ({ areaId, areaName, level: level + 1 })))
}
