/** What is left of a lender's credit and of a contract, and the forecast of the firm's money. */
import { formOf, writeSheets, XLSX } from '@backend/office/sheets';
import { isDay, unprocessable, value } from '@backend/server/calls';
import { Bytes, type Call, type Routes } from '@backend/server/contract';
import { availableOf, restOf } from '../borrowing';
import { movementsIn, positionOf } from '../capitalPosition';

export const callers = ['Finance', 'CFO'];

/** The movements of the period that a call names. */
function movements(call: Call) {
  const [start, end] = [value(call, 'startDate'), value(call, 'endDate')];
  if (!isDay(start) || !isDay(end) || start > end) {
    throw unprocessable('请选择正确的起止日期 / Please choose a period that begins before it ends');
  }
  return movementsIn(call.internals.store, start, end);
}

export const routes: Routes = {
  /** Without what the record that asks takes itself. Nothing is left of what was lowered below its use. */
  'GET /api/financing/availableCredit/:lenderId': ({ internals, params: { lenderId = '' }, query }) => {
    const available = availableOf(internals.store, lenderId, query.get('exceptId') ?? undefined);
    return { amount: available && Math.max(0, available) };
  },
  'GET /api/financing/contractRest/:contractId': ({ internals, params: { contractId = '' }, query }) => ({
    amount: Math.max(0, restOf(internals.store, contractId, query.get('exceptId') ?? undefined)),
  }),

  'GET /api/financing/ContractManage/CapitalPositionForecast': (call) => positionOf(movements(call)),
  'GET /api/financing/ContractManage/downLoadCpf': async (call) => {
    const rows = movements(call).map((one) => ({ ...one }));
    const form = formOf(call.store, 'capitalPositionDetail');
    const sheet = {
      name: ['头寸明细', 'Capital position'] as const,
      form,
      rows,
      totals: ['sourceAmount', 'useAmount'],
    };
    return new Bytes(await writeSheets(call, [sheet]), XLSX);
  },
};
