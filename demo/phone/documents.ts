import type * as Real from '@/platform/documents'

/** Fetches the file as a phone would, so that a missing one fails here too. */
export const downloadDocument: typeof Real.downloadDocument = async (address) => {
  const { statusCode } = await uni.downloadFile({ url: address })
  if (statusCode !== 200)
    throw new Error(`下载失败：${statusCode}`)
  return address
}

export const keepDocument: typeof Real.keepDocument = async address => address

export const forgetDocuments: typeof Real.forgetDocuments = async () => {}

export const showDocument: typeof Real.showDocument = async (address) => {
  open(address, '_blank', 'noopener')
}
