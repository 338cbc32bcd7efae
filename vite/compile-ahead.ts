import type { Plugin } from 'vite'

/**
 * Lets browsers compile the files of these names whole while they still arrive, beside the app's own work. For those of
 * which nearly all runs at once: a function is otherwise compiled when it is first called.
 */
export function compileAhead(...names: readonly string[]): Plugin {
  return {
    name: 'velmor:compile-ahead',
    generateBundle: {
      // The browser reads the note only in front of all else, where Vite writes something as well.
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== 'chunk' || !names.includes(file.name)) continue
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
        }
      },
    },
  }
}
