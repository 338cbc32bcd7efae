/*
 * Turns passwords into salted scrypt hashes and checks them. A hash is one string, salt and key in
 * hex with a colon between, so isPassword can derive again with the salt it finds there.
 */
import { randomBytes, scrypt, scryptSync } from 'node:crypto'
import { promisify } from 'node:util'
import { isSame } from '../core/secrets'

/**
 * Part of the stored format: with another length, no key derived from now on would equal one
 * already saved.
 */
const KEY_BYTES = 32
const derive = promisify<string, string, number, Buffer>(scrypt)

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16).toString('hex')
  return `${salt}:${(await derive(password, salt, KEY_BYTES)).toString('hex')}`
}

export async function isPassword(password: string, hash: string): Promise<boolean> {
  const [salt = '', key = ''] = hash.split(':')
  return isSame((await derive(password, salt, KEY_BYTES)).toString('hex'), key)
}

const sampleHashes = new Map<string, string>()

/** For the sample accounts, which are made before the backend answers: each password is worked out once. */
export function hashSamplePassword(password: string): string {
  const salt = 'sample'
  const hash =
    sampleHashes.get(password) ?? `${salt}:${scryptSync(password, salt, KEY_BYTES).toString('hex')}`
  sampleHashes.set(password, hash)
  return hash
}
