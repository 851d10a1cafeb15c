import type { Routes } from '../endpoint'
import type { FirmwareRelease } from './firmware'
import { zipSync } from 'fflate'
import { Hono } from 'hono'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { firmwareImage, firmwareReleases } from './firmware'

const FIRMWARE_PATH = '/mobile/firmware'

const newestFor = (model: string) => firmwareReleases.filter(({ models }) => models.includes(model)).at(-1)
const isT1 = (model: string) => (WATCH_MODELS.t1 as readonly string[]).includes(model)

/** A T1's archive also holds a boot loader, which is not for the app. */
function packageOf({ image, version }: FirmwareRelease) {
  return zipSync({ [`T1_${version}`]: { 'boot.bin': firmwareImage('boot', 4096), 'app_T1.bin': image } })
}

export const firmwarePackages = new Hono().get(`${FIRMWARE_PATH}/:model/:file`, (c) => {
  const { model, file } = c.req.param()
  const release = firmwareReleases.find(({ models, version }) => models.includes(model) && file.startsWith(`${version}.`))
  if (!release)
    return c.body(null, 404)
  return c.body((file.endsWith('.zip') ? packageOf(release) : release.image).slice().buffer, 200, { 'content-type': 'application/octet-stream' })
})

export const firmware: Routes = {
  'POST customer/version/getWatchVersion': ({ params: { deviceType }, origin }) => {
    const release = newestFor(deviceType)
    // The native modules of the Q3 and Q5 take a plain image, as those of all other models do.
    const ending = isT1(deviceType) && !['Q3', 'Q5'].includes(deviceType) ? 'zip' : 'bin'
    return release && { versionCode: release.version, url: `${origin}${FIRMWARE_PATH}/${deviceType}/${release.version}.${ending}` }
  },
}
