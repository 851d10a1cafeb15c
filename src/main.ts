import { createPinia } from 'pinia'
import { createSSRApp } from 'vue'
import { setAuthExpiredHandler } from '@/api/authExpired'
import { handleAuthExpired } from '@/services/authExpired'
import { personInTitle } from '@/services/personInTitle'
import { startUp } from '@/services/startUp'
import { useUserStore } from '@/store/modules/user'
import { imgUrl } from '@/utils/envConfig'
import App from './App.vue'
import 'virtual:uno.css'

export function createApp() {
  startUp()
  const app = createSSRApp(App)
  app.config.globalProperties.$imgUrl = imgUrl
  app.mixin(personInTitle)
  app.use(createPinia())
  useUserStore()
  setAuthExpiredHandler(handleAuthExpired)
  app.config.errorHandler = error => console.error('err.stack: ', (error as Error | undefined)?.stack)
  return { app }
}
