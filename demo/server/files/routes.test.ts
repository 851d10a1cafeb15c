/*
 * Checks that uploads can be read back at the answered addresses, through three upload calls that
 * each wrap the address differently.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { signInAs } from '~tests/unit/session'
import { server } from '..'
import { FATHER } from '../data/people'

it('serves each uploaded file under the address that was answered', async () => {
  signInAs(FATHER)
  const addresses = [
    (await ApiModel.main.uploadImg({}, 'avatar.png')).data.fileId,
    (await ApiModel.main.uploadImage({}, 'report.pdf')).data.url,
    (await ApiModel.main.uploadMultipleImagesFile({}, 'meal.jpg')).data[0],
  ]

  // In these tests a file holds its own path.
  const contents = await Promise.all(addresses.map(async address => (await server.request(address)).text()))
  expect(contents).toEqual(['avatar.png', 'report.pdf', 'meal.jpg'])
  // The app tells a document by its ending, so the address must keep it.
  expect(addresses[1]).toMatch(/\.pdf$/)
})
