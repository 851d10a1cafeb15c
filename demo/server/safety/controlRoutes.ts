import type { Routes } from '../endpoint'
import { personShown } from '../family/family'
import { reportPlace } from '../watch/fourG'
import { fall, walkWatch } from './alarms'

/** What happens to a 4G watch and its wearer. Only the controls of the simulated phone ask for it. */
export const wearerControls: Routes = {
  'POST demo/walkWatch': ({ user, params }) => walkWatch(personShown(user, params.userId), params.metres),
  'POST demo/fall': ({ user, params }) => fall(personShown(user, params.userId)),
  'POST demo/losePosition': ({ user, params }) => reportPlace(personShown(user, params.userId)),
  'POST demo/dismissButler': ({ user, params }) => void (personShown(user, params.userId).userId = 0),
  'POST demo/dropContact': ({ user, params }) => void Object.assign(personShown(user, params.userId), { urgent: null, urgentPhone: null, urgentPhone1: null, urgentRelation: null }),
}
