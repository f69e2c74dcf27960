import { defineConfig } from 'vitest/config'
import { source } from './vite.config.ts'

// who does not watch reads only what failed, and what the tests themselves print
const printed = process.stdout.isTTY ? 'default' : 'minimal'

// Node's own localStorage would stand in the way of the page's
const withoutOwnStorage = '--no-experimental-webstorage'

export default defineConfig({
  test: {
    // one report for each run, or the journeys would replace the unit tests
    reporters: [[printed, { silent: false }], ...(process.env.CI ? ['json'] : [])],
    outputFile: `.cache/reports/${process.pid}.json`,
    projects: [
      {
        ...source,
        // as Node finds them: vant is one file then, and not four hundred
        resolve: { ...source.resolve, mainFields: ['main'] },
        test: {
          name: 'unit',
          include: ['src/**/*.test.ts', 'demo/**/*.test.ts'],
          pool: 'threads',
          execArgv: process.allowedNodeEnvironmentFlags.has(withoutOwnStorage) ? [withoutOwnStorage] : [],
          environment: 'happy-dom',
          // a page of somebody else's would be asked for over the real network
          environmentOptions: {
            happyDOM: { settings: { navigation: { disableChildFrameNavigation: true } } },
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
          testTimeout: 120_000,
          hookTimeout: 120_000,
          expect: { poll: { timeout: 10_000 } },
        },
      },
    ],
  },
})
