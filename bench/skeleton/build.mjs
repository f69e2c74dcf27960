import { resolve } from 'node:path'
import { build } from 'vite'

/** Built as the app is, but for the app's own way to divide itself into files. */
export const buildSkeleton = (folder) =>
  build({
    configFile: 'vite.config.ts',
    root: 'bench/skeleton',
    logLevel: 'warn',
    build: {
      outDir: resolve(folder),
      emptyOutDir: true,
      rolldownOptions: { output: { codeSplitting: true } },
    },
  })
