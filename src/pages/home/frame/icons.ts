/*
 * Finds an icon by testing names against a table of patterns. Names are tried in the order given,
 * and for each one the table is read from the top, so its order decides: "/home/new" gets
 * Newspaper because that row stands above the one for "home".
 */
import {
  BookOpen,
  CalendarDays,
  ChartNoAxesColumn,
  ClipboardCheck,
  Compass,
  Contact,
  Gamepad2,
  Gift,
  GraduationCap,
  House,
  Layers,
  LayoutGrid,
  LibraryBig,
  ListTodo,
  type LucideIcon,
  MessagesSquare,
  Newspaper,
  Radio,
  Trophy,
  UserRound,
} from '@lucide/vue'

/** By a word of the class name or of the address that the organisation configured. */
const icons: [words: RegExp, icon: LucideIcon][] = [
  [/profile|\bme\b|\bmy\b|user/, UserRound],
  [/course|study/, BookOpen],
  [/subject|special/, Layers],
  [/knowledge|library/, LibraryBig],
  [/exam(?!ple)/, ClipboardCheck],
  [/news?\b/, Newspaper],
  [/ask|question|topic/, MessagesSquare],
  [/rank/, ChartNoAxesColumn],
  [/gensee|live/, Radio],
  [/class|train/, GraduationCap],
  [/research|survey/, ListTodo],
  [/activity/, CalendarDays],
  [/shop|mall|store/, Gift],
  [/mail|contact/, Contact],
  [/match|competition/, Trophy],
  [/game/, Gamepad2],
  [/discover/, Compass],
  [/home|index/, House],
]

export const iconOf = (...names: string[]): LucideIcon => {
  for (const name of names) {
    const known = icons.find(([words]) => words.test(name.toLowerCase()))
    if (known) return known[1]
  }
  // Reached when no name fits a row, and also when no names are given.
  return LayoutGrid
}
