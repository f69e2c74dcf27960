import { resolve } from 'node:path'
import { build } from 'vite'

/** Built as the app is, so that only what they are made of differs. */
export const buildSkeleton = (folder) =>
  build({
    configFile: 'vite.config.ts',
    root: 'bench/skeleton',
    logLevel: 'warn',
    build: { outDir: resolve(folder), emptyOutDir: true },
  })
