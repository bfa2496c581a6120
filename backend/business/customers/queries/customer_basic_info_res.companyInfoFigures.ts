/*
 * Narrows the companies by the search, gathers their invoicing accounts and returns three counts
 * for display.
 */
import { isRecord } from '@backend/server/calls';
import type { StoredQuery } from '@backend/server/contract';

type Rows = Record<string, unknown>[];

/** How complete the invoicing data of the companies are that a list is searched for. */
export const query: StoredQuery = ({ search }, { store }) => {
  // Without a usable search both terms are empty, and all companies are counted.
  const { custName = '', companyNum = '' } = isRecord(search) ? search : {};
  // Null and undefined become empty text, so a missing field matches only an empty term.
  const holds = (value: unknown, part: unknown) => String(value ?? '').includes(String(part ?? ''));
  const companies = store
    .all('customer_company_info')
    .map(({ content }) => content.formData)
    .filter((company) => holds(company.custName, custName) && holds(company.companyNum, companyNum));
  const accounts = companies.flatMap(({ billInfoMaintenance }) => (billInfoMaintenance as Rows | undefined) ?? []);
  // One address with isNotBill '1' is enough. Without any addresses the result is undefined, and
  // the company counts as lacking one.
  const getsInvoices = ({ EMSContactAddr }: Record<string, unknown>) =>
    (EMSContactAddr as Rows | undefined)?.some(({ isNotBill }) => isNotBill === '1');
  return [
    { description: '公司数', value: companies.length },
    { description: '开票账户数', value: accounts.length },
    { description: '缺少发票寄送地址', value: companies.filter((company) => !getsInvoices(company)).length },
  ];
};
