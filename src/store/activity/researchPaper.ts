/*
 * Evens out a paper from the back end: `paperOf` goes down through questions, rows and options,
 * puts each list through `listOf` and turns option names and answers into texts, on copies of the
 * objects it gets.
 */
import { type Id, listOf } from '../records'
import type { PaperQuestion, ResearchOption, ResearchPaper, ResearchRow } from './researchTypes'

/**
 * A 0 must become "0": a plain truth test would lose it as no answer.
 */
const textOf = (name: Id | null | undefined) =>
  name === null || name === undefined ? undefined : String(name)

/** Answers name options by texts, whatever the back end sends. */
const optionOf = (option: ResearchOption): ResearchOption => ({
  ...option,
  name: String(option.name),
  answer: textOf(option.answer),
})

const optionsOf = ({ questionAttrs }: PaperQuestion | ResearchRow) =>
  listOf(questionAttrs).map(optionOf)

const rowOf = (row: ResearchRow): ResearchRow => ({
  ...row,
  questionAttrs: optionsOf(row),
  choose: textOf(row.choose),
})

const questionOf = (question: PaperQuestion): PaperQuestion => ({
  ...question,
  questionAttrs: optionsOf(question),
  subs: listOf(question.subs).map(rowOf),
  answer: textOf(question.answer),
})

export const paperOf = (paper: ResearchPaper): ResearchPaper => ({
  ...paper,
  questions: listOf(paper.questions).map(questionOf),
})
