/** One entry of a sheet. */
export interface FileSource { name: string, icon: string, choose: () => unknown }

/**
 * Both builders fix the icon, so that callers differ only in label and action.
 */
export const albumSource = (name: string, choose: () => unknown): FileSource => ({ name, icon: 'i-tabler-photo', choose })
export const documentSource = (name: string, choose: () => unknown): FileSource => ({ name, icon: 'i-tabler-folder', choose })
