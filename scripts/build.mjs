/*
 * Waits for setup, then for the build, before naming the output folder.
 */
import { buildWhenChanged, setUp } from './lib/setup.mjs'

await setUp()
await buildWhenChanged()
console.log('The app lies in dist/app.')
