/*
 * Builds the list of places a share can go to, each with its label, icon, colour and share type.
 * The caller's keys decide which targets appear and in what order. The share type then selects the
 * way of sharing, and `flag` separates two targets that have the same type.
 */
import {
  Aperture,
  AtSign,
  Link2,
  MessageCircle,
  MessageSquareText,
  MessagesSquare,
  Star,
} from '@lucide/vue'
import type { Component } from 'vue'
import { texts } from '@/i18n'

export type TargetKey = 'pengyouquan' | 'weixin' | 'qq' | 'xinlang' | 'ask' | 'copy' | 'msg'

/** 4 is the community, 5 copies the link, the others are apps on the phone. */
export type ShareType = 1 | 2 | 3 | 4 | 5 | 6

export interface ShareTarget {
  key: TargetKey
  text: string
  icon: Component
  colour: string
  shareType: ShareType
  /** Tells apart the places within one app. */
  flag?: 'timeline'
}

/**
 * `msg` is left out, so text messages are offered only where a caller names that key.
 */
const USUAL: TargetKey[] = ['pengyouquan', 'weixin', 'qq', 'xinlang', 'ask', 'copy']

/** The targets by their keys, in that order. */
export function shareTargets(keys: readonly string[] = USUAL): ShareTarget[] {
  // Labels are taken by position, 0 to 4, so reordering the translated list would put wrong names
  // on the icons.
  const { shareItemList: names } = texts.componentsStrings.componentsShare
  const { copy, message } = texts.engagementStrings.share
  const all: ShareTarget[] = [
    {
      key: 'pengyouquan',
      text: names[0]!,
      icon: Aperture,
      colour: '#2fb344',
      shareType: 1,
      flag: 'timeline',
    },
    { key: 'weixin', text: names[1]!, icon: MessageCircle, colour: '#2fb344', shareType: 1 },
    { key: 'qq', text: names[2]!, icon: Star, colour: '#f2a900', shareType: 2 },
    { key: 'xinlang', text: names[3]!, icon: AtSign, colour: '#e5484d', shareType: 3 },
    { key: 'ask', text: names[4]!, icon: MessagesSquare, colour: '#0b63e5', shareType: 4 },
    { key: 'copy', text: copy, icon: Link2, colour: '#5b6b7f', shareType: 5 },
    { key: 'msg', text: message, icon: MessageSquareText, colour: '#0ea5a4', shareType: 6 },
  ]
  // Unknown keys vanish: `['copy', 'x', 'qq']` gives two targets, copy first. An empty list gives
  // none, not the usual ones.
  return keys.flatMap((key) => all.find((target) => target.key === key) ?? [])
}
