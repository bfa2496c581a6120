/** What the tables of rates have in common on the screen, and what is special about each. */
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { Conditions } from '@/lists/rows/useRows';
import { type ExchangeRate, type InterestRate, rateTables } from '../../rateTables';
import type { ParamItem } from '../../types';

type Title = readonly [chinese: string, english: string];

/** A row of any table. */
export interface Rate {
  id: string;
  /** The code of the level or of the currency. */
  of: string;
  value: number;
  startDate: string;
  amplitude?: number;
  /** In percent. */
  adjustmentRatio?: number;
  description?: string;
}

export type NewRate = Omit<Rate, 'id'>;

export interface RateKind {
  title: Title;
  of: Title;
  value: Title;
  /** The parameter type of the levels or currencies. */
  paramCode: string;
  /** Stands behind the name of a currency: what it is counted in. */
  unit?: Title;
  /** Every rate is later than the one before it, and rates come in by workbook. */
  isSeries?: true;
  read: (conditions: Conditions) => Promise<Rate[]>;
  /** All rates of a level or a currency, the newest first. */
  history: (of: string) => Promise<Rate[]>;
  add: (rates: readonly (NewRate | Rate)[]) => Promise<unknown>;
  change: (rate: Rate) => Promise<unknown>;
  remove: (rate: Rate) => Promise<unknown>;
}

const fromInterest = ({ rateType, rateValue, ...rate }: InterestRate): Rate => ({
  ...rate,
  of: rateType,
  value: rateValue,
});

const toInterest = <R extends NewRate>({ of, value, ...rate }: R) => ({ ...rate, rateType: of, rateValue: value });

const interest = (name: 'liborRate' | 'lprRate' | 'lendingRate', title: Title, paramCode: string): RateKind => ({
  title,
  of: ['利率种类', 'Level'],
  value: ['利率值（%）', 'Rate (%)'],
  paramCode,
  async read({ of, startDate }) {
    const rates =
      of || startDate
        ? dispatch({ type: `${name}/apiQuery`, queryCondition: { rateType: of, startDate: startDate ?? null } })
        : dispatch({ type: `${name}/apiAll` });
    return (await rates).map(fromInterest);
  },
  history: async (of) => (await rateTables[name].query({ rateType: of })).map(fromInterest),
  add: ([first, ...others]) =>
    others.length
      ? dispatch({ type: `${name}/apiAddAll`, newCardAll: [first as NewRate, ...others].map(toInterest) })
      : dispatch({ type: `${name}/apiAdd`, newCard: toInterest(first as NewRate) }),
  change: (rate) => dispatch({ type: `${name}/apiModify`, modifyCard: toInterest(rate) }),
  remove: (rate) => dispatch({ type: `${name}/deleteById`, condition: toInterest(rate) }),
});

const PERCENT = 100;

const fromExchange = ({ currency, middleRate, adjustmentRatio, ...rate }: ExchangeRate): Rate => ({
  ...rate,
  of: currency,
  value: middleRate,
  adjustmentRatio: adjustmentRatio === undefined ? undefined : adjustmentRatio * PERCENT,
});

const toExchange = <R extends NewRate>({ of, value, adjustmentRatio, ...rate }: R) => ({
  ...rate,
  currency: of,
  middleRate: value,
  adjustmentRatio: adjustmentRatio === undefined ? undefined : adjustmentRatio / PERCENT,
});

/** What there are rates of, as selects offer it. The yuan itself has none. */
export const offeredBy = ({ unit }: RateKind, items: readonly ParamItem[] = []) =>
  items
    .filter(({ shortName }) => shortName !== '人民币')
    .map(({ name, title, state }) => ({
      value: name,
      label: unit ? title + trStr(...unit) : title,
      disabled: state !== '有效',
    }));

export type Offered = ReturnType<typeof offeredBy>;

export const kinds = {
  liborRate: interest('liborRate', ['Libor利率管理', 'LIBOR rates'], 'financingLiborRate'),
  lprRate: interest('lprRate', ['LPR利率管理', 'LPR quotes'], 'LPRrateLevel'),
  lendingRate: interest('lendingRate', ['贷款利率管理', 'Lending rates'], 'rateLevel'),
  exchangeRate: {
    title: ['汇率管理', 'Exchange rates'],
    of: ['币种', 'Currency'],
    value: ['中间价', 'Middle rate'],
    paramCode: 'Currency',
    unit: ['/人民币', '/CNY'],
    isSeries: true,
    async read({ of = null, startDate = null, endDate = null }) {
      const rates =
        of || startDate || endDate
          ? dispatch({ type: 'exchangeRate/apiQuery', queryRate: { currency: of, startDate, endDate } })
          : dispatch({ type: 'exchangeRate/apiAll' });
      return (await rates).map(fromExchange);
    },
    history: async (of) => (await rateTables.exchangeRate.query({ currency: of })).map(fromExchange),
    add: ([first, ...others]) =>
      others.length
        ? dispatch({ type: 'exchangeRate/apiImport', rates: [first as NewRate, ...others].map(toExchange) })
        : dispatch({ type: 'exchangeRate/apiAdd', newRate: toExchange(first as NewRate) }),
    change: (rate) => dispatch({ type: 'exchangeRate/apiModify', modifyCard: toExchange(rate) }),
    remove: (rate) => dispatch({ type: 'exchangeRate/deleteById', condition: toExchange(rate) }),
  },
} satisfies Record<string, RateKind>;
