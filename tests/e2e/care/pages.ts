import type { PageLines } from '~tests/pages'
import { SOS_BUTTON, VITAL_SIGN_MONITOR } from '~demo/server/care/sensors'

const id = VITAL_SIGN_MONITOR

export default {
  'subpage/pages/smartElderlyConfigEquipment/smartElderlyConfigEquipment': { query: { id, warningsettinglist: [{ key: 'heartRate', name: '心率异常报警', value: 1 }] } },
  'subpage/pages/smartElderlyDetailEquipment/smartElderlyDetailEquipment': { query: { id }, moreQueries: [{ id: SOS_BUTTON }] },
  'subpage/pages/smartElderlyDetectionEquipment/smartElderlyDetectionEquipment': { query: { id } },
  'subpage/pages/smartElderlyLogEquipment/smartElderlyLogEquipment': { query: { id } },
  'subpage/pages/smartElderlyParamsEquipment/smartElderlyParamsEquipment': { query: { id: SOS_BUTTON, data: [{ value: '13800000003' }] } },
  'subpage/pages/smartElderlySleepEquipment/smartElderlySleepEquipment': { query: { id } },
} satisfies PageLines
