import { isPhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import type { ColumnLink, ListColumn, ListRoute, WrapColumns } from '@/lists/contract';

/** A contract is read in the form that it was filled in with; where it names none, in the usual one of its kind. */
const readIn = (usual: string): ColumnLink => ({
  column: 'contractCode',
  async opens({ id, contractCode, schemaUniqueCode }) {
    const { openForm } = await import('@/forms/openForm');
    const code = String(schemaUniqueCode || usual);
    await openForm({ code, service: 'contract', size: 'full', id, title: [String(contractCode)], readonly: true });
  },
});

const main = {
  hide: ['add', 'remove', 'selection', 'operations'],
  link: readIn('singleFactorProtocol'),
} satisfies Partial<ListRoute>;

/** Counts the rows of a page; cards need no number. */
const numbered: WrapColumns = (columns) => {
  const number: ListColumn = {
    key: 'number',
    title: trStr('序号', 'No.'),
    width: 64,
    sorter: false,
    render: (_, { _sum }, at) => (_sum ? trStr('合计', 'Total') : at + 1),
  };
  return isPhone() ? columns : [number, ...columns];
};

export const lists: ListRoute[] = [
  { ...main, path: '/Contract/query', title: ['合同查询', 'Contracts'], list: 'contractQuery' },
  {
    ...main,
    path: '/Contract/queryOther',
    title: ['从合同查询', 'Sub-contracts'],
    list: 'contractQueryOther',
    link: readIn('accessoryContract'),
  },
  {
    ...main,
    path: '/Contract/totals',
    title: ['合同统计', 'Contracts in total'],
    list: 'sdkhtTjQuery',
    props: { hideIndexColumn: true, wrapColumns: numbered },
  },
];
