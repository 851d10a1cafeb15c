import { openPage } from '@/utils/route'
import { refuseUnusable } from './refuseUnusable'

/** The way to a new watch begins with its wearer's body data, which nobody is asked for in vain. */
export async function addWatch() {
  if (!await refuseUnusable())
    openPage('/package-health/pages/basic-info/index')
}
