/*
 * Describes the list screens of the firm's financing, and the record screen of the algorithm
 * templates, as plain route data. Lists and records refer to each other by path, so an address has
 * to be spelled alike wherever it occurs. The two computed lists take their shared settings from
 * one object.
 */
import type { ListRoute, RecordRoute } from '@/lists/contract';

/**
 * Shared by all the lists below, directly or through `computed`.
 */
const authority = ['Finance', 'CFO'];
const MANAGED = '/business/financing';
const ALGORITHMS = `${MANAGED}/WithdrawalManage/algtemplateConfig`;

/** Computed by the server: there is nothing to add, and nothing to open. */
const computed = {
  hide: ['add', 'remove', 'operations'],
  single: true,
  authority,
} satisfies Partial<ListRoute>;

/**
 * `{id}` has no dollar sign, so it stays in the address as a placeholder, while the prefixes are
 * filled in here.
 */
export const lists: ListRoute[] = [
  {
    path: `${MANAGED}/ContractManage/Query`,
    title: ['融资合同', 'Financing contracts'],
    list: 'financingContractQuery',
    record: `${MANAGED}/ContractManage/InforEdit`,
    link: { column: 'contractCode', opens: `${MANAGED}/ContractManage/InforEdit?id={id}` },
    service: 'financing',
    // Withdrawals name them.
    hide: ['remove', 'operations'],
    authority,
  },
  {
    path: `${ALGORITHMS}/algTemplateQuery`,
    title: ['融资算法模板', 'Algorithm templates'],
    list: 'financingAlgTemplateConfigQuery',
    record: `${ALGORITHMS}/algTemplateAdd`,
    link: { column: 'templateName', opens: `${ALGORITHMS}/algTemplateAdd?id={id}` },
    service: 'financing',
    authority,
  },
  {
    ...computed,
    path: `${MANAGED}/Weighted`,
    title: ['融资加权查询', 'Weighted borrowing'],
    list: 'financingWeightedQuery',
  },
  {
    ...computed,
    path: `${MANAGED}/MonthBalance`,
    title: ['融资月末余额', 'Monthly balances'],
    list: 'financingMonthBalance',
    service: 'financing',
  },
  {
    path: `${MANAGED}/BankUnionCode`,
    title: ['银行联行号', 'Bank codes'],
    list: 'financingBankUnionCodeQuery',
    form: 'financingBankUnionCode',
    authority,
  },
];

/**
 * `path` repeats the `record` of the template list, and `back` repeats that list's own path;
 * renaming one means changing both arrays.
 */
export const records: RecordRoute[] = [
  {
    path: `${ALGORITHMS}/algTemplateAdd`,
    title: ['融资算法模板', 'Algorithm template'],
    form: 'financingAlgTemplateConfig',
    service: 'financing',
    back: `${ALGORITHMS}/algTemplateQuery`,
  },
];
