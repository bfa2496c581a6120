/*
 * Fills in one schedule of business for each application. Suppliers, debts and flags are the same
 * for all, while the shareholders come from what was held on the customer that day. The keys are
 * those of the fields in parts/schedule.
 */
import { heldOn } from '@backend/story/customers';
import { day, written } from '@backend/story/records';
import { applications } from './parts/applications';

/** Rows are known by an id of their own. */
const rows = (kind: string, list: readonly Record<string, unknown>[]) =>
  list.map((row, at) => ({ id: `${kind}${at + 1}`, ...row }));

/**
 * The ratio is a percentage, so a capital of 5000 with a ratio of 60 gives 3000 paid in.
 */
const sharesIn = ({ customer, on }: (typeof applications)[number]) => {
  const { shareholders, capital } = heldOn(customer, on);
  return shareholders.map(([shareholderName, shareholdingRatio]) => {
    return { shareholderName, shareholdingRatio, paidCapital: (capital * shareholdingRatio) / 100 };
  });
};

/**
 * A flag of '1' goes with a filled list, while '0' leaves the list out.
 */
const business = {
  showStructure: '1',
  showSupplier: '1',
  supplier_list: rows('supplier', [
    {
      supplierName: '南京医药配送有限公司',
      purchaseAmount: 3600,
      purchaseShare: 42,
      cooperationYears: '4',
      settlementPeriod: '4',
    },
    {
      supplierName: '上海拓研医疗设备股份有限公司',
      purchaseAmount: 1200,
      purchaseShare: 14,
      cooperationYears: '3',
      settlementPeriod: '3',
    },
  ]),
  showCustomer: '0',
  showDebtDetails: '1',
  debtDetails_list: rows('debt', [
    {
      creditorName: '澄江商业银行',
      debtType: '1',
      debtBalance: 1500,
      dueDate: day(200),
      securityMeasure: '2',
      accountingSubject: '1',
      repaymentWay: '1',
    },
  ]),
  showExternalGuarantee: '0',
  showBasicHospitalFigures: '0',
};

/**
 * `documentId` ties the schedule to the document list of the same application, whose record is
 * written under that id.
 */
export const examples = applications.map((application) => {
  const { customer, applyId, list, schedule, on } = application;
  return written(
    schedule,
    {
      ...business,
      ownershipStructure_list: rows('share', sharesIn(application)),
      custId: customer.id,
      applyId,
      documentId: list,
      _isValidate: true,
    },
    { by: 'zhangwei', on, schemaUniqueCode: 'documentAttached' },
  );
});
