/*
 * Adds to the workflow what processes about customers need: fields in their context, the page of a
 * task, and the record behind `custId`.
 */
import type { ProcessRecord, UnitPage } from '@/workflow/unitPage';
import type { CustomerId } from './records';

/**
 * Merges into the existing interface; all fields are optional, as a process need not have a
 * customer.
 */
declare module '@/workflow/context' {
  interface ProcessContext {
    custId?: CustomerId;
    custName?: string;
    custEnName?: string;
    businessUnit?: string;
    custClassify?: string;
    custProperty?: string;
  }
}

/** The customer of a process. */
export const units: UnitPage[] = [{ key: 'taskguide/PartyRelation', page: () => import('./pages/PartyRelationPage') }];

export const records: ProcessRecord[] = [
  { keys: ['custId'], title: ['客户', 'Customer'], form: 'custBasicInfo', service: 'customer' },
];
