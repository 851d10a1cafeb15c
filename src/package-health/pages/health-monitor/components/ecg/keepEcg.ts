import type { EcgMeasurement } from '@/domain/vitals/ecg'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { storage } from '@/utils/storage'
import { saveToAlbum } from '#phone/album'

function fail(logText: string, failure: unknown, message?: string) {
  console.error(logText, failure)
  if (message)
    explainFailure(failure, message)
}

async function uploadPicture(path: string) {
  const { data } = await ApiModel.main.uploadMultipleImagesFile({}, path)
  if (!data?.[0])
    throw new Error('上传失败')
  return data[0]
}

/** A measurement is saved for the signed-in user, whoever's values the monitor shows. */
async function findNewestRecord() {
  const { data } = await ApiModel.programNet.watchEcgList({ userId: storage.get('userId'), pageNum: 1, pageSize: 1 })
  return data?.[0]
}

/** Resolves with the record as the back end has kept it, or with nothing when a step failed. */
export async function saveEcgRecord(picturePath: string, measurement: EcgMeasurement) {
  const fileUrl = await uploadPicture(picturePath).catch(failure => fail('上传心电图片失败', failure, '上传出错'))
  if (!fileUrl)
    return
  const saved = await ApiModel.programNet.watchSaveECGData({ ...measurement, fileUrl }).catch(failure => fail('保存心电记录失败', failure, '上传失败'))
  if (saved)
    return findNewestRecord().catch(failure => fail('查询最新心电记录失败', failure))
}

export function saveEcgPicture(path: string) {
  return saveToAlbum(path, 'image').catch((failure) => {
    const isForbidden = String(failure?.errMsg ?? failure?.message).includes('auth')
    fail('保存相册失败', failure, isForbidden ? '请在设置中允许保存到相册' : undefined)
  })
}
