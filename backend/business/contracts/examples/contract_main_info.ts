/*
 * Turns the contracts of the story into released records. `documentOf` gathers what every contract
 * has: customer, limit, terms and the ids of its payments. It then adds the fields of a lease or
 * of factoring, depending on the kind. Since the next day of interest depends on the current day,
 * the result is a function of `today` and not a fixed list.
 */
import { companyOf, englishOf, nameOf } from '@backend/story/customers';
import { type Contract, contracts, feeOf, limits, loans, projects } from '@backend/story/deals';
import { leases, packagesOf } from '@backend/story/leases';
import { day, released, userId } from '@backend/story/records';
import { fieldsOf, interestDay } from '@backend/story/schedules';
import { withOwnList } from '@/business/factoring/receivables';

/**
 * The kinds that take lease fields. Any other kind goes through `factoringFields`.
 */
const LEASES = ['direct lease', 'leaseback'];

/** The codes of the kinds of factoring. */
const BUSINESS: Partial<Record<Contract['kind'], string>> = { 'with recourse': '1', 'without recourse': '2' };

/**
 * Keyed by contract id. For a contract that isn't named here the lookup gives `undefined`, and
 * spreading that adds no fields.
 */
const PRICED_BY: Readonly<Record<string, object>> = {
  contract3: { PricingLabel: 'assignedlabel3', pricedBy: '定价标签 医疗经销标准价' },
  contract4: { PricingLabel: 'specialPrice4', pricedBy: '特殊价格 Q0005' },
};

/**
 * Where the customer is the seller too, no supplier is named. The subject joins the names of what
 * is leased in the same project.
 */
const leaseFields = ({ kind, seller, customer, project }: Contract) => ({
  leaseType: kind === 'leaseback' ? '1' : '0',
  ...(seller !== customer && { supplierId: seller, supplierName: nameOf(seller), supplierEnName: englishOf(seller) }),
  leaseBasic: packagesOf(project),
  subject: leases
    .filter((lease) => lease.project === project)
    .map(({ name }) => name)
    .join('、'),
});

/**
 * `id` is expected to start with `contract`, since the ids of invoices and payouts are cut from
 * what follows: `contract3` gives `invoice3no1` and `grant3no1`.
 */
function factoringFields(contract: Contract, id: string) {
  const { kind, code, seller, master, amount, receivables = [], later } = contract;
  // The `contract` inside the filter is the id held by the payment and hides the outer one.
  const payments = loans.filter(({ contract }) => contract === id).map((one) => [one.paidOut, one.principal] as const);
  // A payment still to come is appended after those made. With one made and one to come there are
  // two, so `ifMorePayment` turns to '1' and the payout plan shows both.
  if (later) payments.push([later.on, later.amount]);
  return {
    factorProtocolId: master,
    singleFactorProtocolCode: code,
    chargeList: [{ id: `${id}fee`, chargeType: '1', chargeAmount: feeOf({ principal: amount }), ifDeduct: '0' }],
    BizType: kind === 'with recourse' ? 'CR' : 'NCR',
    ContractTemplate: kind === 'with recourse' ? '12' : '11',
    sellerId: seller,
    sellerName: nameOf(seller),
    sellerEnName: englishOf(seller),
    applicationAmount: amount,
    accountsReceivableTransfer: amount,
    ...withOwnList({
      businessType: BUSINESS[kind],
      accountsReceivableList1: receivables.map((receivable, at) => ({
        id: `invoice${id.slice('contract'.length)}no${at + 1}`,
        invoiceNo: `0418${String(at + 1).padStart(4, '0')}`,
        amount: receivable,
      })),
    }),
    ...PRICED_BY[id],
    ifMorePayment: payments.length > 1 ? '1' : '0',
    grantPlan: payments.map(([on, payAmount], at) => ({
      id: `grant${id.slice(8)}no${at + 1}`,
      payDate: day(on),
      payAmount,
    })),
  };
}

const documentOf = (contract: Contract, today: Date) => {
  const { id, code, customer, amount, signed, isClosed } = contract;
  // The limit may be missing; `limitId`, `applyId` and `quotationUniqueId` are then undefined. The
  // id of the quotation is the limit's with `limit` replaced.
  const limit = limits.find((one) => one.id === contract.limit);
  const own = loans.filter((loan) => loan.contract === id);
  // Undefined as long as nothing has been paid out, and then the record carries no terms of
  // repayment. Otherwise the terms are those of the first payment, while later ones keep theirs in
  // their own records.
  const [first] = own;
  const { manager, number, department } = companyOf(customer);
  const isLease = LEASES.includes(contract.kind);
  // `repaymentDate` is set after the spread of `fieldsOf`, so the day worked out from `today`
  // wins. A kind without a code in `BUSINESS` is written as 'lease'.
  const formData = {
    ContractCode: code,
    custId: customer,
    custName: nameOf(customer),
    custEnName: englishOf(customer),
    custCode: number,
    projectUniqueId: contract.project,
    projectName: projects.find((project) => project.id === contract.project)?.name,
    limitId: limit?.id,
    applyId: limit?.apply,
    quotationUniqueId: limit?.id.replace('limit', 'quotation'),
    businessType: BUSINESS[contract.kind] ?? 'lease',
    principal: amount,
    ...(first && { ...fieldsOf(first), repaymentDate: interestDay(first, today) }),
    signDate: day(-signed),
    loanNumsCommitId: own.map((loan) => `${loan.id}_1`),
    primaryMG: userId(manager),
    chiefDept: department,
    // In force, or void; a contract that ran out stays in force.
    state: '1',
    isClosed: isClosed ? '1' : '0',
    ...(isLease ? leaseFields(contract) : factoringFields(contract, id)),
    _isValidate: true,
  };
  // Both kinds of lease are released under one schema code; factoring passes none.
  return released(id, formData, {
    by: manager,
    on: -signed,
    ...(isLease && { schemaUniqueCode: 'DirectContract' }),
  });
};

export const examples = (today: Date) => contracts.map((contract) => documentOf(contract, today));
