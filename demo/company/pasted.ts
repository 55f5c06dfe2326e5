/**
 * Texts as training departments have them: pasted from other programs, with all that these write beside the
 * words. None is from the platform's own editor.
 */

const wordCell = (text: string, width: number, more = '') =>
  `<td width=${width} ${more} style='width:${width * 0.75}pt;border:solid windowtext 1.0pt;
  padding:0cm 5.4pt 0cm 5.4pt'>
  <p class=MsoNormal align=center style='text-align:center;word-break:break-all'><span lang=EN-US
  style='font-size:10.5pt;font-family:"Times New Roman",serif'>${text}<o:p></o:p></span></p>
  </td>`

/**
 * A list item that has no list element around it. The two conditional marks are read by an HTML
 * parser as comments, but what stands between them stays, so the bullet or number is ordinary text
 * at the start of the paragraph. The indent of -21pt against the margin of 21pt hangs that mark to
 * the left of the words. The text goes in as it is, because callers pass spans and a superscript
 * within it.
 */
const wordItem = (mark: string, text: string) =>
  `<p class=MsoListParagraph style='margin-left:21.0pt;text-indent:-21.0pt;
mso-list:l0 level1 lfo1'><![if !supportLists]>${mark}<![endif]><span style='font-family:宋体'>${text}</span></p>`

/**
 * The bullet is a character that looks right only in Wingdings; in another font the reader sees
 * the letter Ø. Word's pages hold it in two forms, and `fromWord` has both: the letter itself,
 * code 216, and the private character 61656, which is 61440 + 216 and so the same sign of the
 * font. The inner span with the non-breaking space, at 7pt, is the gap before the words and not
 * part of the sign.
 */
const wordBullet = (sign: string) =>
  `<span lang=EN-US style='font-family:Wingdings;mso-fareast-font-family:Wingdings'><span
style='mso-list:Ignore'>${sign}<span style='font:7.0pt "Times New Roman"'>&nbsp; </span></span></span>`

/** By Word: lists that are paragraphs, signs of its own fonts, cells over several rows. */
export const fromWord = `<!--[if gte mso 9]><xml>
 <w:WordDocument>
  <w:View>Normal</w:View>
  <w:Zoom>0</w:Zoom>
 </w:WordDocument>
</xml><![endif]-->
<p class=MsoNormal style='text-indent:21.0pt'><span style='font-family:宋体;
mso-ascii-font-family:"Times New Roman"'>各车间请在</span><span lang=EN-US>12</span><span
style='font-family:宋体'>月</span><span lang=EN-US>20</span><span style='font-family:宋体'>日前完成自查，并按下
表整改。</span></p>
<p class=MsoNormal><b><span style='font-family:宋体'>一、自查内容</span></b></p>
${wordItem(wordBullet('Ø'), '配电箱接地电阻不大于<span lang=EN-US>4</span><span style="font-family:Symbol">W</span>')}
${wordItem(wordBullet('&#61656;'), '通道宽度不小于<span lang=EN-US>1.2m</span>')}
${wordItem('<span lang=EN-US>10.<span style=\'font:7.0pt "Times New Roman"\'>&nbsp;&nbsp; </span></span>', '易燃品存放面积不超过<span lang=EN-US>20m<sup>2</sup></span>')}
<p class=MsoNormal><b><span style='font-family:宋体'>二、整改费用（元）</span></b></p>
<table class=MsoTableGrid border=1 cellspacing=0 cellpadding=0 width=756
 style='width:567.0pt;margin-left:-5.4pt;border-collapse:collapse;border:none;mso-border-alt:solid windowtext .5pt'>
 <tr>${['车间', '项目', '预算', '已支付', '余额', '负责人'].map((text) => wordCell(text, 126)).join('')}</tr>
 <tr>${wordCell('一车间', 126, 'rowspan=2')}${['防护栏', '112,040', '98,500', '13,540', '陆致远'].map((text) => wordCell(text, 126)).join('')}</tr>
 <tr>${['灭火器', '36,200', '36,200', '0', '韩磊'].map((text) => wordCell(text, 126)).join('')}</tr>
 <tr>${wordCell('合计', 252, 'colspan=2')}${['148,240', '134,700', '13,540', '—'].map((text) => wordCell(text, 126)).join('')}</tr>
</table>
<p class=MsoNormal><span lang=EN-US>Please&nbsp;send&nbsp;questions&nbsp;about&nbsp;the&nbsp;inspection&nbsp;to&nbsp;the&nbsp;safety&nbsp;department&nbsp;before&nbsp;the&nbsp;holidays.<o:p></o:p></span></p>`

