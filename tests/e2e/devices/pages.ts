import type { PageLines } from '~tests/pages'

const formerMeter = { id: 9, deviceType: '5', deviceName: '四合一设备', deviceCode: 'F2504180064', bindStatus: 0 }

export default {
  'package-health-self/pages/device-detail/index': { query: { deviceType: 'wearable' }, moreQueries: [{ deviceType: 'fourInOne', deviceInfo: formerMeter }] },
} satisfies PageLines
