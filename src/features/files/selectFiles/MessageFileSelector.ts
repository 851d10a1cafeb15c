/*
 * Turns the callbacks of `uni.chooseMessageFile` into the promise that the inherited `select`
 * awaits before it checks and uploads.
 */
import type { FileSelectorOptions } from './FileSelector'
import type { FileRecord } from './SelectedFile'
import { FileSelector } from './FileSelector'

type ChatFileKind = 'all' | 'video' | 'image' | 'file'
interface Options extends FileSelectorOptions { type?: ChatFileKind }

/** Takes files from the user's chats, which only WeChat offers. */
export class MessageFileSelector extends FileSelector {
  type: ChatFileKind

  constructor(options: Options = {}) {
    super(options)
    this.type = options.type ?? 'all'
  }

  static select(options?: Options) {
    return new MessageFileSelector(options).select()
  }

  protected doSelect() {
    // Where `uni` lacks this call, the error thrown in here rejects the promise, so `select` ends
    // with its failure toast.
    return new Promise<FileRecord[]>((resolve, fail) => {
      // `type` narrows the picker itself, while `types` is checked only on what comes back.
      uni.chooseMessageFile({ count: this.maxCount, type: this.type, success: ({ tempFiles }) => resolve(tempFiles), fail })
    })
  }

  protected getFileOutOfMaxToastMessage() {
    return `文件大小不能超过${this.getFormatedMaxSize()}`
  }
}
