import type { PostedFile } from '../hostedChooser'
import type { FileSelectorOptions } from './FileSelector'
import { buildUrl } from '@/utils/route'
import { FileSelector } from './FileSelector'

type Options = Omit<FileSelectorOptions, 'autoUpload'>

const DOCUMENT_TYPES = [...FileSelector.DocTypes, ...FileSelector.ExcelTyps, ...FileSelector.PDFTypes]

/** Takes documents of the phone through the hosted chooser, which checks and uploads them itself. */
export class SystemFileSelector extends FileSelector {
  constructor({ maxCount, maxSize, types = DOCUMENT_TYPES }: Options = {}) {
    const documents = types.filter(type => !FileSelector.ImageTypes.includes(type))
    // A list of pictures only stays as it is: emptied, it would allow every file.
    super({ maxCount, maxSize, types: documents.length ? documents : types })
  }

  static select(options?: Options) {
    return new SystemFileSelector(options).select()
  }

  /** Ends when the chooser's page closes. */
  select() {
    return this.doSelect().then(FileSelector.createFiles, () => this.handleSelectFailed())
  }

  protected async doSelect() {
    const url = buildUrl('/setting/pages/chooseSystemFile/chooseSystemFile', { maxCount: this.maxCount, maxSize: this.maxSize, types: this.types.join(',') })
    const files = await new Promise<PostedFile[]>((complete, fail) => uni.navigateTo({ url, events: { complete }, fail }))
    return files.map(({ path, url, name, size }) => ({ path: (path || url)!, name, size, uploaded: true }))
  }

  protected handleSelectFailed() {
    return []
  }
}
