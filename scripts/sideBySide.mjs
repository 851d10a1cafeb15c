// `node scripts/sideBySide.mjs lint typecheck …` runs npm scripts, two at a time, since each takes gigabytes.
// Each one's output is printed whole when it has ended. The first failure ends the run.
import { spawn } from 'node:child_process'
import process from 'node:process'

const waiting = process.argv.slice(2)
const running = new Set()

/** With the processes that npm has started. */
function stop() {
  process.exitCode = 1
  running.forEach(({ pid }) => process.kill(-pid))
}

function startNext() {
  const name = waiting.shift()
  if (!name)
    return
  const start = Date.now()
  let output = ''
  const script = spawn('npm', ['run', name], { detached: true })
  running.add(script)
  for (const stream of [script.stdout, script.stderr])
    stream.setEncoding('utf8').on('data', part => output += part)
  script.on('close', (code) => {
    running.delete(script)
    // A script that was stopped has nothing to tell.
    if (process.exitCode)
      return
    process.stdout.write(output)
    console.log(`\n${name} ${code === 0 ? 'passed' : 'FAILED'} after ${Math.round((Date.now() - start) / 1000)} s`)
    if (code === 0)
      return startNext()
    stop()
  })
}

for (const signal of ['SIGINT', 'SIGTERM'])
  process.on(signal, stop)

startNext()
startNext()
