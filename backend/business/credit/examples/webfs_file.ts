/** The documents on which the limits were granted lie with the process, or with the application of older ones. */
import { companyOf, nameOf } from '@backend/story/customers';
import { type Limit, limits } from '@backend/story/deals';
import { written } from '@backend/story/records';
import { groupBy } from 'lodash-es';
import { formatAmount } from '@/core/money';
import { examples as reports } from './limit_credit_report';
import { formOf, examples as requests } from './limit_credit_request';

/**
 * Applications not named here use their own id as flowID.
 */
const PROCESSES: Record<string, string> = { apply1: 'process1c', apply7: 'process7' };

/** A row for each limit, with what was written about it. */
const text = (own: readonly Limit[], documents: typeof requests | typeof reports, field: string): string =>
  [
    '| 客户 | 额度 | 说明 |',
    '|---|--:|-----|',
    ...own.map(({ id, customer, total }) => {
      // A limit without a document keeps its row, with the last cell empty.
      const document = documents.find(({ content }) => content.formData.limitId === id);
      return `| ${nameOf(customer)} | ${formatAmount(total)} | ${document?.content.formData[field] ?? ''} |`;
    }),
  ].join('\n');

/**
 * One application can cover several limits, so files are made per application and the limits
 * become rows in their text.
 */
export const examples = Object.entries(groupBy(limits, 'apply')).flatMap(([apply, own]) => {
  // The first limit stands for the whole group: its customer, dates and sign are used for both
  // files. groupBy makes no empty groups, so the check below mainly satisfies the type.
  const [first] = own;
  if (!first) return [];
  const { customer, approved, applied } = first;
  const { sign } = formOf(first);
  const file = (directoryId: 'request' | 'report', title: string, more: object) => ({
    custId: customer,
    applyId: apply,
    uniqueId: apply,
    flowID: PROCESSES[apply] ?? apply,
    ...(approved && { catalogId: 'flowCatalog' }),
    directoryId,
    name: `${nameOf(customer)}_${title}.docx`,
    typeName: 'docx',
    ...more,
  });
  const request = { templateSign: sign, exampleText: text(own, requests, 'applyReason') };
  const report = {
    templateSign: sign === 'CreditRequestLess' ? 'CreditReportLess' : 'creditReport',
    exampleText: text(own, reports, 'repayment'),
  };
  // Days count from today, negative ones in the past. Applied 40 and approved 30 days ago put the
  // request at -35 and the report at -32. Without approval there is no report.
  return [
    written(`request${apply}`, file('request', '授信申请书', request), {
      by: companyOf(customer).manager,
      on: 5 - applied,
    }),
    ...(approved
      ? [written(`report${apply}`, file('report', '授信报告', report), { by: 'lina', on: -approved - 2 })]
      : []),
  ];
});
