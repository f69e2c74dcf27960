/// <reference types="vite/client" />
declare module '*.vue' {
  import type { Component } from 'vue'
  const component: Component
  export default component
}

declare module '@vant/touch-emulator'

declare module 'hls.js/light' {
  export { default } from 'hls.js'
}

declare const __VERSION_NAME__: string
declare const __VERSION_CODE__: number
