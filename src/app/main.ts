import './oldPhones'
import 'vant/lib/index.css'
import '@/shared/look/tokens.css'
import '@/shared/look/base.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { letMouseSwipe } from '@/platform/device'
import { fetchChunks, whenIdle } from '@/platform/chunks'
import { storageLoaded } from '@/platform/storage'
import { readyToRead } from '@/platform/words'
import { takeCopied } from '@/shared/ui/form/takeCopied'
import App from './App.vue'
import { pages } from './registry'
import { start } from './start'

// loaded ahead: asked for by the first texts, the fonts would come after these have been drawn
for (const weight of [400, 600]) void document.fonts?.load(`${weight} 1em Barlow`).catch(() => undefined)

takeCopied()

void storageLoaded().then(async () => {
  const app = createApp(App).use(createPinia())
  app.config.errorHandler = (error) => console.error(error)
  app.mount('#app')
  // uses the time in which the first page's code is loading
  whenIdle(readyToRead)
  await start()
  void letMouseSwipe()
  setTimeout(() => fetchChunks(Object.values(pages)), 3000)
})
