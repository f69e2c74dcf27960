import { defineConfig } from 'vitest/config'
import { source } from './vite.config.ts'

const onBuiltApp = process.env.JOURNEYS_ON === 'dist'

export default defineConfig({
  test: {
    reporters: process.env.CI
      ? ['default', ['json', { outputFile: `.cache/reports/${onBuiltApp ? 'built' : 'source'}.json` }]]
      : ['default'],
    projects: [
      {
        ...source,
        test: {
          name: 'unit',
          include: ['src/**/*.test.ts', 'demo/**/*.test.ts'],
          environment: 'happy-dom',
          // a page of somebody else's would be asked for over the real network
          environmentOptions: {
            happyDOM: { settings: { disableIframePageLoading: true } },
          },
          setupFiles: ['tools/test-setup.ts'],
          mockReset: true,
          restoreMocks: true,
          unstubGlobals: true,
        },
      },
      {
        test: {
          name: 'journeys',
          // the demo club lives where its phones do: on a month's last evening it would have nothing yet for their new one
          env: { TZ: 'Asia/Shanghai' },
          include: ['e2e/**/*.journey.ts'],
          globalSetup: ['e2e/chromium.ts'],
          // One dev server and one browser for each worker, kept from one file to the next.
          isolate: false,
          maxWorkers: 3,
          sequence: { groupOrder: 1 },
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
})
