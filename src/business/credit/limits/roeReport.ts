/** A stored calculation of the pricing engine. */
import type { BusinessDocument } from '@/core/documents/types';
import { isEmptyValue } from '@/core/values';

export interface RoeFlow {
  payDate?: string;
  principal?: number;
  interest?: number;
  cashflow?: number;
}

export interface RoeRequest {
  custName?: string;
  custEnName?: string;
  principal?: number;
  annualInterestRate?: number;
  leasePeriod?: number;
  rating?: string | number;
}

export interface RoeCalculation extends BusinessDocument {
  content: BusinessDocument['content'] & {
    Input?: { IsRequestParameter?: RoeRequest; ItCashflow?: RoeFlow[] };
    Output?: { EtResult?: { ROE_RK?: number; CALC_ID?: string }; EtMessage?: { item?: { Text?: string }[] } };
  };
}

const isMissing = (value: unknown) => isEmptyValue(value) || !Object.keys(value as object).length;

/** Nothing where the engine has answered without a result, or where it isn't known what it was asked. */
export function roeReportOf(content: Partial<RoeCalculation['content']> = {}) {
  const { EtResult: result, EtMessage } = content.Output ?? {};
  const { IsRequestParameter: request, ItCashflow: flows } = content.Input ?? {};
  if (!result || !request || !flows || [result, request, flows].some(isMissing)) return undefined;
  return { result, request, flows, fundingType: EtMessage?.item?.[0]?.Text ?? '' };
}
