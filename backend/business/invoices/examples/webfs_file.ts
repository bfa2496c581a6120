/*
 * Derives the example files from the example bills: one for each bill with a `ticketNum`, none for
 * the rest.
 */
import { written } from '@backend/story/records';
import { fileOf } from '../files';
import { exampleBills } from './bill_info';

export const examples = (today: Date) =>
  exampleBills(today).flatMap(([id, bill]) =>
    bill.ticketNum ? [written(`file${id}`, fileOf(id, bill), { by: 'wangqiang', on: -1 })] : [],
  );
