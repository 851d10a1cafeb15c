/*
 * Lets people list, add, change and delete their delivery addresses and choose the default. Each
 * handler works on the signed-in user's own rows, through the helpers in `addresses`, which refuse
 * bad fields and unknown ids before a row is touched.
 */
import type { Routes } from '../endpoint'
import { requireSelf } from '../family/family'
import { addresses, addressesOf, makeDefault, ownAddress, readAddress } from './addresses'

// Not reckoned from the rows: the id of a deleted address must never lead to another one.
let newestId = 100

export const shopAddresses: Routes = {
  'POST address/list': ({ user, params }) => {
    requireSelf(user, params.userId)
    return addressesOf(user)
  },

  'POST address/addAddr': ({ user, params }) => {
    requireSelf(user, params.userId)
    const address = { addrId: ++newestId, ...readAddress(user, params) }
    // Counted before the push, or the new address would count itself and a first one would not
    // become the default.
    const isFirst = !addressesOf(user).length
    addresses.push(address)
    if (address.commonAddr || isFirst)
      makeDefault(user, address)
  },

  'POST address/updateAddr': ({ user, params }) => {
    const address = ownAddress(user, params.addrId)
    // All fields are read before the assignment, so a refused one leaves the row as it was.
    Object.assign(address, readAddress(user, params))
    if (address.commonAddr)
      makeDefault(user, address)
  },

  'POST address/deleteAddr': ({ user, params }) => {
    addresses.splice(addresses.indexOf(ownAddress(user, params.addrId)), 1)
  },

  'POST address/defaultAddr': ({ user, params }) => makeDefault(user, ownAddress(user, params.addrId)),
}
