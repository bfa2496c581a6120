import type { ProcessRecord, UnitPage } from '@/workflow/unitPage';
import type { CustomerId } from './records';

declare module '@/workflow/context' {
  interface ProcessContext {
    custId?: CustomerId;
    custName?: string;
  }
}

/** The customer of a process, and what customers hand in online for an application. */
export const units: UnitPage[] = [
  { key: 'taskguide/PartyRelation', page: () => import('./pages/PartyRelationPage') },
  { key: 'taskguide/CustomerDocumentList', page: () => import('./pages/CustomerDocumentListPage') },
];

export const records: ProcessRecord[] = [
  { keys: ['custId'], title: ['客户', 'Customer'], form: 'custBasicInfo', service: 'customer' },
];
