/** What collectors do with the customer whom they have ticked, or whose name was pressed. */
import { currentRoute, navigate } from '@/core/routing/navigation';
import type { ListHandle, ListRow } from '@/lists/contract';
import { type GuardedAction, guarded } from '@/lists/guardedActions';
import { handOver } from '../transfers/starting';
import { noteContact } from './recording';

/** The customer's number stands under `custId` there. The way back leads to the list of customers, or to where it came from. */
export const openContacts = (record: ListRow, from?: string): void =>
  navigate('/Collection/CollectionDetail', {}, { record, from });

export async function openContact(row: ListRow, list: ListHandle): Promise<void> {
  await noteContact(row);
  await list.onQuery({ pageFlag: true });
}

const withCustomer = (act: (row: ListRow) => unknown, more: Partial<GuardedAction<ListRow>> = {}) =>
  guarded<ListRow>({
    none: ['请先勾选客户', 'Please tick a customer first'],
    call: async ([row]) => {
      if (row) await act(row);
      return false;
    },
    done: ['', ''],
    leavesRows: true,
    ...more,
  });

/** The start page of a process finds the customer in its address. */
const begins = (process: string) =>
  withCustomer(({ custId }) => navigate(`/taskguide/start/${process}`, { custId: String(custId) }));

export const DESK = {
  noteContact: withCustomer(noteContact, { leavesRows: undefined }),
  showContacts: withCustomer((row) => openContacts({ ...row, custId: row.bPNo }, currentRoute())),
  showPlan: withCustomer(({ custId }) => navigate('/Collection/Workbench', { id: String(custId) })),
  askForLetters: begins('JoxWaive'),
  handOver,
  waive: begins('LPCWaive'),
  sue: begins('lawsuitApplication'),
};
