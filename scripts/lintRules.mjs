import { readFileSync } from 'node:fs'

const RAW_MARKUP = /\s(?:v-html|(?:v-bind)?:inner-?html|\.innerhtml)\b/gi

/** The linter hands over scripts alone, so the template is read from the file. */
const noRawMarkup = {
  create: (context) => ({
    Program(node) {
      const source = readFileSync(context.filename, 'utf8')
      const template = /^<template>$.*^<\/template>$/ms.exec(source)?.[0] ?? ''
      for (const [found] of template.matchAll(RAW_MARKUP)) {
        const message = `No ${found.trim()}: show texts by MemberText or OrganisationText.`
        context.report({ node, message })
      }
    },
  }),
}

export default { meta: { name: 'house' }, rules: { 'no-raw-markup': noRawMarkup } }
