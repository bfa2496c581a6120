/*
 * Builds the store model of one interest rate table. Both reads put their answer into the model's
 * list through `keep`; adding, changing and removing only write, so the list stays as it was until
 * the next read.
 */
import { serviceModel } from '@/core/store/serviceModel';
import { type InterestRate, type RateQuery, rateTables } from './rateTables';

type NewRate = Omit<InterestRate, 'id'>;

/** The tables of interest rates are alike. Each is a model whose list is called after it: `lprRateList`. */
export function interestRateModel<N extends 'liborRate' | 'lprRate' | 'lendingRate'>(namespace: N) {
  const table = rateTables[namespace];
  type State = Record<`${N}List`, InterestRate[]>;
  // Shapes the empty start state as well as the change after a read, for instance `{ lprRateList:
  // [] }`. The cast is needed because TypeScript widens a computed key to any string.
  const keep = (list: InterestRate[]) => ({ [`${namespace}List`]: list }) as Partial<State>;
  return serviceModel(namespace, keep([]) as State, ({ strict }) => ({
    apiAll: strict(() => table.query({}), { keep }),
    apiQuery: strict(({ queryCondition }: { queryCondition: RateQuery }) => table.query(queryCondition), { keep }),
    apiAdd: strict(({ newCard }: { newCard: NewRate }) => table.add(newCard)),
    apiAddAll: strict(({ newCardAll }: { newCardAll: readonly NewRate[] }) => table.add(newCardAll)),
    apiModify: strict(({ modifyCard }: { modifyCard: InterestRate }) => table.change(modifyCard)),
    deleteById: strict(({ condition }: { condition: InterestRate }) => table.remove(condition)),
  }));
}
