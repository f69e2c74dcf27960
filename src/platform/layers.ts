import { createApp, h, shallowReactive, watch, type Component } from 'vue'
import { questionInFront } from './overlays'
import { refuseTaps } from './stack'

/** How to close each full-screen view over the pages, the scanner and the preview, bottom to top. */
export const layers = shallowReactive<(() => void)[]>([])

/** Lays a view over every page until it emits `answer`; undefined when it is closed without one. */
export const layOver = <T>(view: Component, props: Record<string, unknown>) =>
  new Promise<T | undefined>((resolve) => {
    const place = document.body.appendChild(document.createElement('div'))
    // above every page, below toasts and questions
    place.style.cssText = 'position: fixed; inset: 0; z-index: 2500; isolation: isolate; outline: none'
    place.tabIndex = -1
    const finish = (answer?: T) => {
      if (!layers.includes(close)) return
      layers.splice(layers.indexOf(close), 1)
      app.unmount()
      place.remove()
      refuseTaps()
      resolve(answer)
    }
    const close = () => finish()
    const app = createApp({
      setup() {
        const isAsking = () => questionInFront.value !== undefined
        watch(isAsking, (is) => ((place.inert = is), is || place.focus()), { immediate: true })
        return () => h(view, { ...props, onAnswer: finish })
      },
    })
    layers.push(close)
    app.mount(place)
  })

/** For the system's back key: true when it has closed something. */
export function closeTopLayer() {
  const close = layers.at(-1)
  close?.()
  return close !== undefined
}

export function closeAllLayers() {
  while (closeTopLayer());
}
