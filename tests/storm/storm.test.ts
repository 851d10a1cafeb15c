// Seeded random runs of the whole app against the simulated watches. STORM_SEEDS=17 or STORM_SEEDS=1-500 chooses the runs.
import { REPORT_INTERVAL } from '@/bluetooth/report/DeviceReportController'
import { dropNow } from '~demo/devices/switches'
import { runFor } from '~tests/unit/watches'
import { killApp, startApp } from './app'
import { calmDown, letSomethingHappen, User } from './happenings'
import { Network } from './network'
import { checkStored, forgottenBy, heldBy } from './readings'
import { stormTest } from './story'
import { isHuawei, nameOf, PEOPLE, World } from './world'

/** Longer than any time-out, and than a report with all its retries. */
const SETTLE_MS = 120_000

/** From no time at all to minutes, and often just until the moment that matters most. */
async function letTimePass({ random }: World, network: Network) {
  if (random.chance(0.25)) {
    const { uploadCount } = network
    for (let waited = 0; waited < 20_000 && network.uploadCount === uploadCount; waited += 100)
      await runFor(100)
    return
  }
  await runFor(random.between(0, random.pick([0, 50, 500, 500, 3000, 3000, 3000, 12_000, 12_000, random.chance(0.3) ? 2 * REPORT_INTERVAL : 30_000])))
}

async function step(world: World, name: string, act: () => unknown) {
  world.tell(name)
  act()
  await runFor(SETTLE_MS)
}

function checkConnected(world: World) {
  const wanted = world.boundTo(world.userId!)
  const { linked } = world
  if (linked.length !== 1 || linked[0] !== wanted)
    world.fault(`the phone should be linked to ${wanted && nameOf(wanted)}, but is to [${linked.map(nameOf)}]`)
  else if (!world.app.useWatchStatusStore().isConnected)
    world.fault('the link stands, but the app does not show it')
}

function checkLinksAllowed(world: World) {
  for (const owned of world.linked) {
    // On Android, Huawei's kit sends the app to the background as it starts: the app can't tell that from the user's doing.
    const mayOutliveHiding = world.system === 'android' && isHuawei(owned.watch)
    if (owned.ownerId !== world.userId)
      world.fault(`${nameOf(owned)} is still linked after the sign-out`)
    else if (!world.isShown && !mayOutliveHiding)
      world.fault(`${nameOf(owned)} is linked while the app is hidden`)
  }
  if (!world.linked.length && world.app.useWatchStatusStore().isConnected)
    world.fault('the app shows a link that is gone')
}

/** An X3 remembers the last user that the app has logged in to it. */
function checkLogins(world: World) {
  for (const owned of world.watches) {
    const { userId = owned.ownerId } = owned.watch.memory
    if (!world.ownersOf(owned).includes(Number(userId)))
      world.fault(`${nameOf(owned)} was logged in as "${userId}"`)
  }
}

/** The person gets one request to connect, and one report over a link that has come back by itself. */
async function checkRecovery(world: World, user: User, personId: number) {
  if (world.userId !== personId) {
    await step(world, 'sign-out', () => user.signOut())
    checkLinksAllowed(world)
    await step(world, `${personId} signs in`, () => user.signIn(personId))
  }
  if (!world.boundTo(personId))
    await step(world, `${personId} binds a watch`, () => user.bindOtherWatch(personId))
  checkConnected(world)

  await runFor(REPORT_INTERVAL)
  const bound = world.boundTo(personId)!
  const held = heldBy(bound)
  await step(world, 'a last drop', dropNow)
  checkConnected(world)
  checkStored(world, bound, held, 'holds')
  for (const owned of world.watches.filter(({ ownerId }) => ownerId === personId))
    checkStored(world, owned, forgottenBy(world, owned), 'has given up')
}

/** With nothing else in the way, the last of many quick changes decides, and needs no further request. */
async function checkFlicking(world: World, user: User, endsShown: boolean) {
  const { between, pick } = world.random
  for (let left = between(3, 6); left > 0 || world.isShown !== endsShown; left--) {
    world.tell(world.isShown ? 'app hidden' : 'app shown')
    user[world.isShown ? 'hide' : 'show']()
    await runFor(between(0, pick([0, 300, 800, 800, 3000])))
  }
  await runFor(SETTLE_MS)
  checkLinksAllowed(world)
  if (endsShown)
    checkConnected(world)
}

/** Only the phone's storage tells the next start what was under way. */
async function dieAndReturn(world: World, user: User) {
  world.tell('the system kills the app')
  killApp()
  Object.assign(user, { isWaiting: false, isMeasuring: false })
  await runFor(world.random.between(0, world.random.pick([0, 60_000])))
  world.tell('the app starts again')
  world.launch(await startApp())
  user.show()
}

async function storm(world: World) {
  const network = new Network(world)
  const user = new User(world)
  await world.firstLaunch()
  user.show()
  for (let left = world.random.between(3, 25); left > 0; left--) {
    await letTimePass(world, network)
    checkLogins(world)
    if (world.killsApp && world.random.chance(0.1))
      await dieAndReturn(world, user)
    else
      letSomethingHappen(world, user, network)
  }

  await letTimePass(world, network)
  await step(world, 'calm: Bluetooth on, the watches in reach, the network good', () => {
    calmDown(network)
    user.endEcg()
  })
  checkLinksAllowed(world)

  // It also finds out a session that the server has ended.
  await step(world, 'one more request', () => user.show())
  for (const personId of world.userId === PEOPLE[1] ? [...PEOPLE].reverse() : PEOPLE)
    await checkRecovery(world, user, personId)
  await checkFlicking(world, user, true)
  await checkFlicking(world, user, false)
}

stormTest('weathers storm %i', seed => new World(seed), storm)