/**
 * The passed style comes after the common one, so its margin, padding or width wins over the
 * defaults, as `margin-top: -12px` does over `margin: 0px`. The two declarations with `!important`
 * stay in force whatever is passed without it. Border-box sizing is what lets two sections of 50%
 * with 8px of padding share a row. An empty style leaves the defaults alone, and `inside` may hold
 * further sections, so the nesting is built from the inside out.
 */
const section = (style: string, inside: string) =>
  `<section style="margin: 0px; padding: 0px; max-width: 100%; box-sizing: border-box !important; overflow-wrap: break-word !important; ${style}">${inside}</section>`

/**
 * A picture that stands in the middle of a line of text, between 地点 and the place. Its 20px are
 * set both by the attribute and by `!important` styles, so a page's ordinary rule for the width of
 * images does not stretch it. Code that treats every image as a block of its own would break the
 * sentence in two.
 */
const icon =
  '<img class="rich_pages" src="/files/target-1.jpg" width="20" style="width: 20px !important; height: 20px !important;">'

/** By an editor for articles in messengers: paragraphs are sections, and ornaments are layers. */
export const fromMessenger = section(
  'font-size: 16px; letter-spacing: 0.5px;',
  [
    section(
      'height: 36px; text-align: center;',
      section(
        'display: inline-block; padding: 4px 20px; background-color: rgb(30, 111, 255); border-radius: 18px; color: rgb(255, 255, 255);',
        '<strong>内训师认证训练营</strong>',
      ),
    ),
    section(
      'margin-top: -12px; height: 0px; line-height: 0;',
      '<svg viewBox="0 0 1 1" style="float:left;line-height:0;width:0;vertical-align:top;"></svg>',
    ),
    section('', '时间：1 月 18 日 09:00'),
    section('', `地点：${icon}培训中心 301`),
    section('', '名额：<span style="color: rgb(192, 0, 0);">限 24 人</span>'),
    section(
      'display: flex; flex-flow: row nowrap; margin: 10px 0px;',
      ['上午 理论', '下午 试讲']
        .map((text) =>
          section(
            'display: inline-block; width: 50%; padding: 8px; background-color: rgb(240, 246, 255);',
            `<p>${text}</p>`,
          ),
        )
        .join(''),
    ),
    '<figure><img src="/files/team-2.jpg" data-ratio="0.5625" data-w="1080"><figcaption>上一期的结业合影</figcaption></figure>',
    '<h5>报名方式</h5>',
    '<ol class="list-paddingleft-1"><li><p>找班组长领取报名表</p></li></ol><ol start="2" class="list-paddingleft-1"><li><p>填写后交到学习发展部</p></li></ol>',
    section(
      'height: 24px;',
      '咨询电话：<strong>8008</strong>，工作日 8:30 到 17:30 有人接听，其他时间请在群里留言，我们会在第二天上午回复。',
    ),
    section('', '欢迎转发给同事！'),
  ].join(''),
)

