import { dirname, relative, resolve } from 'node:path'

/** From the ground up: a file imports from its own layer and from those before it. */
const LAYERS = [
  ['platform', 'static', 'testing'],
  ['native-modules'],
  ['locale', 'utils'],
  ['api'],
  ['stores', 'composables'],
  ['nuv-ui'],
  ['components'],
  ['pages'],
]

const SRC = resolve(import.meta.dirname, '../src')

/** The layer of a file below src; the app's root files stand above all layers. */
function layerOf(file) {
  const folder = relative(SRC, file).split(/[\\/]/)[0]
  const index = LAYERS.findIndex((names) => names.includes(folder))
  return index < 0 ? LAYERS.length : index
}

/** Keeps the one direction of imports that the README draws. */
export const layers = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const check = ({ source }) => {
      const target = source?.value
      if (typeof target !== 'string' || !/^(@\/|\.)/.test(target)) return
      const file = target.startsWith('@/')
        ? resolve(SRC, target.slice(2))
        : resolve(dirname(context.filename), target)
      if (layerOf(file) > layerOf(context.filename)) {
        context.report({
          node: source,
          message: `Imports go downwards only: '${target}' lies above.`,
        })
      }
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}
