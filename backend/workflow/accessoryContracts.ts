/**
 * The contracts that secure a limit. A limit has one list of them, which a process takes up again when guarantees have come
 * since.
 */
import { isEqual } from 'lodash-es';
import type { Guarantee } from '@/business/credit/records';
import { readAmount } from '@/core/money';
import type { Store, Stored } from '../contract';
import { mainCodeOf, nextSubCode } from '../contractCodes';
import { text } from '../exampleTexts';
import { releasedOf, save, withFields } from '../versions';
import type { ProcessStart, Sent } from './definition';
import { EngineFailure } from './failure';
import { decidedIn } from './subjects';

const LISTS = 'contract_accessory_list';
const CONTRACTS = 'contract_accessory_info';

const NO_LIMIT = text(['请选择已批准的额度', 'Please choose a limit in force']);
const NO_GUARANTEE = text(['该额度没有担保', 'Nobody secures this limit']);
const NO_AGREEMENT = text(['请先签订该额度的主协议', 'The main agreement on this limit has to be signed first']);
const UNDER_WAY = text(['该额度的担保合同正在签订', 'The contracts that secure this limit are being drawn up']);

type Fields = Record<string, unknown>;

/**
 * Membership is kept on the contract, which names its list by id. The rows in the list's own
 * `contractList` are derived from that.
 */
const isIn = (list: Stored) => (contract: Stored) => contract.content.formData.contractListUniqueId === list.id;

/** Whose guarantee a contract is, and on what. */
const named = (fields: Fields) => [fields.contractType, fields.assetsName || ''];

/**
 * Everything that can be refused is checked before the first save, so a refusal leaves no
 * half-made list behind. After that the list is found or made, each guarantee without a contract
 * gets one, and `listContracts` adds codes and rows.
 */
export function beginAccessories({ store, user, context }: ProcessStart): Fields {
  const limit = store.find(releasedOf('limit_credit_info'), String(context.creditUniqueId ?? ''));
  if (!limit) throw new EngineFailure(NO_LIMIT);
  const { custId, custName, custEnglishName, limitCode, businessType, ...more } = limit.content.formData;
  const { totalLimitAmount, guarantees = [] } = more;
  if (!(guarantees as Guarantee[]).length) throw new EngineFailure(NO_GUARANTEE);
  // `listContracts` needs this code too and would refuse without it, but only after contracts had
  // been saved.
  const contractCode = mainCodeOf(store, limit);
  if (!contractCode) throw new EngineFailure(NO_AGREEMENT);
  const own = { custId, custName, creditUniqueId: limit.id, limitCode };
  const found = store.all(LISTS).find(({ content }) => content.formData.creditUniqueId === limit.id);
  // A list that a running process decides on is not taken up a second time; one whose process has
  // ended is reused.
  if (found && decidedIn(store, LISTS, found.id)) throw new EngineFailure(UNDER_WAY);
  const content = { formData: { ...own, contractList: [] } };
  const list = found ?? save(store, LISTS, { schemaUniqueCode: 'contractAccessoryList', content }, user.id);
  // Taken once, before the loop: guarantees are compared with the contracts of earlier starts, not
  // with those saved in this one.
  const contracts = store.all(CONTRACTS).filter(isIn(list));
  for (const guarantee of guarantees as (Guarantee & Fields)[]) {
    const formData = { ...own, contractListUniqueId: list.id, ...contractFor(guarantee, totalLimitAmount) };
    // The amount is not compared, so a guarantee of which only the value has changed keeps its
    // contract as it stands.
    const isThere = contracts.some(
      ({ content }) =>
        isEqual(named(content.formData), named(formData)) &&
        (content.formData.traderList as Fields[]).some(({ trader }) => trader === guarantee.guarantorId),
    );
    if (!isThere) save(store, CONTRACTS, { schemaUniqueCode: 'accessoryContract', content: { formData } }, user.id);
  }
  listContracts({ store, user, context: { contractListUniqueId: list.id } });
  // One kind, several or none become one string: 'a' stays 'a', ['a', 'b'] becomes 'a,b', and a
  // missing value ''.
  const kinds = [businessType ?? []].flat().join();
  return { ...own, custEnName: custEnglishName, businessType: kinds, contractListUniqueId: list.id, contractCode };
}

