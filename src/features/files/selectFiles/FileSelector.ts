import type { FileRecord } from './SelectedFile'
import { explainFailure } from '@/api/failure'
import { uploadAll, uploadApi } from '@/api/uploads'
import { toast } from '@/utils/toast'
import { DEFAULT_MAX_COUNT, DEFAULT_MAX_SIZE, formatFileSize } from '../fileInfo'
import { isCancel } from '../photos'
import { SelectedFile } from './SelectedFile'

export interface FileSelectorOptions {
  /** Of one file, in bytes. */
  maxSize?: number
  maxCount?: number
  /** Extensions in lower case, without the dot. None allows every type. */
  types?: readonly string[]
  autoUpload?: boolean
}

const longToast = (text: string) => toast(text, { duration: 3000 })
const typeList = (...types: string[]) => Object.freeze(types)

/** Picks, checks and uploads files. A subclass brings the picker. */
export abstract class FileSelector {
  static readonly ImageTypes = typeList('jpg', 'jpeg', 'png', 'gif', 'webp', 'bmp', 'svg')
  static readonly DocTypes = typeList('doc', 'docx')
  static readonly ExcelTyps = typeList('xls', 'xlsx')
  static readonly PDFTypes = typeList('pdf')
  static readonly AllTypes = typeList()

  autoUpload: boolean
  maxSize: number
  maxCount: number
  types: string[]

  constructor({ autoUpload, maxSize, maxCount, types }: FileSelectorOptions = {}) {
    this.autoUpload = Boolean(autoUpload)
    this.maxSize = maxSize || DEFAULT_MAX_SIZE
    this.maxCount = maxCount || DEFAULT_MAX_COUNT
    this.types = [...types ?? FileSelector.AllTypes]
  }

  static createFiles(records: FileRecord[]) {
    return records.map(record => new SelectedFile(record))
  }

  static includedImageTypes(types: readonly string[]) {
    return !types.length || types.some(type => FileSelector.ImageTypes.includes(type))
  }

  static getFormatedSize(bytes: number) {
    return formatFileSize(bytes)
  }

  static getFileName(path: string) {
    return path.slice(path.lastIndexOf('/') + 1)
  }

  /** Runs the picker, and rejects with its failure. */
  protected abstract doSelect(): Promise<FileRecord[]>

  /** All files get their addresses, or none does. A failure shows `failureText` and gives no address; without that text it rejects. */
  async upload(files: SelectedFile[], failureText?: string) {
    const uploading = uploadAll(files.map(file => file.path), path => uploadApi.uploadImage({}, path))
    // After the uploads have shown their own indicator, which masks nothing. The last of them closes it.
    if (files.length)
      uni.showLoading({ title: '', mask: true })
    try {
      const addresses = await uploading
      files.forEach((file, index) => {
        file.setPath(addresses[index])
        file.setUploaded(true)
      })
      return addresses
    }
    catch (failure) {
      if (!failureText)
        throw failure
      explainFailure(failure, failureText, { duration: 3000 })
      return []
    }
  }

  /** Never rejects: after a cancel, a refusal or a failure the list is empty. One refused file refuses them all. */
  async select(): Promise<SelectedFile[]> {
    try {
      const files = FileSelector.createFiles(await this.doSelect())
      if (!files.length)
        return []
      if (this.fileOutOfSize(files))
        return this.handleFileOutOfSize()
      if (!this.fileTypeAbled(files))
        return this.handleFileTypeError()
      return this.handleSelectDone(await this.handleAutoUpload(files, this.getFileUploadErrorToastMessage()))
    }
    catch (failure) {
      console.log('选择文件失败:', failure)
      return isCancel(failure) ? this.handleCancelSelect() : this.handleSelectFailed(failure)
    }
  }

  protected handleSelectDone(files: SelectedFile[]) {
    return files
  }

  protected handleCancelSelect(): SelectedFile[] {
    return []
  }

  protected handleSelectFailed(_failure: unknown): SelectedFile[] {
    toast('选择文件失败')
    return []
  }

  protected handleFileOutOfSize(showsToast = true): SelectedFile[] {
    if (showsToast)
      this.showFileOutOfMaxToast()
    return []
  }

  protected handleFileTypeError(showsToast = true): SelectedFile[] {
    if (showsToast)
      this.showFileTypeErrorToast()
    return []
  }

  protected async handleAutoUpload(files: SelectedFile[], failureText: string) {
    return !this.autoUpload || (await this.upload(files, failureText)).length ? files : []
  }

  fileOutOfSize(files: SelectedFile[]) {
    return files.some(file => file.size > this.maxSize)
  }

  /** A file without a type passes for a picture: some phones name their photos so. */
  fileTypeAbled(files: SelectedFile[]) {
    const passes = (type: string) => type ? this.types.includes(type) : FileSelector.includedImageTypes(this.types)
    return !this.types.length || files.every(file => passes(file.getFileType()))
  }

  protected showFileOutOfMaxToast() {
    const message = this.getFileOutOfMaxToastMessage()
    if (message)
      longToast(message)
  }

  protected showFileTypeErrorToast() {
    longToast(this.getFileTypeErrorToastMessage())
  }

  getFormatedMaxSize() {
    return formatFileSize(this.maxSize)
  }

  protected getFileOutOfMaxToastMessage() {
    return `文件大小超出${this.getFormatedMaxSize()}`
  }

  protected getFileTypeErrorToastMessage() {
    return `请上传 ${this.getAccepts().join(',')} 格式的文件`
  }

  protected getFileUploadErrorToastMessage() {
    return '文件上传失败'
  }

  getAccepts() {
    return this.types.map(type => `.${type}`)
  }
}
