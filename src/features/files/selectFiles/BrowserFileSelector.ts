/*
 * Feeds files from `uni.chooseFile` into the inherited checks and upload.
 */
import type { FileRecord } from './SelectedFile'
import { FileSelector } from './FileSelector'

/** The browser's own file chooser. */
export class BrowserFileSelector extends FileSelector {
  protected async doSelect() {
    // Without types the `extension` key is left out altogether, since spreading the length 0 adds
    // nothing.
    const { tempFiles } = await uni.chooseFile({ count: this.maxCount, ...this.types.length && { extension: this.getAccepts() } })
    return tempFiles as FileRecord[]
  }
}
