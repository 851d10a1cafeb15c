import { VitalSignType } from '@/domain/vitals/metricCodes'
import { bloodOxygenRange, respirationRange, uricAcidRange } from '@/domain/vitals/vitalSignBands'

const SKIN_TEMPERATURE = '手表采集的体温数值为手表接触的皮肤表面温度，因此受外界环境温度影响较大。如显示体温异常，请首先排除烤火、暴晒、沐浴、气温寒冷等因素。'
const [man, woman] = [true, false].map(uricAcidRange)

/** What "重点提示" says about each sign. */
export const hints: Partial<Record<VitalSignType, string>> = {
  [VitalSignType.HeartRate]: '人的心率在非静息状态下会不断变化，属正常情况！同时，不同心率监测设备采集心率的方法和算法有所不同，同一时间通过不同心率监测装置出现心率数据偏差亦属正常现象。Varn心率变异算法会将采集的心率整体变化趋势与不同状态下的正常心率模型对比，请您及时关注心率变化。',
  [VitalSignType.BloodOxygen]: `血氧，是指血液中的氧气，人体正常血氧饱和度为${bloodOxygenRange.min}%以上。血液中含氧量越高，人的新陈代谢就越好。当然血氧含量高并不是一个好的现象，人体内的血氧都是有一定的饱和度，过低会造成机体供氧不足，过高会导致体内细胞老化。`,
  [VitalSignType.Respiration]: `正常成人呼吸频率为每分钟${respirationRange.min}~${respirationRange.max}次。呼吸是人体内外环境之间进行气体交换的必需过程，人体通过呼吸而吸进氧气、呼出二氧化碳，从而维持正常的生理功能。`,
  [VitalSignType.Temperature]: SKIN_TEMPERATURE,
  [VitalSignType.BloodPressure]: `${SKIN_TEMPERATURE}智能手表因无气囊装置，且受手表佩戴松紧度，被采集人运动状态及无固定采集姿势等影响，所采集血压数据无法达到医学级精准，故手表不能替代血压计使用。如发现app内显示的血压值误差在10毫米汞柱以上，建议点击“血压校准”上传血压数据，系统会根据您上传的血压值建立个人血压模型并在2小时以内自动进行血压校准，部分用户，可能需要多次校准后血压才会相对准确。`,
  [VitalSignType.Glucose]: '无创血糖技术是通过人工智能算法，建立个人血糖模型，计算得出的用户1个小时内血糖平均值。更多的是反应用户的整体血糖变化趋势，切勿当血糖仪使用。血糖异常用户在建模完成后请第一时间完成血糖模型校准。',
  [VitalSignType.UricAcid]: `尿酸是嘌呤代谢的终末产物，嘌呤代谢紊乱，能量代谢异常以及肾脏对尿酸的排泄障碍，均可以引起血浆尿酸浓度升高，或者是降低。人体尿酸的正常值有男性和女性之分，一般男性的正常参考值为：${man.min}～${man.max}umol/L，而女性的正常参考值在${woman.min}～${woman.max}umol/L之间`,
}
