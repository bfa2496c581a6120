import type { StoredQuery } from '@backend/server/contract';
import { advicesIn } from '../advices';

/**
 * What customers are told to pay. Choosers leave out what they have already, and what travels to somebody (`ROWKEY`); they
 * may keep to one customer.
 */
export const query: StoredQuery = (values, { store }) => {
  const typed = (name: string) => values[`queryFormData.${name}`];
  const given = (name: string) => values[`props.refData.${name}`];
  const taken = new Set([given('PNRowKey'), given('ROWKEY')].flat());
  const [custId, until] = [given('PNCustId'), String(typed('collectedDateEnd') || '')];
  return advicesIn(store, { from: typed('activationNoStart'), to: typed('activationNoEnd') })
    .filter((one) => !taken.has(one.rowKey) && (!custId || one.custId === custId))
    .filter((one) => !until || one.planCollectDate <= until)
    .map((one) => ({ ...one }));
};