/** By the kind of the thing, as guarantees and contracts name it. */
const MORTGAGES: Readonly<Record<string, string>> = { 1: '0', 2: '2', 3: '1' };

/**
 * With a limit of 5,000,000 and an asset worth 3,000,000 the guarantee amount is 3,000,000;
 * without a value for the asset the whole limit counts. Spreading `false` adds nothing, so each
 * type carries its own fields only: for type '2' an `assetsType` of '3' gives the `mortgageType`
 * '1'.
 */
function contractFor(guarantee: Guarantee & Fields, limitAmount: unknown): Fields {
  const { guarantorId, guarantorName, guarantorType = 'BP', guaranteeType, assetsType = '' } = guarantee;
  const { assetsName, assetsNo, assetsPlace, assetsValue } = guarantee;
  const isCompany = guarantorType === 'BP';
  return {
    contractType: guaranteeType,
    customerType: guarantorType,
    traderList: [{ trader: guarantorId, traderDisplay: guarantorName }],
    trader: guarantorId,
    traderDisplay: guarantorName,
    isFormContract: '1',
    // What is pledged stands in for no more than it is worth.
    guaranteeAmount: Math.min(readAmount(limitAmount), readAmount(assetsValue) || Number.POSITIVE_INFINITY),
    ...(guaranteeType === '1' && isCompany && { enterpriseGuaranteeList: [{ guarantorId, guarantorName }] }),
    ...(guaranteeType !== '1' && { assetsName, assetsNo, assetsPlace, assetsValue }),
    ...(guaranteeType === '2' && { mortgageType: MORTGAGES[assetsType] }),
    ...(guaranteeType === '3' && { pledgeType: assetsType }),
    state: '1',
  };
}

/** Each contract has its code, and the list says what its contracts say: decisions rest on it. */
export function listContracts({ store, user, context }: Omit<Sent, 'now'>): void {
  const list = store.find(LISTS, String(context.contractListUniqueId));
  if (!list) throw new EngineFailure(NO_LIMIT);
  // The limit may be missing here as long as every contract has its code already; it is needed
  // only to make new ones.
  const limit = store.find(releasedOf('limit_credit_info'), String(list.content.formData.creditUniqueId));
  for (const contract of store.all(CONTRACTS).filter(isIn(list))) {
    const { accessoryCode, contractType } = contract.content.formData;
    // A code once given stays, which lets this run again on the same list.
    if (accessoryCode) continue;
    const mainCode = limit && mainCodeOf(store, limit);
    if (!mainCode) throw new EngineFailure(NO_AGREEMENT);
    const given = withFields(contract, { accessoryCode: nextSubCode(store, mainCode, contractType) });
    // Saved before the next turn of the loop, so that the next `nextSubCode` is asked of a store
    // that holds this code.
    save(store, CONTRACTS, given, user.id);
  }
  // Read from the store again, since the contracts of the loop above lack the codes just given.
  const contractList = rowsOf(store, list);
  // Unchanged rows are not saved, so a repeated call writes nothing to the list.
  if (!isEqual(contractList, list.content.formData.contractList)) {
    save(store, LISTS, withFields(list, { contractList }), user.id);
  }
}

const rowsOf = (store: Store, list: Stored): Fields[] =>
  store
    .all(CONTRACTS)
    .filter(isIn(list))
    .map(({ id, content: { formData } }) => {
      const { contractType, customerType, isFormContract, accessoryCode = '', traderDisplay } = formData;
      const { guaranteeAmount, enterpriseGuaranteeList } = formData;
      // `contractCode` in a row is the contract's own code, whereas `beginAccessories` returns the
      // main agreement's under that name.
      const named = { contractType, customerType, isFormContract, contractCode: accessoryCode, traderDisplay };
      return { id, contractId: id, ...named, guaranteeAmount, enterpriseGuaranteeList };
    });
