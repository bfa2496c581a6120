/**
 * What manufacturers bring to the firm: a project with the quotations of their lessees, which uses up the manufacturer's
 * limit; the loans that come of these; and the service fees that the manufacturer gets for them.
 */
import { freeToDraw, LEASE } from '@backend/business/credit/limitParts';
import { occupy } from '@backend/business/credit/services/limitAmounts';
import { faultOfLimit, isValid } from '@backend/business/credit/validity';
import { lend } from '@backend/business/loans/activations';
import { demandPaidOut } from '@backend/business/loans/decidable';
import { isCancelledWhole, PAYMENTS, type Payee, recordPayment } from '@backend/business/receipts/payments';
import { LESSEES } from '@backend/business/schedules/lessees';
import { faultOfQuotation } from '@backend/business/schedules/quotations';
import { scheduleDocumentOf, termsOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { releasedOf, remove, save, withFields } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart, Sent, UnitOfStation } from '@backend/workflow/definition';
import { namedIn } from '@backend/workflow/definitions';
import { EngineFailure } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import dayjs from 'dayjs';
import { missingInQuotations, withThings } from '@/business/manufacturers/quotationChecks';
import { PAID_OUT } from '@/business/manufacturers/records';
import { ALGORITHM } from '@/business/schedules/terms';
import { addAmounts, compareAmounts, formatAmount, isPayable, sumOf } from '@/core/money';
import { idsIn, listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

export const LOAN_APPLICATIONS = 'manufacturer:loan_application_info';
export const CHARGE_APPLICATIONS = 'manufacturer:charge_application_info';
export const ACCOUNTS = 'contract_account_info';
export const ZERO_RENTS = 'contract_zero_rent_info';

type Fields = Record<string, unknown>;

/**
 * A missing document gives an empty object, so callers can take fields from it without a test of
 * their own.
 */
const fieldsOf = (document: Stored | undefined): Fields => document?.content.formData ?? {};

/**
 * An empty value finds nothing. Without that test, an undefined id would match every document that
 * lacks the field. The comparison is strict, so an id kept as a number is not found by its text.
 */
const having = (store: Store, collection: string, field: string, value: unknown): Stored[] =>
  value ? store.all(collection).filter(({ content }) => content.formData[field] === value) : [];

const NO_MANUFACTURER = text(['请选择厂商', 'Please choose a manufacturer']);

/** A new project of the chosen manufacturer. */
export function beginProject(start: ProcessStart): ContextFacts {
  const { store, user, context } = start;
  // Only a released customer will do; a missing id turns into an empty text and ends in the
  // refusal below.
  const customer = store.find(releasedOf('customer_basic_info'), String(context.custId ?? ''));
  if (!customer) throw new EngineFailure(NO_MANUFACTURER);
  const { custName, custId: customerId, primaryMG } = fieldsOf(customer);
  // This comes before a serial number is drawn and a project is saved, so a refusal here leaves
  // neither behind.
  demandTheirs(start, customer.id, custName);
  // Pads to four digits and cuts nothing off: 7 gives P0007, and 12345 gives P12345.
  const projectNo = `P${String(store.nextNumber('serial:project')).padStart(4, '0')}`;
  // Here custId is the id of the customer's document, while the customer's own field of that name
  // is kept as customerId. Limits are looked up by custId, so the two must not be swapped.
  const own = { projectNo, projectName: `${custName}厂商合作项目`, custId: customer.id, custName, primaryMG };
  const formData = { ...own, custEnName: englishNameOf(store, customer.id), customerId, businessType: 'lease' };
  const project = save(
    store,
    LESSEES.projects,
    { schemaUniqueCode: 'manufacturerProject', content: { formData } },
    user.id,
  );
  // The later steps go by this context: demandCredit and settleProject find the quotations by
  // projectUniqueId and the limit by manufacturerId.
  return {
    ...own,
    businessType: 'lease',
    manufacturerId: customer.id,
    projectUniqueId: project.id,
    projectCommitId: project.commitId,
  };
}

/** The newest comes last. */
const limitsOf = (store: Store, custId: unknown): Stored[] =>
  having(store, releasedOf('limit_credit_info'), 'custId', custId).sort((one, other) =>
    String(fieldsOf(one).reportApproveDate).localeCompare(String(fieldsOf(other).reportApproveDate)),
  );

/** The newest limit of a manufacturer that is in force. What its lessees are lent is taken from it. */
export const creditLineOf = (store: Store, custId: unknown, now: Date): Stored | undefined =>
  limitsOf(store, custId).findLast((limit) => isValid(limit, now));

/**
 * The values come as they were entered and may be text, so demandCredit has them checked before it
 * adds them up.
 */
const principalsIn = (store: Store, projectUniqueId: unknown): unknown[] =>
  having(store, LESSEES.quotations, 'projectUniqueId', projectUniqueId).map(
    ({ content }) => content.formData.principal,
  );

const NO_MONEY = text(['金额须大于0，且精确到分', 'Amounts are above 0, and to the cent']);

/** An amount below zero would make room for others in a sum. */
function demandMoney(amounts: readonly unknown[]): void {
  // An empty list passes, so whoever needs at least one amount has to test for that as well.
  if (!amounts.every(isPayable)) throw new EngineFailure(NO_MONEY);
}

/** Whatever a page has checked, the lessees get no more than the manufacturer's limit has left. */
export function demandCredit({ store, context, now }: Demanded): void {
  const principals = principalsIn(store, context.projectUniqueId);
  demandMoney(principals);
  const asked = addAmounts(...principals);
  const line = creditLineOf(store, context.manufacturerId, now);
  // Having no limit in force counts as nothing free, and so does a limit that is already
  // overdrawn.
  const free = line ? Math.max(0, freeToDraw(store, line, LEASE)) : 0;
  // Using up the limit exactly is allowed: 300,000 asked with 300,000 free goes through.
  if (compareAmounts(asked, free) <= 0) return;
  // With no limit in force, the newest one is asked what is wrong with it, so that an expired
  // limit is reported as such. If there was never a limit, or it shows no fault, the message about
  // the amount follows with 0 as the most.
  const ended = line ? undefined : limitsOf(store, context.manufacturerId).at(-1);
  const fault = ended && faultOfLimit(store, ended.id, now);
  if (fault) throw new EngineFailure(fault);
  const most = formatAmount(free);
  throw new EngineFailure([
    `承租人的融资金额和大于授信额度${most}!`,
    `The lessees finance more than the ${most} of the limit`,
  ]);
}

/**
 * Taken from the workflow's own definition, so areQuoted and areLoansComplete keep to the
 * signature that a station expects of its conditions.
 */
type Holds = NonNullable<UnitOfStation['holds']>;

/** Some ways of reckoning rents wait for rows, or for a workbook. */
const areRentsMade = (store: Store, collection: string, deal: Stored): boolean =>
  !faultOfQuotation(store, collection, deal);

/** Each lessee has its terms with their rents, and things to lease. */
export const areQuoted: Holds = (store, { projectUniqueId: id }) => {
  const ofProject = (collection: string) => having(store, collection, 'projectUniqueId', id);
  const quotations = ofProject(LESSEES.quotations);
  // The rents are looked at only if nothing is missing in the quotations and their things, as the
  // first fault settles the answer.
  return (
    !missingInQuotations(withThings(quotations, ofProject(LESSEES.leases))) &&
    quotations.every((one) => areRentsMade(store, LESSEES.quotations, one))
  );
};

export const areLoansComplete: Holds = (store, context) => {
  const loans = loansAskedFor(store, context);
  // The length has to be tested, since `every` is true of an empty list. The mark passes through
  // Number, so true, 1 and '1' count, while '0' and a missing mark do not.
  return (
    loans.length > 0 &&
    loans.every((loan) => Number(fieldsOf(loan)._isValidate) && areRentsMade(store, LESSEES.loans, loan))
  );
};

/**
 * Takes the sum of the quotations out of the manufacturer's limit once the project is approved.
 */
export function settleProject({ outcome, context, store, record, now }: ProcessEnd): void {
  const project = store.find(LESSEES.projects, String(context.projectUniqueId));
  // A project that isn't found has no id, and `having` finds no quotations for that, so nothing is
  // occupied.
  const applicationAmount = addAmounts(...principalsIn(store, project?.id));
  if (outcome !== 'approved' || !project || !applicationAmount) return;
  // The limit is looked up anew with the time of the decision, so it is the newest in force then,
  // which may not be the one that demandCredit measured against.
  const limitId = creditLineOf(store, context.manufacturerId, now)?.id;
  occupy(store, withFields(project, { limitId, applicationAmount }), record.createdUserId);
}

const NO_PROJECT = text(['请先勾选项目！', 'Please tick a project first!']);

/** Loans are applied for together, for lessees of one approved project. */
export function beginLoans(start: ProcessStart): ContextFacts {
  const { store, user, context } = start;
  // Only released projects are searched, so one that exists merely as a draft is refused like none
  // at all.
  const project = store.find(releasedOf(LESSEES.projects), String(context.projectUniqueId ?? ''));
  if (!project) throw new EngineFailure(NO_PROJECT);
  const { custId, custName, customerId: custCode, projectNo, projectName, primaryMG } = fieldsOf(project);
  demandTheirs(start, custId, custName);
  const custEnName = englishNameOf(store, custId);
  const formData = { custId, custName, custEnName, projectNo, projectName, projectUniqueId: project.id };
  const application = save(store, LOAN_APPLICATIONS, { content: { formData } }, user.id);
  // custCode carries what the project calls customerId. manufacturerId repeats custId, because
  // demandAccounts compares the custId of each loan with it.
  const own = { custId, custName, custCode, projectNo, projectName, primaryMG, manufacturerId: custId };
  // The id of the application goes on as manufactureLoanId, the key under which the loans, the
  // accounts and the charges of this process are found.
  return { ...own, projectUniqueId: project.id, manufactureLoanId: application.id };
}

const loansAskedFor = (store: Store, { manufactureLoanId }: ContextFacts): Stored[] =>
  having(store, LESSEES.loans, 'manufactureLoanId', manufactureLoanId);

const AMOUNT = text(['放款金额', 'Paid out']);

/**
 * A sum of zero gives no entry at all, instead of a line that shows 0.
 */
export function amountsOfLoans(store: Store, context: ContextFacts): Record<string, number> {
  const amount = sumOf(loansAskedFor(store, context), ({ content }) => content.formData.loanAmount);
  return amount ? { [AMOUNT]: amount } : {};
}

/**
 * If several account documents exist for the application, the last one counts. An amount left out
 * becomes 0, which demandAccounts then refuses because each payment has to be above zero.
 */
const accountsOf = (store: Store, { manufactureLoanId }: ContextFacts): Payee[] =>
  listIn<Fields>(fieldsOf(having(store, ACCOUNTS, 'manufactureLoanId', manufactureLoanId).at(-1)).lendAccount).map(
    ({ accountName, openingBank, bankAccountNo, amountPayment }) => ({
      ...{ accountName, openingBank, bankAccountNo },
      amount: Number(amountPayment ?? 0),
    }),
  );

const WRONG_SUM = text([
  '本次支付金额之和不等于实际投放金额！',
  'The payments don’t add up to the amount that is paid out!',
]);

const OF_OTHERS = text(['只能为所选项目的承租人放款', 'Loans are for the lessees of the chosen project']);

/** The accounts get what the lessees of the project are lent, to the cent. */
export function demandAccounts({ store, context }: Pick<Sent, 'store' | 'context'>): void {
  // payLoans calls this again just before it pays, so the rules hold for the documents as they
  // stand then, not only as they were handed in.
  const loans = loansAskedFor(store, context).map(fieldsOf);
  const { projectUniqueId, manufacturerId } = context;
  if (!loans.every((loan) => loan.projectUniqueId === projectUniqueId && loan.custId === manufacturerId)) {
    throw new EngineFailure(OF_OTHERS);
  }
  const [lent, paid] = [
    loans.map(({ loanAmount }) => loanAmount),
    accountsOf(store, context).map(({ amount }) => amount),
  ];
  // Each amount is tested before the sums are compared: 5000 and -4000 would match a loan of 1000
  // and overpay the first account.
  demandMoney([...lent, ...paid]);
  if (compareAmounts(addAmounts(...lent), addAmounts(...paid)) !== 0) throw new EngineFailure(WRONG_SUM);
}

/** Approved loans are paid out that day; each then has its schedule, and what its lessee owes. */
export function payLoans({ outcome, context, store, record, now }: ProcessEnd): void {
  const loans = loansAskedFor(store, context);
  const by = record.createdUserId;
  if (outcome !== 'approved') {
    // Their lessees can be applied for again.
    const ids = loans.map(({ id }) => id);
    remove(store, LESSEES.loans, ids);
    return;
  }
  if (!loans.length) return;
  // This throws before the first loan is saved, so accounts that don't match leave the loans as
  // they were.
  demandAccounts({ store, context });
  const date = dayjs(now).format('YYYY-MM-DD');
  const charges = fieldsOf(having(store, ZERO_RENTS, 'manufactureLoanId', context.manufactureLoanId).at(-1));
  for (const loan of loans) {
    // One document holds the rows for all loans of the application; each loan takes those that
    // carry its id. Without such a document the lists are empty.
    const own = (rows: unknown) => listIn<Fields>(rows).filter(({ loanId }) => loanId === loan.id);
    // The chargeList saved here is where feesIn later finds the service fees of the loan.
    const paid = {
      actualLoanDate: date,
      actualAmount: loan.content.formData.loanAmount,
      chargeList: own(charges.chargeList),
      marginList: own(charges.marginList),
    };
    // The terms, the schedule and the lending below all work on the saved loan, which already has
    // its payout date and its charges.
    const saved = save(store, LESSEES.loans, withFields(loan, paid), by);
    // Imported rents can't be reckoned from the terms, so their rows are fetched and handed to
    // `lend`. For other ways of reckoning it gets undefined. String lets the template match
    // whether it was stored as a number or as text.
    const isImported = String(termsOf(store, LESSEES.loans, saved).algTemplate) === ALGORITHM.imported;
    const imported = isImported ? scheduleDocumentOf(store, saved.id)?.content.rentSchedule : undefined;
    lend(store, LESSEES.loans, saved, by, imported);
  }
  const { custId, custName, custCode, projectUniqueId, manufactureLoanId } = context;
  // One payment covers all the loans, with a payee for each account. Its loanIds are the way back
  // from the payment to the loans it pays out.
  recordPayment(
    store,
    {
      kind: 0,
      flowId: record.id,
      date,
      payees: accountsOf(store, context),
      more: { custId, custName, custCode, projectUniqueId, manufactureLoanId, loanIds: loans.map(({ id }) => id) },
    },
    by,
  );
}

/** Tells the service fees that come with a loan, and that nobody has applied for yet, or the bank never paid. */
export function openFeesIn(store: Store): (loan: Stored) => Fields[] {
  // Payments for loans carry no manufactureChargeId. The undefined they may add to the set matches
  // no application.
  const cancelled = new Set(
    store
      .all(PAYMENTS)
      .filter(isCancelledWhole)
      .map(({ content }) => content.formData.manufactureChargeId),
  );
  const applications = store.all(releasedOf(CHARGE_APPLICATIONS)).filter(({ id }) => !cancelled.has(id));
  // A fee is taken by a released application or by a process that still runs. Both are needed:
  // without the running ones, a second process could begin for the same fee before the first is
  // decided.
  const taken = new Set(
    [
      ...applications.map(({ content }) => content.formData.chargeIds),
      ...runningRecords(store).map((process) => idsIn(namedIn(process, 'chargeIds'))),
    ].flat(),
  );
  // The sets are built once, when openFeesIn is called, and serve every loan passed to the
  // returned function. They don't see later changes, so get a new function after anything was
  // applied for or cancelled.
  return ({ content }) => feesIn(content.formData).filter(({ uniqueId }) => !taken.has(uniqueId));
}

/**
 * Rows that are collected from the lessee are left out, and so are fees of zero.
 */
const feesIn = ({ chargeList }: Fields): Fields[] =>
  listIn<Fields>(chargeList).filter(
    ({ collectOrExpend, chargeAmount }) =>
      collectOrExpend === PAID_OUT && compareAmounts(chargeAmount as number, 0) > 0,
  );

const NO_FEES = text(['请勾选有未申请费用的借据！', 'Please tick loans with fees that are open!']);
const SEVERAL = text(['请勾选同一厂商的借据！', 'Please tick loans of one manufacturer!']);

export function beginFees(start: ProcessStart): ContextFacts {
  const { store, context } = start;
  // Ids without a released loan are dropped silently; if none is left, the refusal for missing
  // fees follows.
  const loans = idsIn(context.loanIds).flatMap((id) => store.find(releasedOf(LESSEES.loans), id) ?? []);
  // The set holds each manufacturer once, so `other` is filled only if the loans belong to more
  // than one.
  const [custId, other] = [...new Set(loans.map(({ content }) => content.formData.custId))];
  const fees = loans.flatMap(openFeesIn(store));
  // The order decides which message is seen: first that no fee is open, then that a loan is not
  // yet paid out, then that there are several manufacturers.
  if (!custId || !fees.length) throw new EngineFailure(NO_FEES);
  demandLoansPaid(start);
  if (other) throw new EngineFailure(SEVERAL);
  const { custName } = fieldsOf(store.find('customer_basic_info', String(custId)));
  demandTheirs(start, custId, custName);
  // The context carries the ids as one text with commas, which idsIn takes apart again in
  // feesAskedFor and openFeesIn.
  const ids = (some: readonly unknown[]) => some.join();
  return {
    ...{ custId, custName, manufacturerId: custId },
    loanIds: ids(loans.map(({ id }) => id)),
    chargeIds: ids(fees.map(({ uniqueId }) => uniqueId)),
  };
}

/** What was applied for, as it stands in the loans. */
function feesAskedFor(store: Store, { loanIds, chargeIds }: ContextFacts): Fields[] {
  const wanted = idsIn(chargeIds);
  // The context says which fees are meant, but their amounts are read from the released loans each
  // time. The ids in the context are text, hence the String around uniqueId.
  return idsIn(loanIds)
    .flatMap((id) => feesIn(fieldsOf(store.find(releasedOf(LESSEES.loans), id))))
    .filter(({ uniqueId }) => wanted.includes(String(uniqueId)));
}

/** The manufacturer gets them for loans that were paid out. */
export function demandLoansPaid({ store, context }: Pick<Sent, 'store' | 'context'>): void {
  demandPaidOut(store, idsIn(context.loanIds));
}

const FEES = text(['费用合计', 'Fees']);

/**
 * Adds up the same fees as payFees does, so both figures come from one source.
 */
export const amountsOfFees = (store: Store, context: ContextFacts): Record<string, number> => ({
  [FEES]: sumOf(feesAskedFor(store, context), 'chargeAmount'),
});

export function payFees({ outcome, context, store, record, now }: ProcessEnd): void {
  const application = store.find(CHARGE_APPLICATIONS, String(context.manufactureChargeId ?? ''));
  // Nothing is written unless the process was approved and its application exists. The fees of a
  // refused one are open again once its process no longer runs.
  if (outcome !== 'approved' || !application) return;
  const { accountName, openingBank, bankAccountNo } = fieldsOf(application);
  const { custId, custName, chargeIds } = context;
  // Which fees it is for is what the process began with, whatever the form says.
  const own = { chargeIds: idsIn(chargeIds) };
  // The ids are saved as a list, which openFeesIn reads from the released application to tell
  // which fees are taken.
  save(store, CHARGE_APPLICATIONS, withFields(application, own), record.createdUserId);
  // The amount is reckoned from the loans; from the form come only the name, the bank and the
  // number of the account.
  const amount = sumOf(feesAskedFor(store, context), 'chargeAmount');
  const payees = [{ accountName, openingBank, bankAccountNo, amount }];
  const date = dayjs(now).format('YYYY-MM-DD');
  // manufactureChargeId ties the payment to its application. If the bank cancels the whole
  // payment, openFeesIn uses it to open the fees again.
  const more = { custId, custName, manufactureChargeId: application.id };
  recordPayment(store, { kind: 4, flowId: record.id, date, payees, more }, record.createdUserId);
}
