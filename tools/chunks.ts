import { fileURLToPath } from 'node:url'
import { normalizePath, type Rolldown } from 'vite'

/** As the bundler writes it: with "/" on Windows too. */
const fileAt = (path: string) => normalizePath(fileURLToPath(new URL(`../${path}`, import.meta.url)))

type Modules = Parameters<Exclude<Rolldown.CodeSplittingGroup['name'], string>>[1]

/** The control kit's one entrance leads to all of its parts; only those that a module names come along. */
const KIT = fileAt('node_modules/vant/es/index.mjs')
const kitParts = (code: string) =>
  [...code.matchAll(/import \{([^}]+)\} from ["']vant["']/g)]
    .flatMap(([, names]) => names.split(','))
    .map((name) =>
      name
        .trim()
        .split(' ')[0]
        .replace(/(?!^)([A-Z])/g, '-$1')
        .toLowerCase(),
    )
    .map((part) => fileAt(`node_modules/vant/es/${part}/index.mjs`))

/** A module with all that it needs before it can run. */
function closureOf(id: string, modules: Modules, found = new Set<string>()) {
  const module = modules.getModuleInfo(id)
  if (found.has(id) || !module) return found
  found.add(id)
  for (const next of module.importedIds.flatMap((next) => (next === KIT ? kitParts(module.code ?? '') : next)))
    closureOf(next, modules, found)
  return found
}

const featureOf = (id: string) => /\/src\/features\/([^/]+)\//.exec(id)?.[1] ?? null

/** Whether the module at this path needs another one before it can run. */
function needsOf(path: string) {
  let needed: Set<string> | undefined
  return (id: string, modules: Modules) => (needed ??= closureOf(fileAt(path), modules)).has(id)
}

/**
 * Left alone, the bundler makes a file for every page and one of everything that two pages share: dozens of requests
 * before a page can be drawn, and as many scripts and stylesheets to take in while a person already taps. So there is one
 * file for the start, one for the home screen, one for each feature and one for what features share.
 */
export function fewChunks(): Rolldown.OutputOptions['codeSplitting'] {
  const startNeeds = needsOf('src/app/main.ts')
  const homeNeeds = needsOf('src/features/home/HomePage.vue')
  return {
    // or the first file takes the libraries of the others along
    includeDependenciesRecursively: false,
    groups: [
      { debugName: 'start', name: (id, modules) => (startNeeds(id, modules) ? 'start' : null) },
      { debugName: 'home', name: (id, modules) => (homeNeeds(id, modules) ? 'home' : null) },
      { debugName: 'features', name: featureOf },
      { name: 'parts', test: /\/src\/(shared|api|platform)\/|\/node_modules\/@?vant\/|~icons/, minShareCount: 2 },
    ],
  }
}
