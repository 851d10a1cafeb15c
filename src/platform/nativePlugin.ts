/** For the modules of this folder. Nothing in WeChat, on the web and in an app that was packed without the plug-in. */
export function nativePlugin<Plugin>(name: string): Plugin | undefined {
  return typeof plus === 'undefined' ? undefined : uni.requireNativePlugin?.(name) ?? undefined
}
