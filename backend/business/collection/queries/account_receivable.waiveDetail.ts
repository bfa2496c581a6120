import { lateRents } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';
import dayjs from 'dayjs';

/** The late charges of a customer's contract, or of all of them, on the day on which a waiver was asked for. */
export const query: StoredQuery = (values, call) => {
  const { custId, contractId, createdTime } = Object.fromEntries(
    ['custId', 'contractId', 'createdTime'].map((name) => [name, values[`props.refData.${name}`]]),
  );
  const date = String(createdTime || dayjs(call.now()).format('YYYY-MM-DD')).slice(0, 10);
  return call.store
    .all('contract_main_info_res')
    .filter(({ id, content }) => content.formData.custId === custId && (!contractId || id === contractId))
    .flatMap(({ id, content }) =>
      lateRents(call.store, id, date)
        // What was paid on its day costs nothing.
        .filter(({ planOverdueInterest }) => planOverdueInterest)
        .map((rent, at) => ({
          ...rent,
          id: `${id} ${at}`,
          uniqueId: `${id} ${at}`,
          contractCode: content.formData.ContractCode,
        })),
    );
};
