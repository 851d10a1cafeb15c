import { isBlobAddress } from '../fileInfo'

export interface FileRecord {
  /** On the phone, or the stored file's address once it is uploaded. */
  path: string
  /** In bytes. */
  size: number
  name: string
  uploaded?: boolean
}

export class SelectedFile implements FileRecord {
  path: string
  size: number
  name: string
  uploaded: boolean

  constructor({ path, size, name, uploaded = false }: FileRecord) {
    this.path = path
    this.size = size
    this.name = name
    this.uploaded = uploaded
  }

  getFileExt() {
    return `.${this.getFileType()}`
  }

  /** In lower case and without the dot; empty when there is none. */
  getFileType() {
    const named = isBlobAddress(this.path) ? this.name : this.path
    return named.match(/\.([^.]+)$/)?.[1].toLowerCase() ?? ''
  }

  setPath(path: string) {
    this.path = path
  }

  setUploaded(uploaded: boolean) {
    this.uploaded = uploaded
  }
}
