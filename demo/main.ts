/*
 * Starts the demo server from the command line, with port and company taken from the environment,
 * and ends with code 1 if either can't be used.
 */
import { type CompanyName, companies } from './companies'
import { startDemo } from './server'

/**
 * A missing, empty or zero `PORT` gives 8080.
 */
const port = Number(process.env.PORT || 8080)
const company = (process.env.COMPANY || undefined) as CompanyName | undefined
// The cast above checks nothing, so a misspelt name is caught here.
if (company && !(company in companies)) {
  console.error(`No company "${company}". There are: ${Object.keys(companies).join(', ')}.`)
  process.exit(1)
}

try {
  const { url } = await startDemo({ port, company, dev: process.argv.includes('--dev') })
  console.log(`
  ${url}

  learner  / Learner-2026    a member
  newcomer / Newcomer-2026   signs in for the first time
  locked   / Locked-2026     a locked account

  Sent codes and mails: ${url}/demo/outbox
`)
} catch (error) {
  // A taken port gets a plain hint; any other error is printed whole with its stack.
  const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE'
  console.error(isTaken ? `Port ${port} is in use. Set PORT to another one.` : error)
  process.exit(1)
}
