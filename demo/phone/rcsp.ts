// The library that speaks to an X5 or ET620 which takes a new firmware. Every byte goes through the app's own ways.
import type { RcspFrame } from '../devices/veepoo/rcspFrames'
import type * as Real from '@/platform/rcsp'
import { createListeners } from '@/utils/listeners'
import { createFrameReader, encodeFrame } from '../devices/veepoo/rcspFrames'
import { onPhoneReset } from './controls'
import { offerPlugin } from './plugin'

export * from '@/platform/rcsp'

/**
 * What the app hands to init: a way to send bytes, plus its own connecting and scanning.
 */
type Ways = Parameters<Real.RcspLibrary['wrapperManager']['init']>[0]

/**
 * One connected device. info stays empty until the device has answered GET_TARGET_INFO, and its
 * presence is what counts as being connected to the app.
 */
interface Session {
  device: Real.RcspDevice
  info?: Real.RcspDeviceInfo
  read: (packet: Uint8Array) => void
  /** The commands without an answer yet, by sequence number. */
  waiting: Map<number, { callbacks?: Real.RcspAnswerCallbacks, timer: ReturnType<typeof setTimeout> }>
}

const PROTOCOL_MTU = 512
const INIT_TIMEOUT_MS = 3000
const [TIMED_OUT, DISCONNECTED] = [-12, 0]

/**
 * Set by init, which must run before anything is sent, connected or scanned.
 */
let ways: Ways
let sn = 0
const sessions = new Map<string, Session>()
const deviceEvents = createListeners<Real.DeviceManagerEvent>()
const initEvents = createListeners<Real.RcspInitEvent>()
const callbacks = new Set<Real.RcspCallbacks>()

function observable<Event>(listeners: { add: (listener: (event: Event) => void) => unknown, remove: (listener: (event: Event) => void) => void }) {
  return {
    observe: ({ onEvent }: { onEvent: (event: Event) => void }) => void listeners.add(onEvent),
    removeObserve: ({ onEvent }: { onEvent: (event: Event) => void }) => listeners.remove(onEvent),
  }
}

/**
 * Both data and block travel as the frame's bytes; data wins if both are given. The other
 * parameters are passed on under their own names.
 */
function write({ device }: Session, { param = {}, ...command }: RcspFrame) {
  const { data, block, ...values } = param
  ways.sendData(device.deviceId, encodeFrame({ ...command, param: { ...values, bytes: data ?? block } }))
}

/**
 * Without a session the command is dropped, and neither of the answer callbacks runs.
 */
function sendCommand(session: Session | undefined, command: Partial<RcspFrame> & Pick<RcspFrame, 'name'>, timeoutMs: number, answer?: Real.RcspAnswerCallbacks) {
  if (!session)
    return
  // A response keeps the sequence number of the command it answers and expects no answer, so it
  // gets no number or timer of its own.
  if (command.isResponse)
    return write(session, command as RcspFrame)
  // The number has to fit in one byte: after 255 comes 0. All sessions draw from the same counter.
  const own = sn = (sn + 1) % 256
  const timer = setTimeout(() => {
    session.waiting.delete(own)
    answer?.onError(session.device, TIMED_OUT, '命令超时')
  }, timeoutMs)
  // The entry must exist before the write, or an answer that arrives during it would find nothing
  // waiting.
  session.waiting.set(own, { callbacks: answer, timer })
  write(session, { ...command, sn: own })
}

/**
 * Commands from the device go to all registered callbacks. Responses go to the one sender with the
 * same sequence number; a response that comes after the timeout finds no entry and is ignored.
 */
function hear(session: Session, frame: Real.RcspCommand & { sn: number }) {
  if (!frame.isResponse)
    return callbacks.forEach(({ onRcspCommand }) => onRcspCommand?.(session.device, frame))
  const command = session.waiting.get(frame.sn)
  session.waiting.delete(frame.sn)
  clearTimeout(command?.timer)
  command?.callbacks?.onCmdResponse(session.device, frame)
}

function tellInit(device: Real.RcspDevice, isInit: boolean) {
  callbacks.forEach(({ onRcspInit }) => onRcspInit?.(device, isInit))
  initEvents.tell({ type: 'onRcspInit', device, isInit })
}

