import { spawn, spawnSync } from 'node:child_process'

const WINDOWS = process.platform === 'win32'

/** Runs a command to its end; its output is shown only when it fails. */
export function run(command, args) {
  const { status, stdout, stderr, error } = spawnSync(command, args, {
    encoding: 'utf8',
    shell: WINDOWS,
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    maxBuffer: 64 * 1024 * 1024,
  })
  if (status === 0) return
  process.stderr.write(`${stdout ?? ''}${stderr ?? ''}`)
  throw new Error(`${command} ${args.join(' ')} failed${error ? `: ${error.message}` : ''}`)
}

/** Runs a tool of the project beside others; resolves with its exit code and what it printed. */
export function runTool(name, args = []) {
  return new Promise((resolve) => {
    const child = spawn('npx', ['--no-install', name, ...args], { shell: WINDOWS })
    let output = ''
    child.stdout.on('data', (chunk) => (output += chunk))
    child.stderr.on('data', (chunk) => (output += chunk))
    child.on('close', (code) => resolve({ code, output }))
  })
}
