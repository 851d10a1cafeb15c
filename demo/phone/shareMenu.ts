import { offerControls } from './controls'

type PageHook = 'onHide' | 'onShow' | 'onShareAppMessage'

/** A browser has no share menu. This asks the top page for its card as a phone's menu does, and gives the address that the card opens. */
async function sharePage() {
  const page = getCurrentPages().slice(-1)[0] as unknown as { $: Partial<Record<PageHook, ((event: object) => any)[]>> }
  const run = (hook: PageHook) => page.$[hook]?.map(call => call({ from: 'menu' })).slice(-1)[0]
  const answer = run('onShareAppMessage')
  if (!answer)
    return void uni.showToast({ title: '这个页面没有可以分享的内容', icon: 'none' })
  // As in WeChat, a card that is still being made comes in its place.
  const card = await answer.promise ?? answer

  run('onHide')
  const { shareToWeixin } = await import('./share')
  await shareToWeixin({ type: 5, title: card.title, imageUrl: card.imageUrl, miniProgram: { id: '', type: 0, webUrl: '', path: card.path } }).catch(() => {})
  run('onShow')
  return `${location.origin}/#${card.path}`
}

offerControls({ sharePage })
