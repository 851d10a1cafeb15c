// Uploading at once: `const addresses = await uploadPhotos(await pickPhotos(5 - held.length))`, which is empty after a cancel or a failure.
// A form that uploads on saving takes `usePhotoDraft`.
import { explainFailure } from '@/api/failure'
import { uploadAll, uploadApi } from '@/api/uploads'
import { toast } from '@/utils/toast'
import { DEFAULT_MAX_SIZE, MOST_MEGABYTES } from './fileInfo'

export type ImageSource = 'album' | 'camera'
interface PickedImage { path: string, size: number, name?: string }

/** 0 for a file that can't be measured, which so passes every limit. */
function measure(filePath: string) {
  return new Promise<number>(resolve => uni.getFileInfo({ filePath, success: ({ size }) => resolve(size), fail: () => resolve(0) }))
}

/** The system's image picker. Rejects with its failure, also when the user cancels. */
export async function chooseImages(count: number, sourceType: ImageSource[] = ['album', 'camera']): Promise<PickedImage[]> {
  const { tempFilePaths, tempFiles } = await uni.chooseImage({ count, sizeType: ['original', 'compressed'], sourceType })
  const files = [tempFiles ?? []].flat() as PickedImage[]
  const paths = tempFilePaths?.length ? [tempFilePaths].flat() : files.map(file => file.path)
  return Promise.all(paths.map(async (path, index) => ({ path, size: files[index]?.size ?? await measure(path), name: files[index]?.name })))
}

/** WeChat and browsers say "fail cancel". The apps give no reason for their "取消" button, and pass on the words of the system's album or camera. */
const CANCELLED = /^chooseImage:fail$|cancel|取消|resultCode is wrong/i

export const isCancel = (failure: unknown) => CANCELLED.test((failure as { errMsg?: string } | undefined)?.errMsg ?? '')

/** As `chooseImages`, but never rejects, and opens no picker when there is no room. */
export async function chooseImagesOrNone(room: number, sources?: ImageSource[]) {
  if (room <= 0)
    return []
  return chooseImages(room, sources).catch((failure) => {
    if (!isCancel(failure))
      toast('选择图片失败')
    return []
  })
}

function pathsWithinLimit(images: PickedImage[]) {
  if (images.every(image => image.size <= DEFAULT_MAX_SIZE))
    return images.map(image => image.path)
  toast(`单张图片不能超过${MOST_MEGABYTES}M`)
  return []
}

/** The paths of at most `room` photos from the album or the camera. One over 10 MB refuses them all, unless `anySize` is set. */
export async function pickPhotos(room: number, { anySize, sources }: { anySize?: boolean, sources?: ImageSource[] } = {}) {
  const images = await chooseImagesOrNone(room, sources)
  return anySize ? images.map(image => image.path) : pathsWithinLimit(images)
}

/** The same limit for photos that no picker has measured. */
export async function checkPhotoSizes(paths: string[]) {
  return pathsWithinLimit(await Promise.all(paths.map(async path => ({ path, size: await measure(path) }))))
}

/** The addresses of all the photos, or none after a toast. With `maskTitle` the page takes no taps meanwhile. */
export async function uploadPhotos(paths: string[], { maskTitle = '' } = {}) {
  const uploading = uploadAll(paths, path => uploadApi.uploadMultipleImagesFile({}, path))
  // In place of the uploads' own indicator. The last of them closes it.
  if (maskTitle && paths.length)
    uni.showLoading({ title: maskTitle, mask: true })
  return uploading.catch((failure) => {
    explainFailure(failure, '图片上传失败')
    return []
  })
}
