import { fileURLToPath } from 'node:url'
import type { Rolldown } from 'vite'

const fileAt = (path: string) => fileURLToPath(new URL(`../${path}`, import.meta.url))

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

/**
 * Left alone, the bundler makes a file of its own of everything that two pages share: dozens of requests before a page
 * can be drawn. So the start is one file, the home screen another and the parts that pages share a third.
 */
export function fewChunks(): Rolldown.OutputOptions['codeSplitting'] {
  let start: Set<string> | undefined
  let home: Set<string> | undefined
  return {
    // or the first file takes the libraries of the others along
    includeDependenciesRecursively: false,
    groups: [
      {
        debugName: 'start and home',
        name(id, modules) {
          start ??= closureOf(fileAt('src/app/main.ts'), modules)
          home ??= closureOf(fileAt('src/features/home/HomePage.vue'), modules)
          if (start.has(id)) return 'start'
          return home.has(id) ? 'home' : null
        },
      },
      { name: 'parts', test: /src\/(shared|api|platform)\/|node_modules\/@?vant\/|~icons/, minShareCount: 2 },
    ],
  }
}
