import { isPhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn, ListRoute, WrapColumns } from '@/lists/contract';

const only = { single: true, hide: ['add', 'remove', 'operations'] } satisfies Partial<ListRoute>;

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
  { ...only, path: '/Contract/query', title: ['合同查询', 'Contracts'], list: 'contractQuery' },
  { ...only, path: '/Contract/queryOther', title: ['从合同查询', 'Sub-contracts'], list: 'contractQueryOther' },
  {
    ...only,
    path: '/Contract/totals',
    title: ['合同统计', 'Contracts in total'],
    list: 'sdkhtTjQuery',
    props: { hideIndexColumn: true, wrapColumns: numbered },
  },
];
