/**
 * The contracts that secure a limit. A limit has one list of them, which a process takes up again when guarantees have come
 * since, or when contracts run out.
 */
import { isFiled } from '@backend/files/filed';
import type { Change } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { text } from '@backend/server/texts';
import { newId } from '@backend/store/store';
import { releasedOf, remove, save, versionsOf, withFields } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart, Sent, Written } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { decidedIn } from '@backend/workflow/subjects';
import { isEqual, omit, pick } from 'lodash-es';
import type { AccessoryContract } from '@/business/contracts/accessories/contracts';
import { filesIn, IN_RENEWAL, isSealedIn, sealedCopyMissing } from '@/business/contracts/rows/filing';
import {
  type ContractList,
  type ContractRow,
  isChosen,
  isRevision,
  type Secured,
} from '@/business/contracts/rows/records';
import { contractTypeOf } from '@/business/contracts/subcontracts/kinds';
import type { Guarantee, Limit } from '@/business/credit/records';
import dayjs from '@/core/dayjs';
import { readAmount } from '@/core/money';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { mainCodeOf, nextSubCode } from './contractCodes';

const LISTS = 'contract_accessory_list';
const CONTRACTS = 'contract_accessory_info';

const NO_LIMIT = text(['请选择已批准的额度', 'Please choose a limit in force']);
const NO_GUARANTEE = text(['该额度没有担保', 'Nobody secures this limit']);
const NO_AGREEMENT = text(['请先签订该额度的主协议', 'The main agreement on this limit has to be signed first']);
const UNDER_WAY = text(['该额度的担保合同正在签订', 'The contracts that secure this limit are being drawn up']);
const NO_LIST = text(['该担保合同不存在，请重新选择!', 'These contracts are gone, please choose others!']);
const NOTHING_LEFT = text(['没有可续签的担保合同', 'None of these contracts is in force']);

const VOID = '0';

type Fields = Record<string, unknown>;
type Acting = Pick<ProcessStart, 'store' | 'user'>;

type Field = keyof AccessoryContract;
/** The list says whom a contract binds, in which row it stands, and for which renewal it is drawn up. */
const BY_LIST: readonly Field[] = ['state', 'trader', 'traderList', 'customerType', 'listId', 'renewalStatus'];

/** How steps fill in a contract of a list. */
export const ACCESSORY: Written = { forms: ['accessoryContract'], besides: BY_LIST };

export const isIn = (list: Stored) => (contract: Stored) => contract.content.formData.contractListUniqueId === list.id;
export const rowsOf = (list: Stored) => listIn<ContractRow>((list.content.formData as ContractList).contractList);

type Party = Partial<Record<'trader' | 'traderDisplay', string>>;

/** A guarantee can bind several. */
export function englishNamesOf(store: Store, { traderList, trader, traderDisplay }: Fields): string {
  const several = listIn(traderList) as readonly Party[];
  const parties = several.length ? several : [{ trader, traderDisplay } as Party];
  return parties.map((party) => englishNameOf(store, party.trader) ?? party.traderDisplay ?? '').join(', ');
}

/** What secures a limit; drawdowns on it have lists of their own. */
export const listOfLimit = (store: Store, limitId: string): Stored | undefined =>
  store.all(LISTS).find(({ content: { formData } }) => formData.creditUniqueId === limitId && !formData.factorUniqueId);

/** Whether a contract is the one on a guarantee. Since it was begun, its thing may have got a name, or another one. */
export function isOn(guaranteed: Fields, { content: { formData } }: Stored): boolean {
  const { contractType, assetsName, guaranteedAssets, traderList } = formData;
  return (
    contractType === guaranteed.contractType &&
    [assetsName || '', guaranteedAssets].includes(guaranteed.assetsName || '') &&
    listIn(traderList).some(({ trader }) => trader === guaranteed.trader)
  );
}

export function securedBy({ content }: Stored): Secured {
  const { totalLimitAmount, guarantees = [] }: Limit = content.formData;
  return { amount: readAmount(totalLimitAmount), guarantees };
}

