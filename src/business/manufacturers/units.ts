/*
 * Registers the manufacturers' workflow steps by name. Two are drawn by pages of their own, and
 * three are described as forms, with the functions that supply their values. The papers and
 * lending modules are imported inside those functions, so they load when a step first asks for
 * them.
 */
import { later } from '@/components/later';
import { drawnThenShown, type FormUnit, filledThenShown, type UnitPage } from '@/workflow/unitPage';

/**
 * Merges into the Handed interface which refData keys these two forms are given. It exists for the
 * type checker and leaves nothing at run time.
 */
declare module '@/engine/handed' {
  interface Handed {
    manufacturerLoanExamine: 'editableInList' | 'readonlyPage';
    zeroRentAndChargeList: 'accountId' | 'chargeLists' | 'marginLists';
  }
}

const papers = () => import('./papers');
const lending = () => import('@/business/lending');

const ofLoans = {
  service: 'contract',
  from: { manufactureLoanId: 'manufactureLoanId' },
  finds: { manufactureLoanId: 'manufactureLoanId' },
} satisfies Partial<FormUnit>;

export const units: UnitPage[] = [
  drawnThenShown('manufacturers/Quotations', () => import('./pages/ProjectQuotationListPage')),
  drawnThenShown('manufacturers/Loans', () => import('./pages/ManufacturerLoanExamineUnit')),
  ...filledThenShown('manufacturers/Accounts', {
    ...ofLoans,
    form: 'accountMaintenance',
    document: 'accountId',
    refData: async (start) => (await papers()).lentNow(start),
    // The form starts with the sum of the loans: amounts of 100 and 50 begin as an actualAmount of
    // 150.
    begins: async (start) => ({ actualAmount: (await (await papers()).lentNow(start)).lent }),
    guard: async (values) => (await lending()).wrongAccounts(values),
    view: later(async () => ({ default: (await lending()).PayoutAccounts })),
  }),
  ...filledThenShown('manufacturers/ZeroRentCharge', {
    ...ofLoans,
    form: 'zeroRentAndChargeList',
    document: 'zeroRentChargeId',
    // ChargesOfLoans below takes its loan ids and planned rows from this result, so the keys have
    // to match on both sides.
    refData: async (start) => (await papers()).chargesNow(start),
    begins: async (start) => (await papers()).chargesPlanned(start),
    view: later(async () => ({ default: (await papers()).ChargesOfLoans })),
  }),
  ...filledThenShown('manufacturers/Charges', {
    form: 'manufacturerChargeApply',
    service: 'manufacturer',
    document: 'manufactureChargeId',
    from: { custId: 'custId', custName: 'custName' },
    begins: async ({ context }) => (await import('./fees')).feesChosen(context),
  }),
];
