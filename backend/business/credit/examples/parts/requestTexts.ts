/** The requests of an application as one document, a part for each limit. */
import { officeTemplate } from '@backend/exampleData/templates';
import { REQUEST_FORMS, type RequestForm } from '@/business/credit/reporting/records';

/** The day on which it was handed on. The document is made just before that, and then bears the day at hand. */
export const handedOn = (field: string): string => `{${field} ? ${field} : monthFirst(today)}`;

/**
 * Without equipment the heading goes, too. The loop opens in the first cell and closes in the
 * last, so that each piece of equipment gets a row.
 */
const EQUIPMENT = `
{#equipmentList && equipmentList.length > 0}
**设备清单**
| 设备 | 生产厂商 | 数量 | 单价 | 总价 |
|-----|-----|--:|---:|---:|
| {#equipmentList}{name} | {manufacturer} | {units} | {unitPrice} | {totalAmount}{/equipmentList} |
{/}
`;

/** What each form asks its author besides. */
const OWN: Record<RequestForm, string> = {
  LM: EQUIPMENT,
  HC: `${EQUIPMENT}
| 股权结构 | {shareholderRecord} |
| 医院概况 | {hospitalProfile} |
`,
  Trans: `${EQUIPMENT}
| 主营业务 | {mainBusinessType} |
| 线路与车辆 | {routes} |
`,
  IND: `
| 实际控制人 | {actualController} |
| 业务模式 | {(refBusinessUnit == '1' ? HCBusinessModel : businessModel) || ''} |
| 会谈 | {meetingDate} {meetingPlace} |
| 我方参加人 | {VorbParticipant} |
| 客户参加人 | {customerNameAndPosition} |
| 会谈内容 | {issue} |
`,
};

/**
 * The header lies outside the loop and names the customer once for the document; everything from
 * the second heading on is repeated for each request. trim() takes off the line breaks around a
 * form's own part, so that no blank lines are left before and after it. Rating 3 is the latest, 2
 * the one before.
 */
const text = (form: RequestForm) => `
header: {custName}
footer: 第[page]页 共[pages]页
# 授信申请书
{#requests}
## 额度{rowNo}：{custName}
| 申请额度 | {numFormat(limitAmount, 2)} | 客户状态 | {obligor} |
| 合同类型 | {typeOfContract} | 最长期限 | {period} |
| 当前ROE | {currentROE} | 客户利率 | {customerInterestRate} |
| 担保种类 | {otherCollateral} | 客户经理 | {salesName} |
| Quorlen Relevance | {Cat} {CatDetail} | 授信提交日期 | ${handedOn('applyDate')} |
| 下次审查 | {nextDate} | < | < |
**额度总览**
| 债务人 | 额度类型 | 现有额度 | 本次变动 | 变动后额度 |
|-----|--|---:|---:|---:|
| {#limitOverviewList}{custName} | {limitType} | {existingLimits} | {limitChange} | {newLimits}{/limitOverviewList} |
**客户评级**
| 角色 | 名称 | 最新评级 | 上次评级 |
|--|-----|--|--|
| {#obligorRatingHistory}{role} | {custName} | {ratingHistory3} | {ratingHistory2}{/obligorRatingHistory} |
${OWN[form].trim()}
**申请理由**
{applyReason}
**集团情况**
{groupCustInfo}
**重大事项**
{majorInfo}
{/requests}
`;

/**
 * Makes one document for each form, with its requests found by the application's id and sorted by
 * creation. Object.keys returns plain strings, hence the cast. OWN is a Record over the same keys,
 * so a new form without a text there doesn't compile.
 */
export const requestTexts = (Object.keys(REQUEST_FORMS) as RequestForm[]).map((form) =>
  officeTemplate(REQUEST_FORMS[form].sign, '授信申请书', text(form), {
    form: 'onlineDocument',
    lists: { requests: { form: REQUEST_FORMS[form].code, by: { applyId: 'id' }, orderBy: 'createdTime' } },
  }),
);
