/*
 * Checks the sentence `figuresOf` makes of a chart: a null reads as "-", several named series are
 * joined by semicolons, radar values take their indicators' names, and a map place keeps only its
 * last figure, here 2908.
 */
import { expect, test } from 'vitest'
import { figuresOf } from './figures'

const hours = { xAxis: { data: ['5月', '6月'] } }

test.each([
  [{ ...hours, series: [{ data: [12, null] }] }, '5月 12, 6月 -'],
  [
    {
      ...hours,
      series: [
        { name: '人次', data: [5, 6] },
        { name: '人数', data: [1, 2] },
      ],
    },
    '人次: 5月 5, 6月 6; 人数: 5月 1, 6月 2',
  ],
  [{ series: [{ data: [{ name: '手机', value: 62 }] }] }, '手机 62'],
  [
    {
      radar: { indicator: [{ name: '课程' }, { name: '直播' }] },
      series: [{ data: [{ value: [3, 0] }] }],
    },
    '课程 3, 直播 0',
  ],
  [{ series: { data: [{ name: '杭州', value: [120.1, 30.2, 2908] }] } }, '杭州 2908'],
])('%j says %s', (option, said) => {
  expect(figuresOf(option)).toBe(said)
})
