import { releaseSchedule } from '@backend/business/schedules/storedSchedules';
import { type CollectionRule, isAmong, type Owned, type Rules } from '@backend/server/collectionRules';
import type { SignedIn, Store, Stored } from '@backend/server/contract';
import { paramTable } from '@backend/store/paramTable';
import { sameBut } from '@backend/store/sameValues';
import { releasedOf } from '@backend/store/versions';
import { begun, isEmptyDraft } from '@backend/workflow/begun';
import { said } from '@backend/workflow/said';
import { pagesAt, worksOn } from '@backend/workflow/sight';
import { decidedIn } from '@backend/workflow/subjects';
import dayjs from 'dayjs';
import { isEqual, omit, pick } from 'lodash-es';
import type { ContractRow } from '@/business/contracts/rows/records';
import { SOLD, SOLD_ONCE } from '@/business/factoring/receivables';
import { isSet, type RiskCondition } from '@/business/factoring/riskConditions';
import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { codeAdded } from '../accessoryContracts';

/** Operations give an agreement its number, which the contract and its papers carry, too. */
const numbered = (collection: string, field: string): CollectionRule => ({
  write: ['OP', 'OPTL'],
  takes: ({ id = '', content }, _, store) =>
    sameBut([field], content.formData, store.find(collection, id)?.content.formData ?? {}),
});

const NUMBERED = numbered('contract_main_info', 'factorProtocolCode');
/** A contract stays on the limit and in the project from which its process began; its codes are the server's. */
const FIXED = [
  ...['custId', 'limitId', 'limitCode', 'applyId', 'projectUniqueId', 'businessType', 'leaseType'],
  ...['ContractCode', 'singleFactorProtocolCode', 'factorProtocolCode', 'factorProtocolId', 'state'],
];

/** A drawdown notes on which day it was handed in first, and keeps that. */
const isFirstHandedIn = (now: unknown, before: unknown) =>
  isEqual(now, before) || (!before && now === dayjs().format('YYYY-MM-DD'));

/** How much is taken of its limit, and who sells, is said in the application: with that limit and agreement follow. */
const appliedFor = (fields: Record<string, unknown>) => [
  pick(fields, ['applicationAmount', 'principal', 'sellerId', 'sellerName']),
  sumOf(listIn(fields.grantPlan), 'payAmount'),
];

/** What the firm charges isn't for its customers to say. */
const PRICE = ['PricingLabel', 'pricedBy', 'discount', 'discountLabelId', 'discountLabelCode'];
const CHARGES = ['chargeList', 'marginList'];

const chargedBy = (fields: Record<string, unknown>) => [
  pick(fields, PRICE),
  CHARGES.map((name) => listIn(fields[name]).map((row) => omit(row, 'id', 'uniqueId'))),
];

/** On which terms money is lent: settled when operations accept the drawdown, and signed by its customer. */
const TERMS = ['annualInterestRate', 'leasePeriod', 'algTemplate', 'rentalFrequency', 'BizType'];
const SIGNING = 'contracts/DrawdownSigning';

const settledIn = (fields: Record<string, unknown>) => [pick(fields, TERMS), chargedBy(fields), appliedFor(fields)];

/** What a supplementary agreement is about. */
const SUPPLEMENTED = [
  ...[SOLD, SOLD_ONCE, 'accountsReceivableTransfer', 'chargeList', 'supplementReason', 'startDate'],
  ...['annualInterestRate', 'leasePeriod', 'algTemplate', 'rentalFrequency', '_isValidate'],
];

/** What the step at hand leaves as it is. */
function keepsApplied({ content }: Owned, before: Record<string, unknown>, sees: Sees, { process, as }: Running) {
  // A contract in force changes in what its supplementary agreement is about, and in nothing else.
  if (as.isChosen) return sameBut(SUPPLEMENTED, content.formData, before);
  const [first = ''] = Object.keys(as.pages);
  const isApplying = worksOn(sees, process.id, [first]);
  if (isApplying && !sees.user.isPartner) return true;
  const isSigning = worksOn(sees, process.id, [SIGNING]);
  const said = isApplying ? chargedBy : isSigning ? settledIn : appliedFor;
  return isEqual(said(content.formData), said(before));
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
    const isSame =
      isEqual(pick(content.formData, FIXED), pick(before, FIXED)) &&
      isFirstHandedIn(content.formData.firstSubmitDate, before.firstSubmitDate);
    const sees = { store, user };
    return (
      isSame && keepsApplied(document, before, sees, running) && worksOn(sees, running.process.id, running.as.pages)
    );
  },
};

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
    const isSealed = pagesAt({ store, user }, running.process.id).includes(SEALING);
    const isSame = isEqual(others(list), others(before)) && (!isSealed || sealedOf(list) === sealedOf(before));
    return isSame && namesOwn(list, before, store) && worksOn({ store, user }, running.process.id, running.as.pages);
  },
};

/** Where contracts are sealed, only the day on which they are signed is still open. */
const SEALING = 'contracts/Sealing';
const sealedOf = ({ content }: Owned): string =>
  JSON.stringify(
    said(listIn<ContractRow>(content.formData.contractList).map((row) => omit(row, 'beforehandSignData'))),
  );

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
  onChange: codeAdded,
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
    const approved = ({ riskConditionList, riskConditionLists, ...fields }: Record<string, unknown>) => [
      omit(fields, NOTED),
      ...[riskConditionList, riskConditionLists].map((rows) => listIn(rows).map((row) => omit(row, SAID))),
    ];
    return PAYMENT_CONDITIONS.takes(document, user, store) && isEqual(approved(content.formData), approved(before));
  },
};
const SAID = ['check', 'fileUpload'];
/** In which step it is said. */
const NOTED = ['_isValidate', 'procInstId', 'workItemId'];

/** Customers follow their contracts, payments and rents; prices and securities are for the staff. */
export const rules: Rules = {
  contract_main_info: { customer: 'custId', isNamedById: true, ...mainContract, onRelease: releaseSchedule },
  factor_order_modification: { customer: 'custId', write: 'everybody' },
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
};