/**
 * Ending an earlier session of the same device stops its timers. It also moves the device to the
 * end of the Map, which sessionInUse relies on, since setting an existing key would keep its old
 * place.
 */
function begin(device: Real.RcspDevice) {
  end(device)
  const session: Session = { device, waiting: new Map(), read: createFrameReader(frame => hear(session, frame as Real.RcspCommand & { sn: number })) }
  sessions.set(device.deviceId, session)
  sendCommand(session, { name: 'GET_TARGET_INFO' }, INIT_TIMEOUT_MS, {
    onCmdResponse(_, { param: { bleAddr, double, bootLoader, mandatory } = {} }) {
      session.info = { bleAddr, isSupportDoubleBackup: double, isNeedBootLoader: bootLoader, mandatoryUpgradeFlag: mandatory, receiveMtu: PROTOCOL_MTU }
      tellInit(device, true)
    },
    // After a timeout the session remains but has no info, so the device still counts as not
    // connected.
    onError: () => tellInit(device, false),
  })
}

/**
 * Commands still waiting are dropped silently: their timers stop and onError isn't called. The
 * result tells whether there was a session.
 */
function end({ deviceId }: Real.RcspDevice) {
  const session = sessions.get(deviceId)
  session?.waiting.forEach(({ timer }) => clearTimeout(timer))
  sessions.delete(deviceId)
  return !!session
}

/**
 * A Map keeps insertion order, so this is the device that connected last.
 */
const sessionInUse = () => [...sessions.values()].slice(-1)[0]

const rcspOperation: Real.RcspOperation = {
  isDeviceConnected: () => !!sessionInUse()?.info,
  getUsingDevice: () => sessionInUse()?.device,
  getDeviceInfo: ({ deviceId }) => sessions.get(deviceId)?.info,
  sendRCSPCommand: ({ deviceId }, ...command) => sendCommand(sessions.get(deviceId), ...command),
  addOnRcspCallback: added => void callbacks.add(added),
  removeOnRcspCallback: removed => void callbacks.delete(removed),
}

const library: Real.RcspLibrary = {
  setLogger: () => {},
  wrapperManager: {
    ...observable(initEvents),
    init(given) {
      ways = given
      ways.getBleConnect().addCallback({
        onMTUChange: (device, block) => deviceEvents.tell({ type: 'onBleDataBlockChanged', device, status: 0, block }),
        onConnectSuccess: begin,
        // The callbacks hear of a lost link only if the device had a session, so a second report
        // of the same loss stays quiet.
        onConnectDisconnect: device => end(device) && callbacks.forEach(({ onConnectStateChange }) => onConnectStateChange?.(device, DISCONNECTED)),
      })
      ways.getBleScan().addCallback({
        onScanStart: () => deviceEvents.tell({ type: 'onDiscoveryStatus', bStart: true }),
        onScanFinish: () => deviceEvents.tell({ type: 'onDiscoveryStatus', bStart: false }),
        onFound: devices => devices.forEach(device => deviceEvents.tell({ type: 'onDiscovery', device, rawData: device.advertisData })),
      })
    },
    // Bytes from a device without a session are dropped. The rest go to the session's reader,
    // which passes frames to hear.
    onReceiveData: (deviceId, bytes) => sessions.get(deviceId)?.read(new Uint8Array(bytes)),
    // There is no wrapper until the device has given its info.
    getCurrentRcspOperateWrapper: () => sessionInUse()?.info && { rcspOperation },
  },
  deviceManager: {
    ...observable(deviceEvents),
    init: () => {},
    connecDevice: device => void ways.getBleConnect().connectDevice(device),
    disconnectDevice: device => ways.getBleConnect().disconnect(device),
    starScan: () => void ways.getBleScan().startScan(),
    stopScan: () => ways.getBleScan().stopScan(),
  },
}

// Offered without a bridge, so the app gets this very object, and its nested functions and
// callbacks work unchanged.
offerPlugin('Rcsp', library)

// Ending the sessions stops their timers, so no timeout reports into the time after the reset.
// ways and sn keep their values.
onPhoneReset(() => {
  sessions.forEach(({ device }) => end(device))
  callbacks.clear()
})
