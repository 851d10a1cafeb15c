import type { PageLines } from '~tests/pages'

const formerMeter = { id: 9, deviceType: '5', deviceName: '四合一设备', deviceCode: 'F2504180064', bindStatus: 0 }

const glucoseReport = { name: '动态血糖评估报告', createTime: '2026-06-17 08:00:00', filePath: '/mobile/reports/glucose-1002-0.pdf' }

export default {
  'health/pages/bloodMonitorManage/bloodMonitorManage': { query: { deviceInfo: formerMeter } },
  'health/pages/dynamicGlucometeDeviceList/dynamicGlucometeDeviceList': { query: { userId: 1002 } },
  'health/pages/dynamicGlucometeReport/dynamicGlucometeReport': { query: { bean: glucoseReport, userId: 1002 } },
  'health/pages/dynamicGluecometeDataTrend/dynamicGluecometeDataTrend': { query: { userId: 1002 } },
  'health/pages/fourInOneDeviceMain/fourInOneDeviceMain': { query: { deviceInfo: formerMeter } },
  'health/pages/fourInOneHistoryData/fourInOneHistoryData': { query: { type: 5 } },
  'health/pages/glucometerHistory/glucometerHistory': { query: { type: 4, userId: 1002 } },
  'health/pages/glucometerManager/glucometerManager': { query: { deviceInfo: formerMeter } },
  'package-health/pages/bluetooth-scan/index': { query: { type: 'WATCH' }, moreQueries: [{ type: 'IOT' }] },
  'package-health/pages/scale-user-info/index': { query: { mac: 'E4:15:F6:70:2C:8D', deviceName: 'VE-Vadiz', bindMethod: 2 } },
  'package-mine/pages/device-pair/index': { query: { deviceName: 'HUAWEI_10-0000' } },
  'package-health-self/pages/device-detail/index': { query: { deviceType: 'wearable' }, moreQueries: [{ deviceType: 'fourInOne', deviceInfo: formerMeter }] },
  'setting/pages/deviceUserInfo/deviceUserInfo': { query: { deviceInfo: JSON.stringify('{"scan_id":"S1","device_id":"BCA-0815"}') } },
  'package-health-self/pages/healthSelfH5/healthSelfH5': { query: { title: '科普详情' } },
  'setting/pages/smartMattress/smartMattressPage': { query: { sn: 'M2601190476' }, moreQueries: [{ sn: 'M2602020581', modelType: 'SmartMattressDouble' }] },
} satisfies PageLines
