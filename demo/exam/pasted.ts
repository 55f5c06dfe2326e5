/*
 * Builds ten draft questions of 10 points each, whose texts look like content pasted from other
 * programs. Some are plain text in which a less-than sign is just a character, as in a comparison
 * or a generic type; others hold real markup with tables, lists, audio or an oversized picture.
 * Whatever displays them has to cope with both. The drafts carry no ids yet.
 */
import { productionLine } from '../company/pictures'
import { blanks, choice, essay, sorting } from './drafts'

/**
 * Gives the cells without the row around them, because a row may begin with a cell that spans two
 * rows and is written by hand. Texts go in unescaped.
 */
const cells = (texts: string[]) => texts.map((text) => `<td>${text}</td>`).join('')

/** Questions as they come from a spreadsheet, from Word and from a page of a desktop: with markup or without. */
export const pasted = [
  choice(
    10,
    '运行下面的程序，会输出什么？\nx = 3\nfor y in [1, 5]:\n    if x<y:\n        print(x)\n请选择：',
    'A',
    ['3', '1', '15', '没有输出'],
    '当 x<y 时才输出，\n即只有 3<5 时。',
  ),
  choice(10, '两个电阻并联，若 R1<R2 且 R2>0，则电流大的是？', 'A', [
    'R1<R2 时的 R1',
    'R2',
    '一样大',
  ]),
  choice(10, 'List<String> names 中可以放入什么？', 'B', [
    '<int>',
    'String',
    'Map<String, Object>',
  ]),
  choice(
    10,
    '<p>听录音，客户最不满意的是什么？</p><audio controls src="/files/podcast.mp3"></audio><audio controls src="/files/podcast.mp3"></audio>',
    'C',
    ['价格', '包装', '等待时间'],
  ),
  choice(
    10,
    `<p>根据下表，哪条产线的不良率最高？</p><table border="1"><tr><th>月份</th><th>产线</th><th>产量</th><th>不良率</th></tr><tr><td rowspan="2">3 月</td>${cells(['A 线', '12,040', '1.2%'])}</tr><tr>${cells(['B 线', '11,986', '2.8%'])}</tr><tr><td>4 月</td>${cells(['A 线', '13,310', '1.1%'])}</tr></table>`,
    'B',
    ['A 线', 'B 线'],
    '<p>见下表：</p><ul><li>A 线 1.2%</li><li>B 线 2.8%</li></ul>',
  ),
  choice(
    10,
    '<p>下面哪几条说法正确？</p><ol><li>水的沸点随气压升高</li><li>冰的密度大于水</li><li>1 m<span style="vertical-align: super; font-size: 12px;">3</span> 水重 10<font color="#FF0000"><sup>3</sup></font> kg</li></ol>',
    'B',
    ['第 1 条和第 2 条', '第 1 条和第 3 条', '全部'],
  ),
  choice(
    10,
    `<p>看图：哪个工位是瓶颈？（标有 <img src="/files/target-1.jpg" width="20" height="20"> 的除外）</p><p><img src="${productionLine}" width="1600" height="900" style="width:1600px;height:900px"></p>`,
    'C',
    ['下料', '焊接', '装配'],
  ),
  sorting(10, '<p>请按先后排列。</p>', 'BAC', [
    '<p>停机</p>',
    '<p>按下<b>急停</b></p>',
    '<p>上报</p>',
  ]),
  blanks(10, '<p>水的化学式是 H____O。</p>', '<p>2</p>'),
  essay(10, '<p>写出欧姆定律。</p>', '<p>I&nbsp;=&nbsp;U&nbsp;/&nbsp;R</p><p>电流与电压成正比</p>'),
]
