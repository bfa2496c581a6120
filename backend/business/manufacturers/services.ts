/** What only the server knows of manufacturers' projects. */
import { LESSEES } from '@backend/business/schedules/lessees';
import { generate } from '@backend/business/schedules/storedSchedules';
import { ids, unprocessable, value } from '@backend/server/calls';
import type { Call, Routes, Stored } from '@backend/server/contract';
import { nextCode } from '@backend/store/codes';
import { newId } from '@backend/store/store';
import { need, releasedOf, save } from '@backend/store/versions';
import dayjs from 'dayjs';
import type { LesseeQuotation, PlannedRow } from '@/business/manufacturers/records';
import { COLLECTED, DEPOSIT, HANDLING, PAID_OUT, SERVICE } from '@/business/manufacturers/records';
import { creditLineOf, LOAN_APPLICATIONS } from './manufacturers';

export const callers = 'staff';

export const routes: Routes = {
  /** What the manufacturer's lessees can get in all, and what approved quotations have used up of it. */
  'GET /api/manufacturer/newestCredit': (call) => {
    // Without a credit line the answer is undefined. Otherwise the stored record is returned with
    // two more fields: `creditAvailableAmount` is the whole limit, not what is left of it. With a
    // limit of 1000 and 300 used, the fields are 1000 and 300.
    const limit = creditLineOf(call.store, value(call, 'customerId'), call.now());
    if (!limit) return undefined;
    const { totalLimitAmount, usedAmount } = limit.content.formData;
    return {
      ...limit,
      content: {
        formData: { ...limit.content.formData, creditAvailableAmount: totalLimitAmount, creditUsedAmount: usedAmount },
      },
    };
  },

  /** Begins the loans of chosen lessees, by their quotations. */
  'POST /api/manufacturer/loans/:applicationId': (call) => {
    const { store, params, user } = call;
    const application = need(store.find(LOAN_APPLICATIONS, params.applicationId ?? ''));
    // Every quotation is looked up, in its released version, before the first loan is written.
    const quotations = ids(call).map((id) => need(store.find(releasedOf(LESSEES.quotations), id)));
    if (!quotations.length) throw unprocessable('请勾选承租人 / Please tick the lessees');
    // The loans are begun one after another inside a single `together` call, and the answer is the
    // list of their ids in the order of the quotations.
    return store.together(() => quotations.map((quotation) => begin(call, application, quotation, user.id).id));
  },
};

/**
 * Builds the loan from the application (customer and project) and the quotation (lessee and
 * amount), saves it and then has its schedule generated.
 */
function begin(call: Call, application: Stored, quotation: Stored, by: string): Stored {
  const { store } = call;
  const { custId, projectUniqueId } = application.content.formData;
  const quoted = quotation.content.formData as LesseeQuotation;
  const on = dayjs(call.now()).format('YYYY-MM-DD');
  // The loan begins with the full quoted principal. That just passes the rule on loans, which
  // refuses only an amount above the approved one. The planned rows carry the same date as the
  // estimated payout.
  const formData = {
    loanNum: nextCode(store, 'lesseeLoan', 'CS', { [LESSEES.loans]: 'loanNum' }),
    ...{ manufactureLoanId: application.id, custId, projectUniqueId },
    ...{ projectQuotationUniqueId: quotation.id, custName: quoted.custName, loanAmount: quoted.principal },
    ...{ estimateLoanDate: on, zeroRentAndCharge: plannedIn(quoted, on), _isValidate: true },
  };
  const loan = save(store, LESSEES.loans, { schemaUniqueCode: 'tenantLoanInfo', content: { formData } }, by);
  // This needs the loan as `save` returned it, so it cannot come before the saving.
  generate(call.internals.store, LESSEES.loans, loan, by);
  return loan;
}

/** Deposit, handling and service fee of a quotation, as far as there are any. */
function plannedIn({ marginCollectAmount, chargeAmount, serverAmount }: LesseeQuotation, on: string): PlannedRow[] {
  const rows = [
    [DEPOSIT, COLLECTED, marginCollectAmount],
    [HANDLING, COLLECTED, chargeAmount],
    [SERVICE, PAID_OUT, serverAmount],
  ] as const;
  // An amount of zero or none leaves its row out. With a deposit of 50000, no handling fee and a
  // service fee of 2000, two rows remain: the deposit as collected and the service fee as paid
  // out.
  return rows.flatMap(([collOrExpType, collectOrExpend, planCollOrExpAmount]) => {
    const uniqueId = newId();
    const row = { id: uniqueId, uniqueId, collOrExpType, collectOrExpend, planCollOrExpAmount, planCollOrExpDate: on };
    return planCollOrExpAmount ? row : [];
  });
}
