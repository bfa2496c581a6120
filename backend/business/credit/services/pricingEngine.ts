/** Stands in for the pricing engine, which computes what a priced limit earns on the firm's equity. */
import { setTimeout as wait } from 'node:timers/promises';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { bodyOf } from '@backend/server/calls';
import type { Routes } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { newId } from '@backend/store/store';
import { save } from '@backend/store/versions';
import type { RoeRequest } from '@/business/credit/limits/roeReport';
import { gradeOf, returnOnEquity } from '../returnOnEquity';
import { CALCULATIONS, calculationOf } from '../roeCalculations';

export const callers = 'staff';

/** The amortisation of long plans takes it a while. */
const SLOW = { from: 24, milliseconds: 4000 };

export const routes: Routes = {
  'POST /api/contract/prAppCall/creditRequest': async (call) => {
    // Without estimateRating the rating in force counts, and the rate and plan come from the
    // quotation that pricingUniqueId names.
    const { estimateRating, custId, pricingUniqueId, annualInterestRate } = bodyOf(call);
    const quotation = call.store.find('quotation_collection', String(pricingUniqueId))?.content.formData;
    // A lease period of 72 with a rental frequency of 3 makes 24 and waits four seconds; 60 with 3
    // makes 20 and doesn't. Without a quotation the division gives NaN, which is never at least
    // 24, so nothing waits.
    if (Number(quotation?.leasePeriod) / Number(quotation?.rentalFrequency) >= SLOW.from) await wait(SLOW.milliseconds);
    // Without an estimate, the rating in force counts.
    const grade = estimateRating ?? gradeOf(call.internals.store, custId);
    // A rate in the call goes before the quotation's, even a rate of 0, as ?? passes over null and
    // undefined alone.
    const ROE_RK = returnOnEquity(annualInterestRate ?? quotation?.annualInterestRate, grade);
    // It says so in an output without result.
    if (ROE_RK === undefined) return { content: { Output: { Message: 'NO PRICE' } } };
    // The id is drawn only once there is a price, so a request that ends in NO PRICE leaves no
    // calculation behind.
    const EtResult = { ROE_RK, CALC_ID: newId() };
    const { principal, leasePeriod } = quotation ?? {};
    // Keeps the same rate and grade that the return was worked out with, so that the stored
    // calculation agrees with the answer.
    const request = {
      custEnName: englishNameOf(call.store, custId),
      custName: call.store.find('customer_basic_info_res', String(custId))?.content.formData.custName,
      ...{ principal, leasePeriod, annualInterestRate: annualInterestRate ?? quotation?.annualInterestRate },
      rating: grade,
    } as RoeRequest;
    const flows = scheduleDocumentOf(call.store, pricingUniqueId)?.content.rentSchedule.cashFlows;
    const { id, content } = calculationOf({ id: EtResult.CALC_ID, roe: ROE_RK, custId, request, flows });
    save(call.internals.store, CALCULATIONS, { id, content }, call.user.id);
    return { content: { Output: { EtResult }, guarantorRating: grade, bestRating: grade } };
  },
};