/** By a desktop page: as wide as its window, laid out by a table, with lengths that count from that page's root. */
export const fromDesktopPage = `<div class="container" style="width:1180px;min-width:1180px;margin:0 auto;padding:30px 80px">
<header><h5 style="font-size:1.25rem">为什么要学</h5></header>
<article>客户的投诉有一半来自交接。<hr>学完这门课，您能独立完成一次交接。</article>
<table width="1020" border="0" cellpadding="0" cellspacing="0"><tbody><tr><td width="1020">
<p style="width:980px;font-size:1rem">课程分为四周，每周两节，每节 45 分钟。请先看视频，再完成练习，最后在小组里讨论您的案例。</p>
<h6>考核标准</h6>
<dl><dt>出勤</dt><dd>不少于 80%</dd><dt>作业</dt><dd>两次，每次 50 分</dd></dl>
</td></tr></tbody></table>
<pre>SELECT name, score FROM results WHERE score &gt;= 60 ORDER BY score DESC, name ASC;</pre>
<footer><font color="#c00000">结业后颁发证书</font></footer></div>`

/**
 * One paragraph wrapped three deep: a span with the font, an old `font` element that repeats it,
 * and then a second span with nothing to read in it. The text is not escaped, since the last call
 * passes spans of its own. In those, ü and û are drawn as a tick and a cross by Wingdings, and
 * they turn into plain letters if the inner font is lost. Some calls stand inside list items, so
 * an item there holds a paragraph, and one holds a nested list after it.
 */
const wpsText = (text: string, style = '') =>
  `<p class="MsoNormal" style="${style}"><span style="mso-spacerun:'yes';font-family:宋体;mso-ascii-font-family:Calibri;font-size:10.5000pt;mso-font-kerning:1.0000pt;"><font face="宋体">${text}</font></span><span style="font-size:10.5000pt;"><o:p></o:p></span></p>`

/**
 * Rows need six cells to fit the sheet around them: 6 × 72 = 432 pixels and 6 × 54 = 324 points
 * are the widths of its table, and its `col` spans six columns. Each size is given twice, as an
 * attribute in pixels and as a style in points. Text does not wrap, and the layout is fixed, so a
 * long value cannot widen its column. The extra style sits on the row: the header's white text
 * reaches the cells by inheritance, while its dark ground shows through them.
 */
const excelRow = (cells: string[], style = '') =>
  `<tr height="24" style="height:18.00pt;${style}">${cells.map((text) => `<td class="et2" height="24" width="72" style="height:18.00pt;width:54.00pt;white-space:nowrap;" x:str>${text}</td>`).join('')}</tr>`

/** By another office program, with a sheet of its own in the middle. */
export const fromOffice = `${wpsText('请按模板完成现场改善报告，注意以下三点：')}
<ol type="A"><li>${wpsText('写清改善前后的数据：')}<ol><li>改善前</li><li>改善后</li></ol></li><li>${wpsText('附两张照片')}</li></ol>
${wpsText('（说明文字）')}
<ol start="3" type="A"><li>${wpsText('由班组长签字')}</li></ol>
<table width="432" border="0" cellpadding="0" cellspacing="0" style="width:324.00pt;border-collapse:collapse;table-layout:fixed;"><colgroup><col width="72" style="width:54.00pt;" span="6"></colgroup><tbody>
${excelRow(['指标', '一月', '二月', '三月', '四月', '合计'], 'background:#1F4E79;color:#FFFFFF;')}
${excelRow(['产量', '12,040', '11,986', '13,310', '12,874', '50,210'])}
${excelRow(['不良率', '1.25%', '0.98%', '1.10%', '1.02%', '1.09%'])}
</tbody></table>
${wpsText('已完成的打<span style="font-family:Wingdings;">ü</span>，未完成的打<span style="font-family:Wingdings;">û</span>。', 'margin-left:21.0000pt;text-indent:-21.0000pt;')}`

/** Notes on an exam, with a list and the table of its sessions. */
export const examRules = `<ol><li>请独立完成，不得切屏</li><li>到时自动交卷</li><li>每人一次机会</li></ol>
<table border="1"><tr><th>场次</th><th>时间</th></tr><tr><td>第一场</td><td>09:00</td></tr><tr><td>第二场</td><td>14:00</td></tr></table>`
