/** Schedules that come from workbooks. */
import { uploaded } from '@backend/server/calls';
import type { Call, Stored } from '@backend/server/contract';
import type { RentCell } from '@/business/schedules/records';
import { changeable } from './asking';
import { readSchedule } from './sheets';

/**
 * Takes over the schedule of a workbook for a document that the user may change. Others go on while the workbook is read, so
 * that is asked once more afterwards.
 */
export async function importSchedule<T>(
  call: Call,
  write: (document: Stored, cellsFor: (principal: number) => RentCell[]) => T,
  named?: string,
): Promise<T> {
  changeable(call, named);
  const { store } = call.internals;
  const cellsFor = await readSchedule(store, (await uploaded(call)).file);
  return store.together(() => write(changeable(call, named), cellsFor));
}
