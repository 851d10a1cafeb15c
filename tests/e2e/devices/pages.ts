import type { PageLines } from '~tests/pages'

const formerMeter = { id: 9, deviceType: '5', deviceName: '四合一设备', deviceCode: 'F2504180064', bindStatus: 0 }

export default {
  'package-health-self/pages/device-detail/index': { query: { deviceType: 'wearable' }, moreQueries: [{ deviceType: 'fourInOne', deviceInfo: formerMeter }] },
  'setting/pages/deviceUserInfo/deviceUserInfo': { query: { deviceInfo: JSON.stringify('{"scan_id":"S1","device_id":"BCA-0815"}') } },
  'package-health-self/pages/healthSelfH5/healthSelfH5': { query: { title: '科普详情' } },
  'setting/pages/smartMattress/smartMattressPage': { query: { sn: 'M2601190476' }, moreQueries: [{ sn: 'M2602020581', modelType: 'SmartMattressDouble' }] },
} satisfies PageLines
