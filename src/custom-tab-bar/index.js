/* global Component */
// With `custom: true` WeChat demands a component here. It stays empty: components/TabBar is the bar on every target.
Component({})
