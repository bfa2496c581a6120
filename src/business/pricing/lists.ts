/*
 * Declares the list of quotations as data: the latest createdTime comes first, and a quotationName
 * links to its quotation by the row's id.
 */
import type { ListRoute } from '@/lists/contract';

const QUOTATION = '/quotationManage/quotationBasicInfo';

export const lists: ListRoute[] = [
  {
    path: '/quotationManage/quotationBasicInfoQuery',
    title: ['报价管理', 'Quotations'],
    list: 'quotationBasicInfoQuery',
    record: QUOTATION,
    link: { column: 'quotationName', opens: `${QUOTATION}?id={id}` },
    service: 'rent',
    props: { sortFactors: [{ field: ['createdTime'], direction: 'descend' }] },
  },
];
