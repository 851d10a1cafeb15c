/* global Component */
// With `custom: true` WeChat demands a component here. It stays empty: components/frame/TabBar is the bar on every target.
Component({})
