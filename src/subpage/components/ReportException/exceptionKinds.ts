/*
 * Pairs each vital sign's abnormality tabs with the fields of the answer that hold their readings.
 * `useReportException` pulls the lists out by `key` and joins them to these entries by index, so
 * an entry's position settles both its tab and its data. A renamed `key` no longer finds its list.
 */
import { BloodFatType, VitalSignType } from '@/domain/vitals/metricCodes'

interface ExceptionKind {
  label: string
  /** That of its list in the back end's answer. */
  key: string
  /**
   * Set for blood fat alone, where it picks the normal range that captions the tab.
   */
  bloodFatType?: BloodFatType
}

export type ReportedSign = Exclude<VitalSignType, VitalSignType.Steps>

/**
 * String keys enumerate in the order written, which becomes the order of the tabs; a key like '1'
 * would jump to the front.
 */
const kinds = (labels: Record<string, string>): ExceptionKind[] => Object.entries(labels).map(([key, label]) => ({ key, label }))

/** The kinds of abnormality of each sign, in the order of their tabs. */
export const exceptionKinds: Record<ReportedSign, ExceptionKind[]> = {
  [VitalSignType.HeartRate]: kinds({ bradycardia: '心动过缓', tachycardia: '心动过速' }),
  [VitalSignType.BloodOxygen]: kinds({ deficiency: '供氧不足', hyoxemia: '低血氧' }),
  [VitalSignType.Respiration]: kinds({ oligopnea: '呼吸过缓', tachypnea: '呼吸过速' }),
  [VitalSignType.Temperature]: kinds({ low: '低热', center: '中热', tall: '高热', superelevation: '超高热' }),
  [VitalSignType.BloodPressure]: kinds({ hypotension: '低血压', one: '一级高血压', two: '二级高血压', three: '三级高血压' }),
  [VitalSignType.Glucose]: kinds({ high: '高血糖', low: '低血糖' }),
  [VitalSignType.UricAcid]: kinds({ high: '尿酸异常数据' }),
  [VitalSignType.BloodFat]: [
    { key: 'tcList', label: '总胆固醇', bloodFatType: BloodFatType.Tc },
    { key: 'tgList', label: '甘油三酯', bloodFatType: BloodFatType.Tg },
    { key: 'hdlList', label: '高密度脂蛋白', bloodFatType: BloodFatType.Hdl },
    { key: 'ldlList', label: '低密度脂蛋白', bloodFatType: BloodFatType.Ldl },
  ],
}
