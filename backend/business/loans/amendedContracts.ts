/**
 * The contracts that an amendment of paid-out loans changes: a revised agreement with each party whose loans are repaid
 * otherwise, and what new guarantors sign. Until the end they stand in a list of their own.
 */
import {
  addContract,
  contractFor,
  isIn,
  listContracts,
  listOfLimit,
  rowsOf,
} from '@backend/business/contracts/accessoryContracts';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { type Title, text } from '@backend/server/texts';
import { changeInPlace, need, publish, releasedOf, remove, save, withFields } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { groupBy, partition } from 'lodash-es';
import { IN_AMENDMENT } from '@/business/contracts/rows/filing';
import { type ContractRow, isChosen, isRevision, REVISION } from '@/business/contracts/rows/records';
import type { Guarantee } from '@/business/credit/records';
import { AMENDMENTS, asksFor, CHANGE, changedLoans, type LoanAmendment } from '@/business/schedules/loanChanges';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { beginAmendment } from './amendments';
import { limitsBehind } from './security';

const LISTS = 'contract_accessory_list';
const CONTRACTS = 'contract_accessory_info';

const CHANGED = text([
  '变更申请已修改，请重新确认变更合同清单',
  'The request has changed: please look through the list of its contracts again',
]);

const unfilled = ({ traderDisplay = '', traderEnDisplay = traderDisplay }: ContractRow): Title => [
  `请填写${traderDisplay}的合同信息`,
  `Please fill in the contract of ${traderEnDisplay}`,
];

type Fields = Record<string, unknown>;
type Acting = Pick<Sent, 'store' | 'user' | 'context'>;

/** A contract that a request makes necessary. */
interface Wanted {
  /** By this its row is found again. */
  reason: string;
  fields: Fields;
  row?: Partial<ContractRow>;
}

const requestOf = (store: Store, { applyId }: ContextFacts): LoanAmendment =>
  store.find(AMENDMENTS, String(applyId ?? ''))?.content.formData ?? {};

const wantedBy = (store: Store, request: LoanAmendment): Wanted[] => [
  ...revisedAgreements(store, request),
  ...newSecurity(store, request),
];

/** Whoever sold what was financed has signed the main contract; a lease stands with its customer alone. */
function revisedAgreements(store: Store, request: LoanAmendment): Wanted[] {
  const ids = new Set(changedLoans(request).map((id) => store.find(LOANS, id)?.content.formData.contractId));
  const contracts = store.all(releasedOf('contract_main_info')).filter(({ id }) => ids.has(id));
  const byParty = groupBy(contracts, ({ content: { formData } }) => formData.sellerId || formData.custId);
  return Object.entries(byParty).map(([trader, [first, ...others]]) => {
    const { sellerId, sellerName, custName, custId } = (first as Stored).content.formData;
    const traderDisplay = String(sellerId ? sellerName : custName);
    const revises = [first as Stored, ...others].map(({ content }) => content.formData.ContractCode).join('、');
    return {
      reason: ['agreement', trader, revises].join(' '),
      fields: {
        ...{ custId, custName, contractType: REVISION, customerType: 'BP', assetsType: '' },
        ...{ trader, traderDisplay, traderList: [{ trader, traderDisplay }], guaraitorId: [trader] },
        ...{ isFormContract: '0', revises, state: '1', _isValidate: true },
      },
      row: { revises, traderEnDisplay: englishNameOf(store, trader) ?? traderDisplay },
    };
  });
}

/** On this rests what a guarantor has signed. Forms write empty texts where limits have nothing. */
const signedOn = (guarantee: Fields): string =>
  ['guarantorId', 'guaranteeType', 'assetsType', 'assetsName', 'assetsValue']
    .map((name) => String(guarantee[name] ?? ''))
    .join(' ');

function newSecurity(store: Store, request: LoanAmendment): Wanted[] {
  if (!asksFor(request, CHANGE.guarantees)) return [];
  return limitsBehind(store, request.custId).flatMap((limit) => {
    const { guarantees, totalLimitAmount, custId, custName, limitCode } = limit.content.formData;
    const before = new Set(listIn(guarantees).map(signedOn));
    const changed = listIn<Guarantee & Fields>(request.guarantees).filter((one) => !before.has(signedOn(one)));
    return changed.map((guarantee) => ({
      reason: `${limit.id} ${signedOn(guarantee)}`,
      fields: {
        ...{ custId, custName, creditUniqueId: limit.id, limitCode, limitId: limit.id },
        ...contractFor(guarantee, totalLimitAmount),
      },
      row: { limitId: limit.id },
    }));
  });
}

/** The request begins together with the list of what it changes. */
export function beginWithContracts(start: ProcessStart): ContextFacts {
  const { store, user } = start;
  const begun = beginAmendment(start);
  return { ...begun, ...beginList(store, begun, user.id) };
}

export function beginList(store: Store, { custId, custName }: ContextFacts, by: string): ContextFacts {
  const limits = limitsBehind(store, custId);
  const securedLimits = limits.map(({ id }) => id);
  const content = { formData: { custId, custName, securedLimits, contractList: [] } };
  const list = save(store, LISTS, { schemaUniqueCode: 'postLoanContractList', content }, by);
  const businessType = [limits[0]?.content.formData.businessType ?? []].flat().join();
  return { contractListUniqueId: list.id, businessType };
}

