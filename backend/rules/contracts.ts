import { isEmpty, isEqual, omit, pick } from 'lodash-es';
import type { ContractRow } from '@/business/contracts/rows/records';
import { isSet, type RiskCondition } from '@/business/factoring/riskConditions';
import type { LoanAmendment, LoanChange } from '@/business/pricing/loanChanges';
import { compareAmounts, isPayable, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { SignedIn, Store, Stored } from '../contract';
import { paramTable } from '../paramTable';
import { leftOn } from '../rents/activations';
import { releaseSchedule } from '../rents/documents';
import { releaseQuotation } from '../rents/quotations';
import { objectionToSettlement, SETTLEMENTS, STATED } from '../rents/settling';
import { type CollectionRule, isAmong, type Owned, type Rules } from '../rules';
import { sameBut } from '../sameValues';
import { releasedOf } from '../versions';
import { SETTLED } from '../workflow/drawdownTerms';
import { worksOn } from '../workflow/sight';
import { decidedIn } from '../workflow/subjects';
import { ofCustomer } from './customers';

const IN_FORCE = '1';

/** Operations give an agreement its number, which the contract and its papers carry, too. */
const numbered = (collection: string, field: string): CollectionRule => ({
  write: ['OP', 'OPTL'],
  takes: ({ id = '', content }, _, store) =>
    sameBut([field], content.formData, store.find(collection, id)?.content.formData ?? {}),
});

/** Only processes begin what says anything. */
const isEmptyDraft = ({ status, content }: Owned): boolean => status !== 'RELEASE' && isEmpty(content.formData);

const NUMBERED = numbered('contract_main_info', 'factorProtocolCode');
/** A contract stays on the limit and in the project from which its process began; its codes are the server's. */
const FIXED = [
  ...['custId', 'limitId', 'limitCode', 'applyId', 'projectUniqueId', 'businessType', 'leaseType'],
  ...['firstSubmitDate', 'ContractCode', 'singleFactorProtocolCode', 'factorProtocolCode', 'factorProtocolId', 'state'],
];

/** How much is taken of its limit, and who sells, is said in the application: with that limit and agreement follow. */
const appliedFor = (fields: Record<string, unknown>) => [
  pick(fields, ['applicationAmount', 'principal', 'sellerId', 'sellerName']),
  sumOf(listIn(fields.grantPlan), 'payAmount'),
];

const APPLICATION = 'factoring/Application';
/** The contract begins with the price of its limit, and operations settle the rest: the application says nothing of it. */
const SETTLED_LATER = [...SETTLED, 'ContractTemplate', 'signatureList'];
/** What the firm charges isn't for its customers to say. */
const PRICE = ['PricingLabel', 'pricedBy', 'discount', 'discountLabelId', 'discountLabelCode'];
const CHARGES = ['chargeList', 'marginList'];

const notAppliedFor = (fields: Record<string, unknown>, isPartner: boolean) => [
  pick(fields, SETTLED_LATER),
  ...(isPartner
    ? [pick(fields, PRICE), CHARGES.map((name) => listIn(fields[name]).map((row) => omit(row, 'id', 'uniqueId')))]
    : []),
];

/** What the step at hand leaves as it is. */
function keepsApplied({ content }: Owned, before: Record<string, unknown>, sees: Sees, { process, as }: Running) {
  // A contract in force changes in what its supplementary agreement is about, and in nothing else.
  if (as.isChosen) return sameBut([...as.decided, '_isValidate'], content.formData, before);
  const said = worksOn(sees, process.id, as.pages.slice(0, 1))
    ? as.pages[0] === APPLICATION && ((fields: typeof before) => notAppliedFor(fields, sees.user.isPartner))
    : appliedFor;
  return !said || isEqual(said(content.formData), said(before));
}
type Running = NonNullable<ReturnType<typeof decidedIn>>;
type Sees = Parameters<typeof worksOn>[0];

/** Whoever applies for a drawdown fills it in; its approval alone makes a contract of it. */
const mainContract: CollectionRule = {
  write: 'everybody',
  remove: 'nobody',
  takes(document, user, store) {
    const { id = '', content } = document;
    const before = store.find('contract_main_info', id)?.content.formData;
    if (!before) return isEmptyDraft(document);
    const running = decidedIn(store, 'contract_main_info', id);
    if (!running) return isAmong(user, ['OP', 'OPTL']) && Boolean(NUMBERED.takes?.(document, user, store));
    const isSame = isEqual(pick(content.formData, FIXED), pick(before, FIXED));
    const sees = { store, user };
    return (
      isSame && keepsApplied(document, before, sees, running) && worksOn(sees, running.process.id, running.as.pages)
    );
  },
};

/** Its process begins it, and whoever holds the step fills it in; `fixed` says what it is about. */
export const begun = (
  collection: string,
  fixed: readonly string[],
): CollectionRule & Required<Pick<CollectionRule, 'takes'>> => ({
  remove: 'nobody',
  takes(document, user, store) {
    const { id = '', content } = document;
    const before = store.find(collection, id)?.content.formData;
    if (!before) return isEmptyDraft(document);
    const running = decidedIn(store, collection, id);
    const isSame = isEqual(pick(content.formData, fixed), pick(before, fixed));
    return Boolean(running && isSame && worksOn({ store, user }, running.process.id, running.as.pages));
  },
});

const LISTED = numbered('contract_accessory_list', 'contractList');

/** Whoever holds a step with the list writes it. Operations give the contracts in force their numbers. */
const contractList: CollectionRule = {
  remove: 'nobody',
  takes(list, user, store) {
    const before = store.find('contract_accessory_list', list.id ?? '');
    if (!before) return isEmptyDraft(list);
    const running = decidedIn(store, 'contract_accessory_list', before.id);
    if (!running) return isAmong(user, ['OP', 'OPTL']) && Boolean(LISTED.takes?.(list, user, store));
    const others = ({ content }: Owned) => omit(content.formData, 'contractList', '_isValidate');
    const isSame = isEqual(others(list), others(before));
    return isSame && namesOwn(list, before, store) && worksOn({ store, user }, running.process.id, running.as.pages);
  },
};

const contractsOf = ({ content }: Owned) =>
  listIn<ContractRow>(content.formData.contractList).map((row) => row.contractId);

/** What a row names gets code and days from the list, so no row is added for a contract of others. */
function namesOwn(list: Owned, before: Stored, store: Store): boolean {
  const known = contractsOf(before);
  return contractsOf(list).every((id) => {
    const contract = !id || known.includes(id) ? undefined : store.find('contract_accessory_info', id);
    return !contract || contract.content.formData.contractListUniqueId === before.id;
  });
}

/** Drawn up in the process of the list, or of the main contract, to which it belongs. */
const accessoryContract: CollectionRule = {
  objection: codeOfAnother,
  isKept: ({ id }, _, store) => isInForce(store, id),
  takes(document, user, store) {
    const { contractListUniqueId, mainContractUniqueId } = document.content.formData;
    if (!contractListUniqueId && mainContractUniqueId) return takesBelow(document, user, store);
    if (!contractListUniqueId) return isEmptyDraft(document);
    const before = store.find('contract_accessory_info', document.id ?? '')?.content.formData;
    const running = decidedIn(store, 'contract_accessory_list', String(contractListUniqueId));
    const isSame = !before || before.contractListUniqueId === contractListUniqueId;
    if (isInForce(store, document.id) && !isListed(store, document)) return false;
    return Boolean(running && isSame && worksOn({ store, user }, running.process.id, running.as.pages));
  },
};

const isInForce = (store: Store, id = '') => Boolean(store.find(releasedOf('contract_accessory_info'), id));

/** A renewal leaves the contracts that it follows as they were signed. */
function isListed(store: Store, { id, content }: Owned): boolean {
  const list = store.find('contract_accessory_list', String(content.formData.contractListUniqueId));
  return Boolean(list && contractsOf(list).includes(id));
}

/** What stands below a main contract gets its code with that one, and stays there. */
const GIVEN = ['accessoryCode', 'contractType', 'state'];

function takesBelow({ id = '', status, content }: Owned, user: SignedIn, store: Store): boolean {
  const main = String(content.formData.mainContractUniqueId);
  const before = store.find('contract_accessory_info', id)?.content.formData ?? { mainContractUniqueId: main };
  const running = decidedIn(store, 'contract_main_info', main);
  const part = running?.as.parts?.contract_accessory_info;
  const isSame = before.mainContractUniqueId === main && isEqual(pick(content.formData, GIVEN), pick(before, GIVEN));
  return (
    typeof part === 'object' &&
    status !== 'RELEASE' &&
    isSame &&
    worksOn({ store, user }, running?.process.id ?? '', part.pages)
  );
}

/** By its code a contract is found, sealed and filed. */
function codeOfAnother({ id, content }: Owned, store: Store): string | undefined {
  const { accessoryCode } = content.formData;
  const isTaken = (one: Stored) => one.id !== id && one.content.formData.accessoryCode === accessoryCode;
  return accessoryCode && store.all('contract_accessory_info').some(isTaken)
    ? '合同编号重复，请重新输入 / This contract number is taken, please enter another'
    : undefined;
}

/** What operations agree with customers in the course of a loan. Whose it is, and how much, stays as it was approved. */
const AGREED = ['agreedRepayMent', 'algorithmItemInfo'];

const takesLoan: CollectionRule['takes'] = (loan, user, store) => {
  const { id = '', content } = loan;
  if (!store.find('contract_loan_info', id)) return isEmptyDraft(loan);
  if (decidedIn(store, 'contract_loan_info', id)) return Boolean(APPLIED_FOR.takes(loan, user, store));
  const inForce = store.find('contract_loan_info_res', id);
  return (
    isAmong(user, ['OP', 'OPTL']) && Boolean(inForce && sameBut(AGREED, content.formData, inForce.content.formData))
  );
};
/** An application stays on the contract with which its process began. */
const APPLIED_FOR = begun('contract_loan_info', ['loanNum', 'contractId', 'contractCode', 'custId', 'projectUniqueId']);

const CONDITIONS = begun('contract_riskCondition_list', ['factorUniqueId']);

/** What others have asked for stays; whoever fills in the rest adds to it. */
const conditions: CollectionRule = {
  ...CONDITIONS,
  refusal: '授信时要求的条件不能修改或删除 / What the limit asked for can be neither changed nor removed',
  takes(document, user, store) {
    const { id = '', content } = document;
    const before = store.find('contract_riskCondition_list', id)?.content.formData;
    const isUpkeep = before && sameBut(['newAfterFundingList'], content.formData, before);
    if (isUpkeep && addsAfterFunding(user, store)) return true;
    const asked = (fields: Record<string, unknown> = {}) =>
      listIn<RiskCondition>(fields.riskConditionList).filter(({ isCreditReport }) => isSet(isCreditReport));
    return CONDITIONS.takes(document, user, store) && isEqual(asked(content.formData), asked(before));
  },
};

const PAYMENT_CONDITIONS = begun('contract_riskCondition_listPM', []);

/** Roles that the firm names add what has to be fulfilled after a payment; their codes also stand for longer ones. */
function addsAfterFunding({ roleCodes }: SignedIn, store: Store): boolean {
  const roles = listIn<{ name: string }>(paramTable(store, 'roleParameter05')?.content.formData.items);
  return !roles.length || roles.some(({ name }) => name && roleCodes.join(',').includes(name));
}

/** Before a payment it is only said which of its conditions are met. */
const paymentConditions: CollectionRule = {
  ...PAYMENT_CONDITIONS,
  refusal: '付款条件以批准的内容为准 / The conditions stay as they were approved',
  takes(document, user, store) {
    const { id = '', content } = document;
    const before = store.find('contract_riskCondition_listPM', id)?.content.formData ?? {};
    const approved = ({ riskConditionList, riskConditionLists, _isValidate, ...fields }: Record<string, unknown>) => [
      fields,
      ...[riskConditionList, riskConditionLists].map((rows) => listIn(rows).map((row) => omit(row, SAID))),
    ];
    return PAYMENT_CONDITIONS.takes(document, user, store) && isEqual(approved(content.formData), approved(before));
  },
};
const SAID = ['check', 'fileUpload'];

/** Customers follow their contracts, payments and rents; prices and securities are for the staff. */
export const rules: Rules = {
  contract_main_info: { customer: 'custId', isNamedById: true, ...mainContract, onRelease: releaseSchedule },
  factor_order_modification: { customer: 'custId', write: 'everybody' },
  // Operations import changed schedules into them, which come into force by a process.
  contract_loan_info: {
    ...{ customer: 'custId', isNamedById: true, remove: 'nobody' },
    takes: takesLoan,
    objection: beyondContract,
  },
  contract_tax_info: {},
  acceptance_bill_info: {},
  contract_accessory_info: accessoryContract,
  contract_accessory_list: contractList,
  // With whom, and under which code, is the server's.
  contract_factor_main_info: begun('contract_factor_main_info', [
    ...['custId', 'businessType', 'factorType', 'factorUniqueId', 'factorMainUniqueId', 'sellerId', 'sellerName'],
    ...['ContractCode', 'state'],
  ]),
  contract_riskCondition_list: conditions,
  contract_riskCondition_listPM: paymentConditions,
  project_quotation_info: { isNamedById: true, onRelease: releaseSchedule },
  // Limits and projects name the released ones.
  quotation_collection: {
    ...ofCustomer(),
    isNamedById: true,
    isKept: ({ status }) => status !== 'NEW',
    onRelease: releaseQuotation,
  },
  first_repay_reference: { write: ['admin'] },
  // The rent service makes them from the terms: nobody writes a schedule by hand.
  rent_collection: { customer: 'custId', write: 'nobody' },
  // What has ended stays so.
  startDate_adjustment: {
    write: ['OP', 'OPTL'],
    takes: ({ id = '' }, _, store) =>
      String(store.find('startDate_adjustment', id)?.content.formData.state ?? IN_FORCE) === IN_FORCE,
    objection: secondInForce,
  },
  // Kept by the service that closes a month.
  month_balance_info: {},
  // Whoever writes one can have the schedule of its loan renewed.
  contract_adjust_info: {
    customer: { loanId: 'contract_loan_info' },
    ...begun('contract_adjust_info', ['contractUniqueId', 'loanId', 'adjDate']),
  },
  post_loan_amend: {
    customer: 'custId',
    ...begun('post_loan_amend', ['custId', 'guaranteesBefore']),
    objection: ofOthers,
  },
  [SETTLEMENTS]: { customer: 'custId', ...begun(SETTLEMENTS, STATED), objection: objectionToSettlement },
  contract_startingRent_info: {
    customer: { loanUniqueId: 'contract_loan_info' },
    ...begun('contract_startingRent_info', ['loanUniqueId', 'loanDateReal', 'loanEndDate']),
  },
};

/** Whoever applies for too much hears of it at once. */
function beyondContract({ id, content: { formData } }: Owned, store: Store): string | undefined {
  const contract = store.find('contract_main_info_res', String(formData.contractId ?? ''));
  const isApplication = !store.find('contract_loan_info_res', id ?? '');
  if (isApplication && formData.loanAmount && !isPayable(formData.loanAmount)) {
    return '放款金额应大于0且精确到分 / The loan has to be more than 0, in yuan and cents';
  }
  return contract &&
    isApplication &&
    compareAmounts((formData.loanAmount as number) || 0, leftOn(store, contract, id)) > 0
    ? '放款金额不能大于合同的可放款余额 / The loan is more than what the contract has left'
    : undefined;
}

/** A customer has one special value date at a time. */
function secondInForce({ id, content }: Owned, store: Store): string | undefined {
  const { custId, state } = content.formData;
  const isOther = (one: Stored) => one.id !== id && one.content.formData.custId === custId;
  const isTaken = store
    .all('startDate_adjustment')
    .some((one) => isOther(one) && one.content.formData.state === IN_FORCE);
  return state === IN_FORCE && isTaken
    ? '已存在此客户生效的起息日特殊调整信息！ / The customer has a special value date already!'
    : undefined;
}

/** Whoever amends loans of one customer can't touch those of another. */
function ofOthers({ content: { formData } }: Owned, store: Store): string | undefined {
  const { prepaySchedule, extensionSchedule, custId } = formData as LoanAmendment;
  const rows = [...listIn<LoanChange>(prepaySchedule), ...listIn<LoanChange>(extensionSchedule)];
  const isTheirs = ({ activationUniqueId: id }: LoanChange) =>
    store.find('contract_loan_info', id)?.content.formData.custId === custId;
  return rows.every(isTheirs) ? undefined : '只能变更本客户的借据 / Only loans of this customer can be amended';
}
