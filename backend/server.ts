import type { AddressInfo } from 'node:net'
import fastifyStatic from '@fastify/static'
import websocket from '@fastify/websocket'
import Fastify from 'fastify'

/** Addresses that the backend answers; every other one belongs to the app. */
export function isBackendPath(url: string): boolean {
  return /^\/api(\/|\?|$)/.test(url)
}

export interface BackendOptions {
  /** Folder of the built app, served beside the API. */
  appFolder?: string
}

export async function createBackend({ appFolder }: BackendOptions = {}) {
  const server = Fastify({ forceCloseConnections: true })
  await server.register(websocket)
  if (appFolder) await server.register(fastifyStatic, { root: appFolder })
  return server
}

export async function startBackend({ port, ...options }: BackendOptions & { port: number }) {
  const server = await createBackend(options)
  await server.listen({ port, host: 'localhost' })
  console.log(`Velmor runs at http://localhost:${(server.server.address() as AddressInfo).port}`)
  return server
}
