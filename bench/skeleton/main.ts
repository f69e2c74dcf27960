/*
 * Starts the bare Vue app with Vant's whole stylesheet loaded first.
 */
import 'vant/lib/index.css'
import { createApp } from 'vue'
import Skeleton from './Skeleton.vue'

createApp(Skeleton).mount('#app')