export function beginAccessories({ store, user, context }: ProcessStart): ContextFacts {
  const limit = store.find(releasedOf('limit_credit_info'), String(context.creditUniqueId ?? ''));
  if (!limit) throw new EngineFailure(NO_LIMIT);
  const { custId, custName, custEnglishName, limitCode, businessType } = limit.content.formData;
  if (!securedBy(limit).guarantees.length) throw new EngineFailure(NO_GUARANTEE);
  const contractCode = mainCodeOf(store, limit);
  if (!contractCode) throw new EngineFailure(NO_AGREEMENT);
  const own = { custId, custName, creditUniqueId: limit.id, limitCode };
  const found = listOfLimit(store, limit.id);
  if (found && decidedIn(store, LISTS, found.id)) throw new EngineFailure(UNDER_WAY);
  const content = { formData: { ...own, contractList: [] } };
  const list = found ?? save(store, LISTS, { schemaUniqueCode: 'contractAccessoryList', content }, user.id);
  // What was voided the firm has given up: it is no gap, and nobody signs it again unless it is added by hand.
  const contracts = store.all(CONTRACTS).filter(isIn(list));
  const isVoid = ({ contractId }: ContractRow) =>
    contracts.some(({ id, content }) => id === contractId && content.formData.state === VOID);
  const before = rowsOf(list).map((row) => (isVoid(row) ? { ...row, select: false } : row));
  const contractList = [...before, ...addMissing({ store, user }, list, limit)];
  // What was left of an earlier attempt is for the limit of then, until somebody opens it.
  const { secured = securedBy(limit) }: ContractList = list.content.formData;
  save(store, LISTS, withFields(list, { contractList, secured }), user.id);
  listContracts({ store, user, context: { contractListUniqueId: list.id } });
  const kinds = [businessType ?? []].flat().join();
  return { ...own, custEnName: custEnglishName, businessType: kinds, contractListUniqueId: list.id, contractCode };
}

/** Whoever stands in for the limit, and is in none of its contracts yet, gets one. */
export function addMissing({ store, user }: Acting, list: Stored, limit: Stored): ContractRow[] {
  const contracts = store.all(CONTRACTS).filter(isIn(list));
  const { amount, guarantees } = securedBy(limit);
  const own = { ...pick(limit.content.formData, ['custId', 'custName', 'limitCode']), creditUniqueId: limit.id };
  return guarantees
    .map((guarantee): Fields => ({ ...own, limitId: limit.id, ...contractFor({ ...guarantee }, amount) }))
    .filter((fields) => !contracts.some((contract) => isOn(fields, contract)))
    .map((fields) => addContract({ store, user }, list, fields));
}

/** A row and its document, which name each other. */
export function addContract(
  { store, user }: Acting,
  list: Stored,
  fields: Fields,
  more?: Partial<ContractRow>,
): ContractRow {
  const id = newId();
  const formData = { contractListUniqueId: list.id, listId: id, ...fields };
  save(store, CONTRACTS, { id, schemaUniqueCode: 'accessoryContract', content: { formData } }, user.id);
  return { id, uniqueId: id, contractId: id, select: true, defaultList: 1, createdTime: Date.now(), ...more };
}

/** By the kind of the thing, as guarantees and contracts name it. */
const MORTGAGES: Readonly<Record<string, string>> = { 1: '0', 2: '2', 3: '1' };

export function contractFor(guarantee: Guarantee & Fields, limitAmount: unknown): Fields {
  const { guarantorId, guarantorName, guarantorType = 'BP', guaranteeType, assetsType = '' } = guarantee;
  const { assetsName, assetsNo, assetsPlace, assetsValue } = guarantee;
  const isCompany = guarantorType === 'BP';
  return {
    contractType: guaranteeType,
    customerType: guarantorType,
    traderList: [{ trader: guarantorId, traderDisplay: guarantorName }],
    guaraitorId: [guarantorId],
    trader: guarantorId,
    traderDisplay: guarantorName,
    isFormContract: '1',
    // What is pledged stands in for no more than it is worth.
    guaranteeAmount: Math.min(readAmount(limitAmount), readAmount(assetsValue) || Number.POSITIVE_INFINITY),
    ...(guaranteeType === '1' && isCompany && { enterpriseGuaranteeList: [{ guarantorId, guarantorName }] }),
    ...(guaranteeType !== '1' && {
      ...{ assetsName, assetsNo, assetsPlace, assetsValue },
      guaranteedAssets: assetsName || '',
    }),
    ...(guaranteeType === '2' && { mortgageType: MORTGAGES[assetsType] }),
    ...(guaranteeType === '3' && { pledgeType: assetsType }),
    state: '1',
    // All that it needs follows from the guarantee, unless that doesn't say what is mortgaged or pledged.
    _isValidate: guaranteeType === '1' || Boolean(assetsName),
  };
}

