// const [photo] = await ImageFileSelector.select({ autoUpload: true, maxCount: 1 }); `photo?.path` is then its address.
import type { ImageSource } from '../photos'
import type { FileSelectorOptions } from './FileSelector'
import { toast } from '@/utils/toast'
import { isBlobAddress } from '../fileInfo'
import { chooseImages } from '../photos'
import { FileSelector } from './FileSelector'

interface Options extends FileSelectorOptions { sourceType?: ImageSource[] }

export class ImageFileSelector extends FileSelector {
  sourceType: ImageSource[]

  constructor(options: Options = {}) {
    // `types` comes after the spread, so a caller's own list has no effect: `['heic']` still ends
    // as `ImageTypes`.
    super({ ...options, types: FileSelector.ImageTypes })
    this.sourceType = options.sourceType ?? ['album', 'camera']
  }

  static select(options?: Options) {
    return new ImageFileSelector(options).select()
  }

  protected async doSelect() {
    const images = await chooseImages(this.maxCount, this.sourceType)
    // The end of a blob address is no file name, so the picker's name is kept there, or an empty
    // one. Any other path gives its last part: `/tmp/photo.png` becomes `photo.png`.
    return images.map(({ path, size, name = '' }) => ({ path, size, name: isBlobAddress(path) ? name : FileSelector.getFileName(path) }))
  }

  /**
   * Reached only after `select` has ruled out a cancel, which stays silent.
   */
  protected handleSelectFailed() {
    toast('选择图片失败')
    return []
  }

  protected getFileUploadErrorToastMessage() {
    return '图片上传失败'
  }

  protected getFileOutOfMaxToastMessage() {
    return `图片大小不能超过${this.getFormatedMaxSize()}`
  }
}
