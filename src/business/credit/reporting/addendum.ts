/** What an addendum says of the customers and of their earlier limits, in the words of the documents. */
import { maxBy } from 'lodash-es';
import { demandItems, paramUtil } from '@/admin/params';
import type { CustomerId } from '@/business/customers';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';
import type { Amendment, LimitDocument } from '../records';
import { dayText, type Facts, LIMITS, textOf } from './facts';
import { getcustNames } from './parties';

const EVENTS = { collectionName: 'customer_majorInfo_info', serviceName: 'credit' };
const COMPANY_CHECKS = { collectionName: 'customer_compliance_result', serviceName: 'customer' };
const PERSON_CHECKS = { collectionName: 'customer_personal_result', serviceName: 'customer' };

/** The last ten major events of each customer, the oldest first. */
export async function getMajorInfo(
  facts: Facts,
  ids: readonly (CustomerId | undefined)[],
  heading = '重大事项',
): Promise<string[]> {
  const [all, kinds] = await Promise.all([facts.readBy(EVENTS, 'customerId', ids), demandItems('majorEvent')]);
  return ids.map((id = '') =>
    (all[id] ?? [])
      .map(({ content }) => content.formData)
      .filter(({ occurTime }) => !isEmptyValue(occurTime))
      .sort((one, other) => String(one.occurTime).localeCompare(String(other.occurTime)))
      .slice(-10)
      .map(({ majorEvent, remarks }) => `${heading}：${paramUtil.display(kinds, majorEvent)}，原因：${remarks ?? ''}。`)
      .join('\n'),
  );
}

interface Standing {
  CnName?: string;
  content?: { formData: { overdueStatus?: number | string } };
}

/** A customer with those who stand beside it, as the overdue text names them. */
export interface Parties {
  custId: CustomerId;
  detor: Standing;
  creditor: readonly Standing[];
  guator: readonly Standing[];
}

export function getOverdueInfo(all: readonly Parties[]): string[] {
  const line = ({ CnName, content }: Standing) =>
    `${textOf(CnName)}: ${Number(content?.formData.overdueStatus ?? 0) ? '逾期' : '良好'}`;
  return all.map(({ detor, creditor, guator }) =>
    ['债务人: ', line(detor), '债权人: ', ...creditor.map(line), '担保人: ', ...guator.map(line)].join('\n'),
  );
}

/** What was approved before, a line for each amended limit. */
export async function getDealBackground(facts: Facts, amendments: readonly Amendment[]): Promise<string[]> {
  const ids = amendments.map(({ limitCreditUniqueId }) => limitCreditUniqueId);
  const limits = new Map((await facts.read<LimitDocument>(LIMITS, 'uniqueId', ids)).map((one) => [one.uniqueId, one]));
  return ids.flatMap((id = '') => {
    const limit = limits.get(id)?.content.formData;
    if (!limit) return [];
    const { custName, reportApproveDate, applyLimitAmount = 0, creditorDisplay } = limit;
    const approved = `批准时间: ${dayText(reportApproveDate)} 批准金额: ${applyLimitAmount}`;
    return `${textOf(custName)} : ${approved} AR Seller: ${textOf(creditorDisplay)}`;
  });
}

/** The nine fields about compliance, as reports name them. */
export interface Compliance {
  argus: '0' | '1';
  argusText: string;
  legalCase: '0' | '1';
  legalCaseText: string;
  findings: string;
  resolution: string;
  isDisapproved: '0' | '1';
  suggestion: string;
  decision: string;
}

interface Checked {
  companies: readonly CustomerId[];
  persons: readonly { id: CustomerId; name: string }[];
}

/** The newest results of these parties, each under the name of the party that it is about. */
export async function getNewestComplianceInfo(facts: Facts, { companies, persons }: Checked): Promise<Compliance> {
  const [names, ofCompanies, ofPersons] = await Promise.all([
    getcustNames(facts, companies),
    facts.readBy(COMPANY_CHECKS, 'customerUniqueId', companies),
    facts.readBy(
      PERSON_CHECKS,
      'customerUniqueId',
      persons.map(({ id }) => id),
    ),
  ]);
  const results = [
    ...companies.map((id) => ({ name: names.get(id) ?? id, result: getCompliance(ofCompanies[id]) })),
    ...persons.map(({ id, name }) => ({ name, result: getCompliance(ofPersons[id]) })),
  ].flatMap(({ name, result }) => (result ? { name, result } : []));
  const having = (flag: string) => results.filter(({ result }) => String(result[flag]) === '1');
  const flag = (name: string) => (having(name).length ? '1' : '0');
  const text = (field: string, rows = results.filter(({ result }) => !isEmptyValue(result[field]))) =>
    rows.map(({ name, result }) => `${name}:${result[field] ?? ''},`).join('');
  return {
    argus: flag('ARGUSResult'),
    argusText: text('AResultDes', having('ARGUSResult')),
    legalCase: flag('itslawResult'),
    legalCaseText: text('IResultDes', having('itslawResult')),
    findings: text('summaryFindgs'),
    resolution: text('resDisSuper'),
    isDisapproved: flag('disCompliance'),
    suggestion: text(
      'sugComoliacne',
      having('disCompliance').filter(({ result }) => !isEmptyValue(result.sugComoliacne)),
    ),
    decision: text('finalDecComChecks'),
  };
}

/** The result of the last check; of one day that which was changed last. */
const getCompliance = (results: readonly BusinessDocument[] = []): FormValues | undefined =>
  maxBy(
    results.filter(({ content }) => content.formData.checkDate),
    ({ content, alteredTime = '' }) => `${content.formData.checkDate} ${alteredTime}`,
  )?.content.formData;

/** The kinds of amendment in the order in which they are told, each with its parameter type; some have details. */
const KINDS: readonly (readonly [kind: string, paramCode: string, details?: string])[] = [
  ['limitIncrease', 'amendIncrease', 'limitIncreaseDetail'],
  ['creditConditionChanges', 'amendConditions'],
  ['counterPartyChanges', 'amendParties', 'counterPartyChangesDetail'],
  ['TransactionDetailChanges', 'amendTransaction', 'TransactionDetailChangesDetail'],
  ['ExtensionChanges', 'amendExtension'],
  ['postChanges', 'amendPosts'],
  ['otherChanges', 'amendOthers', 'otherChangesDetail'],
];

/** What is amended and why. The parameter type of details is called like that of their kind, with "Detail" behind it. */
export async function getCorrectApplyInfo(application: FormValues): Promise<string> {
  const codesIn = (field: string) => [application[field] ?? []].flat().filter((code) => !isEmptyValue(code));
  const lines = KINDS.filter(([kind]) => codesIn(kind).length).map(async ([kind, paramCode, details]) => {
    const name = paramUtil.display(await demandItems(paramCode), codesIn(kind)[0]);
    if (!details || !codesIn(details).length) return `Adjust Type: ${name}`;
    const items = await demandItems(`${paramCode}Detail`);
    const told = codesIn(details).map((code) => {
      const { description } = paramUtil.getParam(items, code);
      return description || paramUtil.display(items, code);
    });
    return `Adjust Type: ${name}    Adjust Detail: ${told.join()}`;
  });
  return [...(await Promise.all(lines)), `Adjustment Explain: ${textOf(application.adjustRemark)}`].join('\n');
}
