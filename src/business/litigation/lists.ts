/*
 * Declares two lists of lawsuits and the parts that each hides. In both, custName links to the
 * same case page, with the id of the row in the query.
 */
import type { ListRoute } from '@/lists/contract';

const CASE = '/Lease/LitigationManagementBasicInfo';

export const lists: ListRoute[] = [
  {
    path: '/Lease/LitigationManagement',
    title: ['诉讼案件', 'Lawsuits'],
    list: 'litigationManagement',
    service: 'contract',
    record: CASE,
    hide: ['add', 'remove', 'selection', 'index', 'operations'],
    link: { column: 'custName', opens: `${CASE}?id={id}` },
  },
  {
    path: '/Lease/Legalcasetrack',
    title: ['诉讼跟踪', 'Progress of lawsuits'],
    list: 'Legalcasetrack',
    hide: ['unusedSelection'],
    link: { column: 'custName', opens: `${CASE}?id={id}` },
  },
];