const listOf = (store: Store, { contractListUniqueId }: ContextFacts): Stored =>
  need(store.find(LISTS, String(contractListUniqueId ?? '')));

/** How a list differs from what its request makes necessary; rows that users have added stay. */
function changesOf(store: Store, list: Stored, context: ContextFacts) {
  const rows = rowsOf(list);
  const wanted = wantedBy(store, requestOf(store, context));
  const [kept, gone] = partition(rows, ({ reason }) => !reason || wanted.some((one) => one.reason === reason));
  const missing = wanted.filter(({ reason }) => !rows.some((row) => row.reason === reason));
  return { kept, gone, missing, isCurrent: !gone.length && !missing.length };
}

/** Brings the list in line with what is asked for now. */
export function listChanged({ store, user, context }: Acting): void {
  const list = listOf(store, context);
  const { kept, gone, missing, isCurrent } = changesOf(store, list, context);
  if (isCurrent) return;
  const added = missing.map(({ reason, fields, row }) =>
    addContract({ store, user }, list, fields, { reason, ...row }),
  );
  save(store, LISTS, withFields(list, { contractList: [...kept, ...added] }), user.id);
  remove(
    store,
    CONTRACTS,
    gone.map(({ contractId = '' }) => contractId),
  );
  listContracts({ store, user, context }, { withCodes: false });
}

/** Nobody decides on contracts that belong to another request than the one that is handed in, or that nobody has filled in. */
export function handInChanged(sent: Sent): void {
  const { store, context } = sent;
  if (!changesOf(store, listOf(store, context), context).isCurrent) throw new EngineFailure(CHANGED);
  const isFilledIn = ({ contractId = '' }: ContractRow) =>
    Boolean(store.find(CONTRACTS, contractId)?.content.formData._isValidate);
  const missing = chosenIn(store, context).find((row) => !isFilledIn(row));
  if (missing) throw new EngineFailure(unfilled(missing));
  listContracts(sent);
}

export const changesContracts = (store: Store, context: ContextFacts): boolean =>
  wantedBy(store, requestOf(store, context)).length > 0;

const chosenIn = (store: Store, context: ContextFacts): ContractRow[] => {
  const list = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  return list ? rowsOf(list).filter(isChosen) : [];
};

/** Revised agreements come signed; what secures a limit is sealed by both sides once all have agreed. */
export const isToBeSealed = (store: Store, context: ContextFacts): boolean =>
  chosenIn(store, context).some((row) => !isRevision(row));

/** Whoever resolves on a guarantee is a company. */
export const isResolvedOn = (store: Store, context: ContextFacts): boolean =>
  chosenIn(store, context).some(({ contractType, customerType }) => contractType === '1' && customerType === 'BP');

/** What was agreed belongs to the limits from now on. Of anything else nothing is left. */
export function settleContracts({ outcome, context, store, record }: ProcessEnd): void {
  const list = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  if (!list) return;
  const by = record.createdUserId;
  const chosen = outcome === 'approved' ? rowsOf(list).filter(isChosen) : [];
  const ids = new Set(chosen.map(({ contractId }) => contractId));
  const left = store
    .all(CONTRACTS)
    .filter(isIn(list))
    .filter(({ id }) => !ids.has(id));
  remove(
    store,
    CONTRACTS,
    left.map(({ id }) => id),
  );
  const security = chosen.filter((row) => !isRevision(row));
  for (const [limitId, rows] of Object.entries(groupBy(security, (row) => limitOf(store, row)))) {
    enterContracts(store, limitId, rows, by);
  }
}

const limitOf = (store: Store, { contractId = '' }: ContractRow) =>
  String(need(store.find(CONTRACTS, contractId)).content.formData.limitId);

/** A limit has one list of what secures it. It may be at work in a process just now, which goes on with the new rows. */
function enterContracts(store: Store, limitId: string, rows: readonly ContractRow[], by?: string): void {
  const found = listOfLimit(store, limitId);
  const list = found ?? beginListOf(store, limitId, by);
  for (const row of rows) {
    const contract = need(store.find(CONTRACTS, row.contractId ?? ''));
    publish(store, CONTRACTS, save(store, CONTRACTS, withFields(contract, { contractListUniqueId: list.id }), by), by);
  }
  const entered = rows.map(({ reason, ...row }) => ({ ...row, drawnUpIn: IN_AMENDMENT }));
  const withThem = (one: Stored) => ({ contractList: [...rowsOf(one), ...entered] });
  if (store.find(releasedOf(LISTS), list.id)) {
    changeInPlace(store, LISTS, list.id, withThem, by);
    return;
  }
  const saved = save(store, LISTS, withFields(list, withThem(list)), by);
  // A draft holds what nobody has decided on.
  if (!found) publish(store, LISTS, saved, by);
}

function beginListOf(store: Store, limitId: string, by?: string): Stored {
  const { custId, custName, limitCode } = need(store.find(releasedOf('limit_credit_info'), limitId)).content.formData;
  const content = { formData: { custId, custName, creditUniqueId: limitId, limitCode, contractList: [] } };
  return save(store, LISTS, { schemaUniqueCode: 'contractAccessoryList', content }, by);
}
