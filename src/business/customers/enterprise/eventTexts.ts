/** What is written down of the events that registers and courts publish: labels, each with its value behind it. */
import type { Item, Transformer } from './mapping';

/**
 * A label without a field stands alone, as a heading for what follows. With `each`, the inner
 * parts are written once for every entry of that list.
 */
type Part = readonly [label: string, field?: string] | { each: string; parts: readonly Part[] };

const each = (list: string, ...parts: readonly Part[]): Part => ({ each: list, parts });

/**
 * Joins the parts in their order with no separator, calling itself for the entries of a list. A
 * missing value leaves its label standing, so the item { state: '有效' } still names every other
 * label of a pledge.
 */
const said = (parts: readonly Part[], item: Item): string =>
  parts
    .map((part) => {
      // The list has to be in the item, if only empty: spreading undefined throws, and
      // mergeByMapping then keeps the raw value of the row.
      if ('each' in part) return [...(item[part.each] as Item[])].map((entry) => said(part.parts, entry)).join('');
      const [label, field] = part;
      // `??` drops only null and undefined, so an amount of 0 is written as 案件金额0.
      return label + String((field && item[field]) ?? '');
    })
    .join('');

/**
 * Makes a transformer that ignores the value of its row and reads the whole item. What the row's
 * source field yields counts only when the conversion throws.
 */
const text =
  (...parts: readonly Part[]): Transformer =>
  (_, { src }) =>
    said(parts, src);

const companies = each('companyList', ['公司名', 'name']);
const pledgors = each('pledgorList', ['出质人名称', 'name']);

/**
 * The pledgor stands in a different field depending on the text, so the caller names it; labels
 * and order are shared.
 */
const pledge = (pledgor: string): Part[] => [
  ['股权出质设立登记日期', 'regDate'],
  ['出质人', pledgor],
  ['质权人证照', 'certifNumberR'],
  ['质权人', 'pledgee'],
  ['登记编号', 'regNumber'],
  ['出质人证照', 'certifNumber'],
  ['状态', 'state'],
];

export const equityPledgeText = text(...pledge('pledgorStr'), ['省份', 'base'], companies, pledgors);
/**
 * Walks no pledgorList, so its items need none.
 */
export const equityPledgeShortText = text(...pledge('pledgor'), companies);
/**
 * Same parts as equityPledgeText, but the companies come first.
 */
export const equityPledgeByCompanyText = text(companies, ...pledge('pledgorStr'), ['省份', 'base'], pledgors);

/**
 * 涉案方 has no field: it heads the persons, each of whom repeats all three labels.
 */
export const judgmentText = text(
  ['案件金额', 'caseMoney'],
  ['发布时间', 'submitTime'],
  ['文书类型', 'docType'],
  ['案件名称', 'title'],
  ['审理法院', 'court'],
  ['裁判日期', 'judgeTime'],
  ['案号', 'caseNo'],
  ['案件类型', 'caseType'],
  ['案由', 'caseReason'],
  ['涉案方'],
  each('casePersons', ['涉案身份', 'role'], ['类型', 'type'], ['名称', 'name']),
);

export const courtSessionText = text(
  ['法庭', 'courtroom'],
  ['案由', 'caseReason'],
  ['法院', 'court'],
  ['当事人', 'litigant'],
  ['审判长', 'judge'],
  ['承办部门', 'contractors'],
  ['案号', 'caseNo'],
  each('plaintiff', ['名称', 'name']),
  each('defendant', ['被告人名称', 'name']),
);

export const hearingNoticeText = text(
  ['开庭时间', 'startDate'],
  ['法庭', 'courtroom'],
  ['承办部门', 'contractors'],
  ['地区', 'area'],
  ['案由', 'caseReason'],
  ['法院', 'court'],
  ['当事人', 'litigant'],
  ['主审人', 'judge'],
  ['案号', 'caseNo'],
  each('plaintiff', ['原告', 'name']),
  each('defendant', ['被告人名称', 'name']),
);

/**
 * Shared by both kinds of court notice; a change here alters both texts.
 */
const notice: Part[] = [
  ['公告号', 'bltnno'],
  ['公告状态号', 'bltnstate'],
  ['公告类型', 'bltntype'],
  ['案件号', 'caseno'],
  ['案件内容', 'content'],
  ['法院名', 'courtcode'],
  ['处理等级', 'dealgrade'],
  ['处理等级名称', 'dealgradename'],
  ['法官', 'judge'],
  ['法官电话', 'judgephone'],
  ['手机号', 'mobilephone'],
  ['原告', 'party1'],
  ['当事人', 'party2'],
  each('companyList', ['名称', 'name']),
];

export const courtNoticeText = text(...notice);
export const publishedCourtNoticeText = text(['刊登日期', 'publishdate'], ['刊登版面', 'publishpage'], ...notice);

export const applicationCaseText = text(
  ['发布时间', 'submitTime'],
  ['被申请人', 'respondent'],
  ['案号', 'caseNo'],
  ['案件类型', 'caseType'],
  each('applicant', ['申请人名称', 'applicantName']),
);

/**
 * The staff entries stand in the middle of the text, since a list is written where it is declared.
 */
export const dishonestDebtorText = text(
  ['法人', 'businessentity'],
  ['省份地区', 'areaname'],
  ['法院', 'courtname'],
  ['未履行部分', 'unperformPart'],
  each('staff', ['角色', 'role'], ['脱敏证件号', 'code'], ['法人姓名', 'name']),
  ['已履行部分', 'performedPart'],
  ['失信人名称', 'iname'],
  ['失信人被执行人行为具体情形', 'disrupttypename'],
  ['案号', 'casecode'],
  ['身份证号码', 'cardnum'],
  ['履行情况', 'performance'],
  ['立案时间', 'regdate'],
  ['发布时间', 'publishdate'],
  ['做出执行依据的单位', 'gistunit'],
);

export const appraisalLotteryText = text(
  ['摇号日期', 'insertTime'],
  ['标的物名称', 'subjectname'],
  ['当事人姓名', 'ename'],
  ['案号', 'caseNumber'],
  each('evaluationAgency', ['机构名', 'orgName']),
  ['法院', 'execCourtName'],
);

/** Of a company that is about to be taken off the register. */
export const briefCancelText = text(
  ['简易注销公告期', 'announcementTerm'],
  ['注册机关', 'regAuthority'],
  ['结果', 'result'],
);
