import type { ResponseEnvelope } from './types'
import { envConfig } from '@/utils/envConfig'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { authExpiredHandler } from './authExpired'
import { transportFailureText } from './failure'
import { joinAddress, withoutContentType } from './transport'

interface Upload {
  url: string
  data?: object
  /** The local path of the file. */
  uploadImg: string
  head?: Record<string, string>
}

const LONGEST_TEXT_UNDER_AN_ICON = 7
let running = 0

function sendFile(name: string, { url, data = {}, uploadImg, head }: Upload) {
  if (running++ === 0)
    uni.showLoading({ title: '图片上传中' })
  return new Promise<{ statusCode?: number, data?: string, errMsg?: string }>((complete) => {
    uni.uploadFile({
      url: joinAddress(envConfig.getHost(), url),
      filePath: uploadImg,
      name,
      formData: data,
      header: { ...withoutContentType(head), 'auth-id': storage.get('tokenId') ?? '', 'Authorization': storage.get('token') ?? '' },
      complete,
    })
  }).finally(() => --running === 0 && uni.hideLoading())
}

/** Unlike the request client's calls, these reject with a text. */
async function upload<Data>(name: 'file' | 'files', file: Upload) {
  const { statusCode, data: text = '', errMsg = '' } = await sendFile(name, file)
  if (!statusCode) {
    // No icon: it would cut these texts short.
    const reason = transportFailureText({ errMsg })
    toast(reason)
    return Promise.reject(reason)
  }

  let envelope: ResponseEnvelope<Data>
  try {
    envelope = JSON.parse(text) ?? {}
  }
  catch {
    const reason = text || 'parse error'
    return Promise.reject(reason)
  }
  if (envelope.code === 0)
    return envelope

  if (envelope.code === 403)
    authExpiredHandler(envelope.code)
  const message = envelope.msg || '系统未知错误，请反馈给管理员'
  toast(message, { icon: name === 'file' && message.length > LONGEST_TEXT_UNDER_AN_ICON ? 'none' : 'error' })
  return Promise.reject(message)
}

export const uploadImageFile = <Data>(file: Upload) => upload<Data>('file', file)
export const uploadImageFiles = <Data>(file: Upload) => upload<Data>('files', file)
export const uploadFormFiles = <Data>(url: string, data: object | undefined, uploadImg: string) => upload<Data>('files', { url, data, uploadImg })

/** Each call sends one file. */
export const uploadApi = {
  uploadImage: (data: object, uploadImg: string) => uploadImageFile<{ url: string }>({ url: 'upload/uploadFileNew', data, uploadImg }),
  uploadMultipleImagesFile: (data: object, uploadImg: string) => uploadImageFiles<string[]>({ url: 'upload/UploadFileMultiple', data, uploadImg }),
}

function addressIn(file: unknown) {
  const { url, fileUrl, path } = (file ?? {}) as Record<string, string | undefined>
  return url || fileUrl || path || ''
}

/** The upload endpoints answer with an address, a record that holds one, or a list of either. */
export function parseUploadResponseFileUrl(answer?: { data?: unknown } | null): string {
  const data = answer?.data
  if (typeof data === 'string')
    return data.trim()
  if (Array.isArray(data))
    return typeof data[0] === 'string' ? data[0] : addressIn(data[0])
  return addressIn(data)
}

/**
 * Sends all files at once and gives their addresses in the same order. An answer without an address is a failure.
 * It fails only when all have ended, so that no late toast follows the caller's.
 */
export async function uploadAll(paths: string[], send: (path: string) => Promise<{ data?: unknown }>) {
  const failures: unknown[] = []
  const addresses = await Promise.all(paths.map(path => send(path).then(parseUploadResponseFileUrl, (failure) => {
    failures.push(failure)
    return ''
  })))
  if (addresses.includes(''))
    throw new Error(String(failures[0] ?? '上传结果中没有文件地址'))
  return addresses
}
