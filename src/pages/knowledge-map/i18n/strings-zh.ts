/**
 * Chinese section names by number; the English table takes its type from here.
 */
export default {
  sectionType: { 0: '课程', 2: '专题' },
}
