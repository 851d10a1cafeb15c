import type * as Real from '@/platform/profile'
import { offerControls, phoneState } from './controls'

const systems = {
  android: { uniPlatform: 'app', platform: 'android', osName: 'android', system: 'Android 14', brand: 'xiaomi', androidSdkLevel: 34 },
  ios: { uniPlatform: 'app', platform: 'ios', osName: 'ios', system: 'iOS 17.5', brand: 'apple', androidSdkLevel: 0 },
  harmony: { uniPlatform: 'app', platform: 'harmony', osName: 'harmonyos', system: 'OpenHarmony 5.0', brand: 'huawei', androidSdkLevel: 0 },
}

// The demo claims to be a phone: on a plain web platform most of the app's device code would never run.
const profile = phoneState<Real.PhoneProfile>('profile', () => ({
  ...systems.android,
  isWebBuild: true,
  appVersion: '1.0.0',
  resourceVersion: '',
  compilerVersion: '5.26',
  statusBarHeight: 0,
  miniProgramAppId: '',
}))

export const getPhoneProfile: typeof Real.getPhoneProfile = () => profile

/** `demo.setSystem('ios')`, then reload. */
export function setSystem(system: keyof typeof systems, changes: Partial<Real.PhoneProfile> = {}) {
  Object.assign(profile, systems[system], changes)
}

offerControls({ setSystem })
