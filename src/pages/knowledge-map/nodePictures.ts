/*
 * Turns a node's kind and branch into an SVG picture, given as a data address. Vue renders the
 * icon into a detached element, whose markup is then set into a disc of the same colour. Finished
 * pictures stay in a map shared by the whole module, so a pair of kind and branch is drawn once.
 */
import {
  BookOpen,
  BriefcaseBusiness,
  GraduationCap,
  IdCard,
  Layers,
  Network,
  PlayCircle,
  Presentation,
  Sparkles,
  User,
  UsersRound,
} from '@lucide/vue'
import { type Component, h, render } from 'vue'
import { NodeKind } from '@/store/knowledgeMap/types'
import { palette } from './palette'

const icons: Partial<Record<number, Component>> = {
  [NodeKind.lectuer]: Presentation,
  [NodeKind.content]: BookOpen,
  [NodeKind.tags]: UsersRound,
  [NodeKind.subordinate]: Network,
  [NodeKind.person]: User,
  [NodeKind.course]: PlayCircle,
  [NodeKind.subject]: Layers,
  [NodeKind.interested]: Sparkles,
  [NodeKind.post]: BriefcaseBusiness,
  [NodeKind.position]: IdCard,
  [NodeKind.group]: UsersRound,
}

const drawn = new Map<string, string>()

/** A disc in the colour of its branch, with the icon of its kind. The member's own is white. */
export function nodePicture({ disType, category }: { disType: number; category: number }): string {
  const key = `${disType} ${category}`
  const known = drawn.get(key)
  if (known) return known
  const colour = palette[category] ?? '#ffffff'
  const box = document.createElement('div')
  render(h(icons[disType] ?? GraduationCap, { size: 24, color: colour }), box)
  // Radius plus half the stroke is 22.5 + 1.25 = 23.75, which just fits the half width of 24. The
  // icon of 24 units is moved by 12, so its middle lands on 24 too.
  const disc = `<circle cx="24" cy="24" r="22.5" fill="#18223c" stroke="${colour}" stroke-width="2.5"/>`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 48 48">${disc}<g transform="translate(12 12)">${box.innerHTML}</g></svg>`
  // Unencoded, the `#` of the fill colour would end the address there.
  const picture = `image://data:image/svg+xml,${encodeURIComponent(svg)}`
  drawn.set(key, picture)
  return picture
}