const RENEWED = ['1', '2', '3'];
/** What a new contract says anew. */
const OF_ITS_OWN = [
  'accessoryCode',
  'ContractCode',
  'signDate',
  'beforehandSignData',
  'mortgageEndDate',
  '_isValidate',
];

/** The contract in force that a renewal can follow. */
export function toRenew(store: Store, { contractId = '', contractType = '' }: ContractRow): Stored | undefined {
  const contract = RENEWED.includes(contractType) ? store.find(releasedOf(CONTRACTS), contractId) : undefined;
  return contract?.content.formData.state === VOID ? undefined : contract;
}

/** Who was released since signs nothing anew, unless somebody ticks that. */
const isSecuredBy = ({ contractType, traderList }: Fields, { guarantees }: Secured): boolean =>
  guarantees.some(
    ({ guarantorId, guaranteeType }) =>
      guaranteeType === contractType && listIn<Party>(traderList).some(({ trader }) => trader === guarantorId),
  );

/** Contracts in force get successors in the same list, which are to be filled in. The former ones stay in force. */
export function beginRenewal({ store, user, context }: ProcessStart): ContextFacts {
  const list = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  const limit = store.find(releasedOf('limit_credit_info'), String(list?.content.formData.creditUniqueId ?? ''));
  if (!list || !limit) throw new EngineFailure(NO_LIST);
  const { custId, custName, custEnglishName, limitCode, applyId, businessType } = limit.content.formData;
  demandTheirs({ store, user }, custId, custName);
  const contractCode = mainCodeOf(store, limit);
  if (!contractCode) throw new EngineFailure(NO_AGREEMENT);
  const inForce = rowsOf(list).flatMap((row) => {
    const contract = toRenew(store, row);
    return contract ? [{ row, fields: contract.content.formData }] : [];
  });
  if (!inForce.length) throw new EngineFailure(NOTHING_LEFT);
  const secured = securedBy(limit);
  const totals = versionsOf(store, 'limit_credit_info', limit.id).map(
    ({ content }) => content.formData.totalLimitAmount,
  );
  const contractList = inForce.map(({ row, fields }) => {
    // Whoever stood in for the whole limit does so for what it is by now.
    const isWhole = totals.includes(fields.guaranteeAmount);
    const renewed = { ...omit(fields, OF_ITS_OWN), ...(isWhole && { guaranteeAmount: secured.amount }) };
    return addContract({ store, user }, list, renewed, {
      renews: row.contractId,
      select: isSecuredBy(fields, secured),
    });
  });
  save(store, LISTS, withFields(list, { contractList, secured }), user.id);
  listContracts({ store, user, context: { contractListUniqueId: list.id } }, { withCodes: false });
  return {
    ...{ custId, custName, custEnName: custEnglishName, creditUniqueId: limit.id, limitCode, applyId },
    ...{ contractListUniqueId: list.id, contractCode, isSave: 'false' },
    businessType: [businessType ?? []].flat().join(),
  };
}

/** Drawn up, but not in force yet. */
export const isDraft = (store: Store, { contractId = '' }: ContractRow): boolean =>
  Boolean(store.find(CONTRACTS, contractId)) && !store.find(releasedOf(CONTRACTS), contractId);

/**
 * Whoever hasn't signed is bound by nothing: a draft that was left out goes before the list comes into force, and a contract
 * that it was to follow stands there again.
 */
export function dropLeftOut({ outcome, context, store, record }: ProcessEnd): void {
  const list = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  if (!list || outcome !== 'approved') return;
  const leftOut = rowsOf(list).filter((row) => !isChosen(row) && isDraft(store, row));
  if (!leftOut.length) return;
  const released = store.find(releasedOf(LISTS), list.id);
  const before = released ? rowsOf(released) : [];
  const contractList = rowsOf(list).flatMap((row) => {
    if (!leftOut.includes(row)) return row;
    return before.filter(({ contractId }) => contractId && contractId === row.renews);
  });
  save(store, LISTS, withFields(list, { contractList }), record.createdUserId);
  remove(
    store,
    CONTRACTS,
    leftOut.map(({ contractId = '' }) => contractId),
  );
}

