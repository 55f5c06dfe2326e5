const COLORS = ['#2f80f6', '#16b4a2', '#f5a623', '#ee6a5b', '#8b6ef3', '#4cc3f0', '#9bbf3b']

/** The clothes of all charts, so that an option needs to say only what is special about it. */
export function chartTheme(isDark: boolean): object {
  const [text, line, faint] = isDark
    ? ['#c9d4ee', '#55658c', 'rgb(255 255 255 / 10%)']
    : ['#646e7b', '#c2c7d0', '#e8eaee']
  const label = { color: text, fontSize: 12 }
  const axis = {
    axisLine: { lineStyle: { color: line } },
    axisTick: { show: false },
    axisLabel: { ...label, hideOverlap: true },
    nameTextStyle: label,
    splitLine: { lineStyle: { color: faint } },
  }
  return {
    color: COLORS,
    backgroundColor: 'transparent',
    // The chart measures its texts by it, so it must be the real one.
    textStyle: { color: text, fontFamily: getComputedStyle(document.body).fontFamily },
    categoryAxis: { ...axis, splitLine: { show: false } },
    valueAxis: axis,
    legend: { textStyle: label, itemWidth: 14, itemHeight: 8 },
    pie: { label },
    tooltip: {
      // A card cuts off what leaves it.
      confine: true,
      backgroundColor: isDark ? '#1d2a4d' : '#fff',
      borderColor: line,
      textStyle: { color: isDark ? '#fff' : '#1d2129', fontSize: 13 },
    },
  }
}
