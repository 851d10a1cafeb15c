/**
 * Adds types to Vue's component instances and to the global scope, with nothing that exists at run
 * time. The empty export makes this a module: without it `declare global` would be an error, and
 * `declare module 'vue'` would declare the package anew instead of extending it.
 */
export {}

declare module 'vue' {
  interface ComponentCustomProperties {
    /**
     * Lets templates use the property with its type. The value itself has to be put on the app's
     * global properties.
     */
    $imgUrl: string
  }
}

/**
 * Interfaces of the same name merge, so the settings below join those that Vite already declares
 * for `import.meta.env`.
 */
declare global {
  /** By route; empty outside WeChat's build. */
  const WEIXIN_PAGE_TITLES: Record<string, string | undefined>

  /** The settings of `.env`. */
  interface ImportMetaEnv {
    /**
     * Vite hands variables to client code by their `VITE_` prefix. Each arrives as text, digits
     * included, and the type doesn't check that one is set.
     */
    readonly VITE_WX_APP_ID: string
    readonly VITE_DEFAULT_APP_ID: string
    readonly VITE_PARTNER_APP_ID: string
    readonly VITE_MAKER_APP_ID: string
    readonly VITE_SECOND_DOCUMENTS_APP_ID: string
    readonly VITE_HOST_DEVELOPMENT: string
    readonly VITE_HOST_TEST: string
    readonly VITE_HOST_PRODUCTION: string
    readonly VITE_HOST_PARTNER: string
    readonly VITE_HOST_DOCUMENT_PREVIEW: string
    readonly VITE_HOST_STORAGE: string
    readonly VITE_HOST_GLUCOSE_MONITOR: string
    readonly VITE_GLUCOSE_MONITOR_APP_ID: string
    readonly VITE_HOST_BODY_COMPOSITION: string
    readonly VITE_HOST_MAP_SERVICE: string
    readonly VITE_MAP_SERVICE_KEY: string
    readonly VITE_HOST_SCALE_CLOUD: string
    readonly VITE_HOST_SCALE_DATA: string
    readonly VITE_HOST_SCALE_FIRMWARE: string
    readonly VITE_SCALE_APP_ID: string
    readonly VITE_SCALE_PAYLOAD_KEY: string
    readonly VITE_SCALE_USER_KEY: string
    readonly VITE_SCALE_WIFI_PASSWORD: string
    readonly VITE_SHARE_MINI_PROGRAM_ID: string
    readonly VITE_SHARE_FALLBACK_URL: string
    readonly VITE_SHARE_LINK_KEY: string
    readonly VITE_ENTERPRISE_CHAT_CORP_ID: string
    readonly VITE_WEBSITE_RECORD_NUMBER: string
    readonly VITE_SERVICE_PHONE: string
    readonly VITE_CLEANSING_DRINK_NAME: string
    readonly VITE_ASSURANCE_FIRM: string
    readonly VITE_RIGHTS_FIRM: string
    readonly VITE_RIGHTS_CERTIFICATE_URL: string
    readonly VITE_RIGHTS_SERVICE_PHONE: string
    readonly VITE_VIDEO_DOCTOR_API_NAME: string
    readonly VITE_VIDEO_DOCTOR_PARTNER_API_NAME: string
    readonly VITE_FOUNDATION_NAME: string
    readonly VITE_VOLUNTEER_CAMPAIGN: string
    readonly VITE_TEST_PERIPHERAL_ID: string
    readonly VITE_ONE_KEY_LOGIN_IOS_KEY: string
    readonly VITE_ONE_KEY_LOGIN_ANDROID_KEY: string
    readonly VITE_PUSH_IOS_APP_KEY: string
    readonly VITE_T1_FIRMWARE_KEY: string
  }
}
