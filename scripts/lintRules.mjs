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

const YOUNG_SELECTOR = /:(?:is|where|has|focus-visible)\b|:not\((?:[^()]*,|$)/

/** The build translates selectors for older engines in styles alone; in a script these throw there. */
const noYoungSelectors = {
  create(context) {
    const check = (node, text) => {
      const [found] = YOUNG_SELECTOR.exec(text) ?? []
      if (found)
        context.report({ node, message: `Chromium 80 can't read the selector "${found}".` })
    }
    return {
      Literal: (node) => check(node, String(node.value)),
      TemplateElement: (node) => check(node, node.value.raw),
    }
  },
}

export default {
  meta: { name: 'house' },
  rules: { 'no-raw-markup': noRawMarkup, 'no-young-selectors': noYoungSelectors },
}
