import type { ResponseEnvelope } from './types'
import { envConfig } from '@/utils/envConfig'
import { watchSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { muteToastsForThisTurn, toast } from '@/utils/toast'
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
const TOO_LARGE = 413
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

/** A gateway that refuses a file answers with a page of its own. */
function envelopeIn<Data>(text: string): ResponseEnvelope<Data> | undefined {
  try {
    return JSON.parse(text)
  }
  catch {
    console.warn('上传的回答无法解析', text)
  }
}

function failureText({ statusCode, errMsg = '' }: { statusCode?: number, errMsg?: string }) {
  if (!statusCode)
    return transportFailureText({ errMsg })
  return statusCode === TOO_LARGE ? '文件太大，无法上传' : '上传失败，请稍后重试'
}

/** Unlike the request client's calls, these reject with a text: what the user has just read. */
async function upload<Data>(name: 'file' | 'files', file: Upload) {
  const session = watchSession()
  const answer = await sendFile(name, file)
  const envelope = answer.statusCode ? envelopeIn<Data>(answer.data ?? '') : undefined
  if (envelope?.code === 0)
    return envelope

  if (!session.isUnchanged())
    muteToastsForThisTurn()
  else if (envelope?.code === 403)
    authExpiredHandler(envelope.code)
  const refusal = envelope?.msg
  // An icon would cut the longer texts short.
  const hasIcon = refusal && (name === 'files' || refusal.length <= LONGEST_TEXT_UNDER_AN_ICON)
  const reason = refusal || failureText(answer)
  toast(reason, hasIcon ? { icon: 'error' } : {})
  return Promise.reject(reason)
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
    throw failures[0] ?? new Error('上传结果中没有文件地址')
  return addresses
}
