/** Stands in for the pricing engine, which computes what a priced limit earns on the firm's equity. */
import { setTimeout as wait } from 'node:timers/promises';
import { readAmount, roundTo } from '@/core/money';
import { bodyOf } from '../calls';
import type { Routes } from '../contract';
import { newId } from '../store';

export const callers = 'staff';

/** It has no price for problem obligors and for those without a rating, and says so in an output without result. */
const LAST_PRICED_GRADE = 19;

/** The amortisation of long plans takes it a while. */
const SLOW = { from: 24, milliseconds: 4000 };

const FUNDING = 0.036;
const RISK_OF_A_GRADE = 0.0005;
const LEVERAGE = 8;

export const routes: Routes = {
  'POST /api/contract/prAppCall/creditRequest': async (call) => {
    const { estimateRating, pricingUniqueId, annualInterestRate } = bodyOf(call);
    const quotation = call.store.find('quotation_collection', String(pricingUniqueId))?.content.formData;
    const grade = Number(estimateRating);
    if (Number(quotation?.leasePeriod) / Number(quotation?.rentalFrequency) >= SLOW.from) await wait(SLOW.milliseconds);
    const rate = readAmount(annualInterestRate ?? quotation?.annualInterestRate) / 100;
    if (!(grade <= LAST_PRICED_GRADE) || !rate) return { content: { Output: { Message: 'NO PRICE' } } };
    const ROE_RK = roundTo((rate - FUNDING - grade * RISK_OF_A_GRADE) * LEVERAGE, 4);
    const EtResult = { ROE_RK, CALC_ID: newId() };
    return { content: { Output: { EtResult }, guarantorRating: estimateRating, bestRating: estimateRating } };
  },
};