/** What was signed in a renewal is filed under that: later processes look for it there. */
export function settleRenewal(end: ProcessEnd): void {
  dropLeftOut(end);
  const { outcome, context, store, record } = end;
  const list = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  if (!list || outcome !== 'approved') return;
  const isInForce = ({ contractId = '' }: ContractRow) => Boolean(store.find(releasedOf(CONTRACTS), contractId));
  const contractList = rowsOf(list).map((row) =>
    isInForce(row) ? row : { ...row, drawnUpIn: IN_RENEWAL, renewedBy: record.id },
  );
  save(store, LISTS, withFields(list, { contractList }), record.createdUserId);
}

/** Contracts that have documents of their own kind, with the field that holds their code. */
const OWN_KINDS: Readonly<Record<string, readonly [collection: string, code: string]>> = {
  4: ['contract_factor_main_info', 'ContractCode'],
  6: ['contract_main_info', 'singleFactorProtocolCode'],
};

/** Under which the contracts of a list are counted. */
function mainCodeFor(store: Store, { content: { formData } }: Stored, ofContract: unknown): string | undefined {
  const drawdown = store.find('contract_main_info', String(formData.factorUniqueId ?? ''));
  const { factorProtocolCode } = drawdown?.content.formData ?? {};
  const limit = store.find(releasedOf('limit_credit_info'), String(ofContract || formData.creditUniqueId));
  return factorProtocolCode ? String(factorProtocolCode) : limit && mainCodeOf(store, limit);
}

/**
 * The text of a contract that is added by hand is written before that is handed in. So it gets its code with its first save
 * where the others have theirs: those of its list, or the main contract above it.
 */
export function codeAdded({ store, now, by }: Change): void {
  if (!now || now.content.formData.accessoryCode) return;
  const mainCode = mainCodeBeside(store, now);
  const { contractType = contractTypeOf(now.schemaUniqueCode ?? '') } = now.content.formData;
  const accessoryCode = mainCode && nextSubCode(store, mainCode, contractType);
  if (accessoryCode) store.put(CONTRACTS, withFields(now, { accessoryCode }), by);
}

function mainCodeBeside(store: Store, { content: { formData } }: Stored): string | undefined {
  const { mainContractUniqueId, contractListUniqueId, listId, limitId } = formData;
  if (mainContractUniqueId) {
    const main = store.find('contract_main_info', String(mainContractUniqueId))?.content.formData;
    const code = main?.factorProtocolCode ?? main?.ContractCode;
    return code ? String(code) : undefined;
  }
  const list = store.find(LISTS, String(contractListUniqueId ?? ''));
  const rows = list ? rowsOf(list) : [];
  // Its row is often stored later than itself.
  const isLeftOut = rows.some((row) => row.id === listId && !isChosen(row));
  const areCoded = rows.some(({ contractCode }) => contractCode);
  return list && areCoded && !isLeftOut ? mainCodeFor(store, list, limitId) : undefined;
}

/**
 * Each chosen contract has its code, rows and contracts say the same, and what nobody lists any more is gone: decisions rest
 * on the list.
 */
export function listContracts({ store, user, context }: Listed, { withCodes = true } = {}): void {
  const list = store.find(LISTS, String(context.contractListUniqueId));
  if (!list) throw new EngineFailure(NO_LIST);
  const listed = rowsOf(list).map((row): ContractRow => {
    const [collection, code] = OWN_KINDS[row.contractType ?? ''] ?? [];
    if (collection && code) {
      const { formData = {} } = store.find(collection, row.contractId ?? '')?.content ?? {};
      return { ...row, contractCode: String(formData[code] ?? '') };
    }
    return listOne({ store, user }, list, row, withCodes);
  });
  const contractList = listed.map((row) => {
    const bound = store.find(CONTRACTS, row.contractId ?? '')?.content.formData.traderList;
    const traderEnDisplay = englishNamesOf(store, { ...row, traderList: bound });
    return traderEnDisplay ? { ...row, traderEnDisplay } : row;
  });
  removeUnlisted(store, list, contractList);
  if (!isEqual(contractList, list.content.formData.contractList)) {
    save(store, LISTS, withFields(list, { contractList }), user.id);
  }
}

