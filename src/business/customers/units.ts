import type { ProcessRecord, UnitPage } from '@/workflow/unitPage';
import type { CustomerId } from './records';

declare module '@/workflow/context' {
  interface ProcessContext {
    custId?: CustomerId;
    custName?: string;
  }
}

const documents = () => import('./pages/CustomerDocumentListPage');
const schedule = () => import('./pages/CustomerDocumentFormPage');

/** The customer of a process, and what it hands in for an application; later steps read that. */
export const units: UnitPage[] = [
  { key: 'taskguide/PartyRelation', page: () => import('./pages/PartyRelationPage') },
  { key: 'taskguide/CustomerDocumentList', page: documents },
  { key: 'taskguide/CustomerDocumentListShown', page: async () => ({ default: (await documents()).DocumentsShown }) },
  { key: 'taskguide/CustomerDocumentForm', page: schedule },
  { key: 'taskguide/CustomerDocumentFormShown', page: async () => ({ default: (await schedule()).ScheduleShown }) },
];

export const records: ProcessRecord[] = [
  { keys: ['custId'], title: ['客户', 'Customer'], form: 'custBasicInfo', service: 'customer' },
];
