/** The tables of rates. A row is the rate of a level, or of a currency, from a day on. */
import { strictData, strictRequest } from '@/core/request';
import type { RateChange } from './rateChange';

/** The reference rate of a level. */
export interface InterestRate extends RateChange {
  id: string;
  rateType: string;
  /** In percent, as is `adjustmentRatio`. */
  rateValue: number;
  startDate: string;
  description?: string;
}

/** The middle rate of a currency. */
export interface ExchangeRate extends RateChange {
  id: string;
  currency: string;
  /** Yuan for one unit. */
  middleRate: number;
  startDate: string;
  description?: string;
}

export interface RateQuery {
  rateType?: string;
  startDate?: string | null;
}

export interface ExchangeRateQuery {
  currency?: string | null;
  startDate?: string | null;
  endDate?: string | null;
}

/** What is written travels alone or as a list, which is stored whole or not at all. */
function table<R, Q extends object>(path: string, query = 'query') {
  const write = (method: 'POST' | 'PUT' | 'DELETE') => (body: unknown) =>
    strictData<{ id: string }>(path, { method, body });
  return {
    /** The newest first. */
    query: (body: Q): Promise<R[]> => strictRequest(`${path}/${query}`, { method: 'POST', body }),
    add: write('POST'),
    change: write('PUT'),
    remove: write('DELETE'),
  };
}

export const rateTables = {
  liborRate: table<InterestRate, RateQuery>('/api/param/rate/libor'),
  lprRate: table<InterestRate, RateQuery>('/api/param/rate/lpr'),
  lendingRate: table<InterestRate, RateQuery>('/api/param/rate'),
  exchangeRate: table<ExchangeRate, ExchangeRateQuery>('/api/param/exchangerate', 'condition'),
};
