import { needPort } from './lib/free-port.mjs'
import { buildWhenChanged, setUp } from './lib/setup.mjs'

// Asked before a build replaces the app that a running service sends.
await needPort(process.env.PORT || 5180, process.env.VELMOR_HOST || 'localhost')
await setUp()
await buildWhenChanged()
await import('../dist/backend/main.js')
