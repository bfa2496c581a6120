/*
 * Connects the store to the exchange rate table. Only the two queries keep their answer, as
 * rateList; adding, importing, changing and removing leave the list as it is, so a screen must
 * query again to see their result. A single new rate and a whole import both go through table.add,
 * as one record or as an array.
 */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { type ExchangeRate, type ExchangeRateQuery, rateTables } from '../rateTables';

type NewRate = Omit<ExchangeRate, 'id'>;

const table = rateTables.exchangeRate;

const exchangeRate = serviceModel('exchangeRate', { rateList: [] as ExchangeRate[] }, ({ strict }) => ({
  apiAll: strict(() => table.query({}), { keep: 'rateList' }),
  apiQuery: strict(({ queryRate }: { queryRate: ExchangeRateQuery }) => table.query(queryRate), { keep: 'rateList' }),
  apiAdd: strict(({ newRate }: { newRate: NewRate }) => table.add(newRate)),
  /** All of them or none. Those with an `id` take the place of what is there. */
  apiImport: strict(({ rates }: { rates: readonly (NewRate | ExchangeRate)[] }) => table.add(rates)),
  apiModify: strict(({ modifyCard }: { modifyCard: ExchangeRate }) => table.change(modifyCard)),
  deleteById: strict(({ condition }: { condition: ExchangeRate }) => table.remove(condition)),
}));

declare module '@/core/store' {
  interface Models {
    exchangeRate: ShapeOf<typeof exchangeRate>;
  }
}

export default exchangeRate;
