/** The readable pages under /h5/. `weight-camp` is `weight-guide` with buttons that send messages to the app. */
export type HostedPageName = 'salt-week' | 'walking-month' | 'flu-vaccine' | 'checkup-guide' | 'home-safety' | 'weight-camp' | 'weight-guide'

/** The whole address, since the app shows only http(s) ones. `origin` comes with every call. */
export const hostedPage = (origin: string, name: HostedPageName) => `${origin}/h5/${name}.html`
