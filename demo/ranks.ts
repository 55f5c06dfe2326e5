/*
 * Joins the lottery and the leaderboards; only the lottery keeps state of its own.
 */
import type { Route } from './kernel/kernel'
import { boardRoutes } from './ranks/boards'
import { createLottery, lotteryRoutes } from './ranks/lottery'

/** Lottery and leaderboards. */
export const createState = () => ({ lottery: createLottery() })

export const routes: Route[] = [...lotteryRoutes, ...boardRoutes]
