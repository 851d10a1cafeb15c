import { checkAlbumPermission, checkCameraPermission } from '@/utils/permissionNew/checks'

const sources = [
  { label: '拍照', type: 'camera', check: checkCameraPermission, reason: '需要访问您的相机权限，用于拍照、修改头像、上传图片等' },
  { label: '从相册选择', type: 'album', check: checkAlbumPermission, reason: '需要访问您的相册权限，用于修改个人头像、上传图片等' },
]

/** Without `tempFilePaths` it is the chooser's failure, which is also how it reports that the user left it. */
interface PickedImages {
  tempFilePaths?: string[]
  errMsg?: string
}

/**
 * Lets the user take or choose pictures; `desText` tells him why the permission is needed.
 * Null when he chose no source, false when the permission is missing. Never rejects.
 */
export async function pickAvatarImage({ desText, count = 1 }: { desText?: string, count?: number } = {}): Promise<PickedImages | false | null> {
  const choice = await uni.showActionSheet({ itemList: sources.map(source => source.label) }).catch(() => undefined)
  const source = choice && sources[choice.tapIndex]
  if (!source)
    return null
  console.log('pickAvatarImage --- actionRes', choice)

  if (!await source.check({ content: desText ?? source.reason }).catch(() => false))
    return false

  return new Promise((resolve) => {
    uni.chooseImage({
      count,
      sourceType: [source.type],
      success: result => resolve(result as PickedImages),
      fail(failure) {
        console.log('选图失败', failure)
        resolve(failure)
      },
    })
  })
}