type Listed = Pick<Sent, 'store' | 'user' | 'context'>;

/** The sealed contracts are handed on: new ones were signed on the day that was entered for them, or else today. */
export function listSigned(sent: Sent): void {
  const { store, user, now } = sent;
  listContracts(sent);
  const list = store.find(LISTS, String(sent.context.contractListUniqueId));
  demandSealed(sent);
  for (const row of (list ? rowsOf(list) : []).filter(isChosen)) {
    const { contractId = '', contractType = '' } = row;
    const collection = OWN_KINDS[contractType]?.[0] ?? CONTRACTS;
    const contract = store.find(collection, contractId);
    const wasSigned = isRevision(row) || store.find(releasedOf(collection), contractId);
    if (!contract || wasSigned || contract.content.formData.signDate) continue;
    const signDate = row.beforehandSignData || dayjs(now).format('YYYY-MM-DD');
    save(store, collection, withFields(contract, { signDate }), user.id);
  }
}

/** Nothing is handed on as signed whose sealed copy isn't there. */
export function demandSealed({ store, context, isEarly }: Sent): void {
  const list = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  const { process } = (list && decidedIn(store, LISTS, list.id)) ?? {};
  if (!list || !process || isEarly) return;
  const definitionId = String(process.content.flowDefId);
  const { sealed } = filesIn(definitionId);
  const missing = rowsOf(list).find((row) => isSealedIn(definitionId, row) && !isFiled(store, sealed(row, process.id)));
  if (missing) throw new EngineFailure(sealedCopyMissing(missing));
}

function listOne({ store, user }: Acting, list: Stored, row: ContractRow, isCoding: boolean): ContractRow {
  const contract = store.find(CONTRACTS, row.contractId ?? '');
  if (!contract) return row;
  const { accessoryCode, contractType, limitId } = contract.content.formData;
  const isCoded = accessoryCode || !isCoding || !isChosen(row) || isRevision(row);
  const mainCode = isCoded ? undefined : mainCodeFor(store, list, limitId);
  if (!isCoded && !mainCode) throw new EngineFailure(NO_AGREEMENT);
  const code = isCoded ? accessoryCode : nextSubCode(store, mainCode as string, contractType);
  const fields = { accessoryCode: code, ...datesOf(row, contract) };
  const isSame = isEqual({ ...contract.content.formData, ...fields }, contract.content.formData);
  const kept = isSame ? contract : save(store, CONTRACTS, withFields(contract, fields), user.id);
  return { ...row, ...toldBy(kept) };
}

/** A mortgage lasts for the time that was agreed, counted from its signing. */
function datesOf({ beforehandSignData }: ContractRow, { content: { formData } }: Stored): Fields {
  if (beforehandSignData === undefined) return {};
  const { contractType, mortgageTimeLimit, mortgageTimeLimitUnit } = formData;
  if (contractType !== '2') return { beforehandSignData };
  const unit = ['day', 'month'].find((one) => one === mortgageTimeLimitUnit) as 'day' | 'month' | undefined;
  const end = beforehandSignData && unit && dayjs(beforehandSignData).add(readAmount(mortgageTimeLimit), unit);
  return { beforehandSignData, mortgageEndDate: end ? end.format('YYYY-MM-DD') : '' };
}

function toldBy({ content: { formData } }: Stored): Partial<ContractRow> {
  const { contractType, customerType, isFormContract, accessoryCode = '', trader, traderDisplay } = formData;
  const { guaranteeAmount, enterpriseGuaranteeList } = formData;
  const named = { contractType, customerType, isFormContract, contractCode: accessoryCode, trader, traderDisplay };
  return { ...named, guaranteeAmount, enterpriseGuaranteeList } as Partial<ContractRow>;
}

/** Drafts whose row somebody has removed. What was in force stays, and a list that was emptied takes nothing with it. */
export function removeUnlisted(store: Store, list: Stored, rows = rowsOf(list)): void {
  if (!rows.length) return;
  const listed = new Set(rows.map(({ contractId }) => contractId));
  const gone = store
    .all(CONTRACTS)
    .filter(isIn(list))
    .filter(({ id }) => !listed.has(id) && !store.find(releasedOf(CONTRACTS), id));
  remove(
    store,
    CONTRACTS,
    gone.map(({ id }) => id),
  );
}
