/** The reports of an application as one document, a part for each limit; amendments have an addendum to each. */
import { officeTemplate } from '@backend/exampleData/templates';
import { handedOn } from './requestTexts';

/** A part that only stands there with rows to show. */
const withRows = (list: string, text: string) => `{#${list} && ${list}.length > 0}\n${text}\n{/}`;

/** Blank lines part the pieces here, not the paragraphs of the document. */
const joined = (text: string) => text.replace(/\n{2,}/g, '\n');

/**
 * This stands outside the loops over limits and reports, so {custName} is read from the document's
 * own record and not from one limit.
 */
const AROUND = `
header: {custName}
footer: 第[page]页 共[pages]页
`;

/**
 * The loop opens in the first cell and closes in the last, which repeats the whole row. The sum
 * row has the text "total" as its obligor and gets a fixed label; in other rows the obligor is an
 * object with a custName.
 */
const OVERVIEW = withRows(
  'limitOverviewList',
  `
**额度总览**
| 债务人 | 类型 | 现有额度 | 本次变动 | 新额度 |
|-----|--|---:|---:|---:|
| {#limitOverviewList}{#obligor == 'total'}合计{/}{^obligor == 'total'}{obligor.custName}{/} | {limitType} | {existingLimits} | {limitChange} | {newLimits}{/limitOverviewList} |`,
);

/**
 * The inner {#select} lets a condition through only when its select is set.
 */
const CONDITIONS = withRows(
  'riskConditionList',
  `
**风控条件**
{#riskConditionList}
{#select}
{conditions}
{/select}
{/riskConditionList}`,
);

/**
 * The list is a parameter because the short report keeps its parties under another name than the
 * longer ones.
 */
const parties = (list: string) =>
  withRows(
    list,
    `
**相关方**
| 客户 | 角色 | 股东 | 当前评级 | 上次评级 |
|----|--|----|--|--|
| {#${list}}{custName} | {role} | {owner} | {ratingHistory3} | {ratingHistory2}{/${list}} |`,
  );

/** The largest limits are looked at over four years, all others over three; some customers have no yearly report yet. */
const FIGURES = [0, 3, 4]
  .map((count) => {
    // A count of 3 gives 0, 1 and 2; a count of 0 leaves just the latest period.
    const years = Array.from({ length: count }, (_, at) => at);
    // For three years this makes four headings: yearList[0] to yearList[2], then the latest
    // period.
    const headings = [...years.map((at) => `{yearList[${at}]}`), '{latestPeriod}'];
    // Same number and order as the headings, or figures would stand under the wrong year: year0
    // belongs to yearList[0].
    const figures = [...years.map((at) => `{year${at}}`), '{latest}'];
    // The counts exclude one another, so at most one of the three tables is printed. Another
    // number of years needs its own entry in the array above.
    return `{#financialReports && financialReports.length > 0 && yearList.length == ${count}}
**财务数据（千元）**
| 项目 | ${headings.join(' | ')} |
|---|${headings.map(() => '--:').join('|')}|
| {#financialReports}{subject} | ${figures.join(' | ')}{/financialReports} |
{/}`;
  })
  .join('\n');

/**
 * It has no heading of its own, since the report prints one as well when there are only words on
 * the security.
 */
const GUARANTORS = withRows(
  'guarantorList',
  `| 担保方 | 担保方式 |
|----|--|
| {#guarantorList}{guaranteeProvidedBy} | {guaranteeType}{/guarantorList} |`,
);

/**
 * The outer loop goes through the limits, the inner one through the reports of each. Headings
 * whose contents may be missing stand inside a condition together with them.
 */
const report = (list: string) => `${AROUND}
# 授信报告
{#limits}
{#reports}
## 额度{limitCode}：{custName}
| 额度总额 | {numFormat(totalLimitAmount, 2)} | 申请日期 | ${handedOn('dateOfRequest')} |
| 合同类型 | {typeOfContract} | 年利率 | {yearRate} |
| 客户起始 | {groupSince} | 主体性质 | {companyNature} |
| 担保种类 | {otherCollateral} | 收款方 | {fundingToEnDisplay} |
${parties(list)}
${OVERVIEW}
${FIGURES}
**财务状况**
{finances}
{#findings || decision}
**合规检查**
{findings}
{decision}
{/}
${CONDITIONS}
{#(guarantorList && guarantorList.length > 0) || securityWords}
**担保情况**
${GUARANTORS}
{securityWords}
{/}
**经营情况**
{operations}
**还款来源**
{repayment}
**主要风险**
{risks}
{/reports}
{/limits}
`;

/**
 * What was amended is told once, before the loops; the rest is repeated for each limit.
 */
const ADDENDUM = `${AROUND}
# 授信修正报告
## 一、修正内容
| 额度变动 | {limitIncrease} |
| 授信条件变更 | {creditConditionChanges} |
| 交易对手变更 | {counterPartyChanges} |
| 交易要素变更 | {TransactionDetailChanges} |
| 展期 | {ExtensionChanges} |
| 岗位变更 | {postChanges} |
| 其他变更 | {otherChanges} |
{adjustRemark}
{#limits}
{#reports}
## 额度{limitCode}：第{addendumNumber}次修正
{dealBackgroundInfo}
${OVERVIEW}
${CONDITIONS}
**还款情况**
{overdueInfo}
**修正意见**
{addendumWords}
{/reports}
{/limits}
`;

/**
 * Limits are found by the id of the document's record and come in the order of their creation.
 * Reports hang below them, found by the id of their limit.
 */
const about = (code: string) => ({
  limits: { form: 'limitBasicInfo', by: { applyId: 'id' }, orderBy: 'createdTime' },
  reports: { form: code, by: { limitId: 'id' }, of: 'limits' },
});

/**
 * The list of parties and the form must fit together: CreditReportLessFourM has
 * obligorRatingHistory, CreditReportNoHC has roleInfoList.
 */
export const reportTexts = [
  officeTemplate('CreditReportLess', ['授信报告', 'Credit report'], joined(report('obligorRatingHistory')), {
    form: 'onlineDocument',
    lists: about('CreditReportLessFourM'),
  }),
  officeTemplate('creditReport', '授信报告', joined(report('roleInfoList')), {
    form: 'onlineDocument',
    lists: about('CreditReportNoHC'),
  }),
  officeTemplate('AddendumReport', ['授信修正报告', 'Report on an amendment'], joined(ADDENDUM), {
    form: 'limitCorrectApplyForApp',
    lists: about('CreditReportNoHC'),
  }),
];
