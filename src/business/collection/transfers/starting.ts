/*
 * Turns the ticked rows into the query of the hand-over's start screen and goes there. The parts
 * of a row are joined by "--" because a day may hold single dashes, and the rows by commas.
 */
import { navigate } from '@/core/routing/navigation';
import { nameSeparator } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { guarded } from '@/lists/guardedActions';
import { TRANSFER_START } from './records';

/** Leads to the start screen with the customers that are ticked. */
export const handOver = guarded<ListRow>({
  none: ['请先勾选逾期客户', 'Please tick a customer who is late first'],
  call: async (rows) => {
    // A row without a last payment still has four parts, the last one empty: "c1--35--1200--".
    const custEntity = rows.map((row) =>
      [row.custId, row.maxArrear, row.overdueAmount, row.lastPaymentDate ?? ''].join('--'),
    );
    const numbers = rows.map(({ bPNo }) => bPNo).join(nameSeparator());
    const names = rows.map(({ custName }) => custName).join(nameSeparator());
    const single = rows.length === 1;
    navigate(TRANSFER_START, { single, custEntity: custEntity.join(), custCode: numbers, custName: names });
    return false;
  },
  done: ['', ''],
  leavesRows: true,
});
