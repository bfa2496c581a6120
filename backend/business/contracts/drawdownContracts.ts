/**
 * The contracts of a drawdown. When it is handed in its list is made: the master agreement with the debtor or seller, unless one
 * is in force, the single agreement below it, and the letters that go with them. Operations add others.
 */
import { faultOfTerms } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { apart, text } from '@backend/server/texts';
import { newId } from '@backend/store/store';
import { remove, save, withFields } from '@backend/store/versions';
import type { ProcessEnd, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { isEqual, pick } from 'lodash-es';
import { type ContractRow, isTicked } from '@/business/contracts/rows/records';
import dayjs from '@/core/dayjs';
import { listIn } from '@/core/values';
import { listContracts, listSigned, rowsOf } from './accessoryContracts';
import { agreementFor, FACTOR_TYPES, nextMainCode, nextSingleCodes } from './contractCodes';
import { termsOfDrawdown } from './drawdownTerms';
import { demandSignedPlan } from './signedPlan';
import { withSignings } from './signedTexts';

const DRAWDOWNS = 'contract_main_info';
const AGREEMENTS = 'contract_factor_main_info';
const LISTS = 'contract_accessory_list';

/** Leases have contracts of their own. */
export const LEASE = 'lease';
/** As contracts are called in their lists. */
const MASTER = '4';
const NOTICE = '5';
const SINGLE = '6';
const LETTER = '7';

const NO_LIST = text(['没有找到合同清单', 'The list of contracts was not found']);
const NOT_ACCEPTED = text(['请先确认受理用款申请', 'Please accept the drawdown first']);
const NO_MASTER = text(['没有找到主协议', 'The master agreement was not found']);
const NOT_CHOSEN = text(['请勾选单个保理协议', 'The single factoring agreement has to be signed']);

type Fields = Record<string, unknown>;
type Acting = Pick<Sent, 'store' | 'user'>;

/** The text with which an agreement begins, by the kind of factoring. */
const MASTER_TEXTS: Readonly<Record<string, string>> = { 0: '09', 1: '10', 2: '08' };
const SINGLE_TEXTS: Readonly<Record<string, string>> = { 0: '01', 1: '12', 2: '11' };

const partyOf = ({ businessType, custId, custName, sellerId, sellerName }: Fields) =>
  businessType === '0' ? { sellerId: custId, sellerName: custName } : { sellerId, sellerName };

/** Made anew with each submit: who sells, and what is in force, may have changed. */
export function listDrawdown({ store, user, context, tell }: Sent): void {
  const drawdown = store.find(DRAWDOWNS, String(context.factorUniqueId));
  if (!drawdown) return;
  const { formData } = drawdown.content;
  const begun = { ContractTemplate: SINGLE_TEXTS[String(formData.businessType)] };
  // How they seal is chosen by operations. With another seller these are other parties.
  const parties = partiesOf(store, formData);
  const isSame = isEqual(listIn(formData.signatureList).map(namedIn), parties.map(namedIn));
  const signed = isSame ? {} : { signatureList: parties };
  // Operations may have gone over the terms. With another price these begin anew.
  const pricedFrom = String(formData.PricingLabel ?? '');
  const priced = formData.pricedFrom === pricedFrom ? {} : { ...termsOfDrawdown(store, formData), pricedFrom };
  save(store, DRAWDOWNS, withFields(drawdown, { ...begun, ...formData, ...signed, ...priced }), user.id);
  const master = masterFor({ store, user }, drawdown, context.masterContractId);
  const before = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  const { custId, custName, limitId, limitCode } = formData;
  const own = { custId, custName, limitCode, creditUniqueId: limitId, factorUniqueId: drawdown.id };
  const given = listIn<ContractRow>(before?.content.formData.contractList);
  const first = [...(master ? [rowFor(MASTER, master.id, partyOf(formData))] : []), ...rowsFor(store, drawdown)];
  const isFirst = ({ contractType = '' }: ContractRow) => [MASTER, NOTICE, SINGLE, LETTER].includes(contractType);
  const contractList = [
    // Which letters go out was chosen by operations, and under its id a contract stays signed. One with another seller is new.
    ...first.map((row) => {
      const known = given.find((one) => one.contractType === row.contractType);
      const isSame = known?.contractId === row.contractId;
      return { ...known, ...row, ...(isSame && pick(known, IDENTITY)), select: known?.select ?? row.select };
    }),
    ...given.filter((row) => !isFirst(row)),
  ];
  const made = { schemaUniqueCode: 'contractList', content: { formData: { ...own, contractList } } };
  const list = save(store, LISTS, before ? withFields(before, { contractList }) : made, user.id);
  tell({ contractListUniqueId: list.id, masterContractId: master?.id ?? '', creditUniqueId: limitId });
}

const IDENTITY = ['id', 'uniqueId', 'createdTime'] as const;

const namedIn = ({ custType, custId }: Fields) => [custType, custId];

/** The firm, the debtor and whoever sells; on paper, unless operations choose otherwise. */
export function partiesOf(store: Store, { custId, sellerId }: Fields): Fields[] {
  const companies = [
    ['ZWR', custId],
    ['ZQR', sellerId],
  ].flatMap(([custType, id]) => {
    const found = store.find('customer_basic_info_res', String(id ?? ''));
    if (!found) return [];
    const { custId: number, custName, custEnglishName } = found.content.formData;
    return { ...identity(), custType, custId: number, custName, custEnglishName };
  });
  return [{ ...identity(), custType: 'BLGS' }, ...companies].map((party) => ({ ...party, signatureMethod: '0' }));
}

/** The draft of an agreement, while none is in force that the drawdown can stand on. */
function masterFor({ store, user }: Acting, { id, content: { formData } }: Stored, known: unknown): Stored | undefined {
  if (agreementFor(store, formData)) return undefined;
  const { businessType, custId } = formData;
  const party = partyOf(formData);
  const draft = store.find(AGREEMENTS, String(known ?? ''));
  if (draft?.content.formData.sellerId === party.sellerId) return draft;
  const kind = String(businessType);
  const fields = {
    ...{ custId, businessType, factorUniqueId: id, factorMainUniqueId: id, ifMorePayment: '0' },
    ...party,
    factorType: FACTOR_TYPES[kind],
    ContractTemplate: MASTER_TEXTS[kind],
  };
  return draft
    ? save(store, AGREEMENTS, withFields(draft, fields), user.id)
    : save(store, AGREEMENTS, { schemaUniqueCode: 'contractFactorMain', content: { formData: fields } }, user.id);
}

const rowFor = (contractType: string, contractId: string, { sellerId, sellerName }: Fields, select = true) => ({
  ...(identity() as ContractRow),
  ...{ contractId, contractType, select, isFormContract: '1', defaultList: 1, sortNum: ORDER[contractType] },
  trader: String(sellerId ?? ''),
  traderDisplay: String(sellerName ?? ''),
});

const identity = () => {
  const id = newId();
  return { id, uniqueId: id, createdTime: Date.now() };
};

const ORDER: Readonly<Record<string, string>> = { [MASTER]: '01', [SINGLE]: '02', [NOTICE]: '03', [LETTER]: '04' };

const hasGuarantor = (store: Store, limitId: unknown): boolean =>
  listIn(store.find('limit_credit_info_res', String(limitId ?? ''))?.content.formData.guarantees).length > 0;

/** The agreement itself, and letters that are written when somebody chooses them. */
export const rowsFor = (store: Store, { id, content: { formData } }: Stored) => [
  rowFor(SINGLE, id, partyOf(formData)),
  ...(hasGuarantor(store, formData.limitId) ? [rowFor(NOTICE, id, {}, false)] : []),
  rowFor(LETTER, id, partyOf(formData), false),
];

/** Operations have chosen what is to be signed: from now on all of it has its code. */
export function codeDrawdown(sent: Sent): void {
  const { store, context, user } = sent;
  if (context.businessType === LEASE) return;
  const drawdown = store.find(DRAWDOWNS, String(context.factorUniqueId));
  const list = store.find(LISTS, String(context.contractListUniqueId ?? ''));
  if (!drawdown || !list) throw new EngineFailure(NO_LIST);
  if (drawdown.content.formData.confirmButton !== '1') throw new EngineFailure(NOT_ACCEPTED);
  demandPlan(store, drawdown);
  const isChosen = rowsOf(list).some(({ contractType, select }) => contractType === SINGLE && isTicked(select));
  if (!isChosen) throw new EngineFailure(NOT_CHOSEN);
  const found = agreementFor(store, drawdown.content.formData);
  if (found) dropMaster(sent, list);
  const agreement = found ?? codeMaster(sent);
  if (!agreement) throw new EngineFailure(NO_MASTER);
  const { singleFactorProtocolCode, factorProtocolId } = drawdown.content.formData;
  const before = store.find(AGREEMENTS, String(factorProtocolId ?? ''));
  // With another seller there is another agreement.
  const isSame = before?.content.formData.sellerId === agreement.content.formData.sellerId;
  if (!singleFactorProtocolCode || !isSame) {
    save(store, DRAWDOWNS, withFields(drawdown, nextSingleCodes(store, agreement)), user.id);
  }
  listContracts(sent);
  const [coded, listed] = [store.find(DRAWDOWNS, drawdown.id), store.find(LISTS, list.id)];
  if (coded && listed) {
    const contractList = withSignings(store, coded, rowsOf(listed));
    save(store, LISTS, withFields(listed, { contractList }), user.id);
  }
}

/** What is agreed on is paid out later, and by then nobody could change terms that give no schedule. */
function demandPlan(store: Store, drawdown: Stored): void {
  const [fault, english] = apart(faultOfTerms(store, DRAWDOWNS, drawdown) ?? '');
  if (fault) throw new EngineFailure([`无法生成还款计划：${fault}`, `No repayment plan can be made: ${english}`]);
}

/** Another drawdown has brought an agreement into force meanwhile: what was drafted for this one is needless. */
function dropMaster({ store, context, user, tell }: Sent, list: Stored): void {
  const id = String(context.masterContractId ?? '');
  if (!id) return;
  const contractList = rowsOf(list).filter(({ contractType }) => contractType !== MASTER);
  save(store, LISTS, withFields(list, { contractList }), user.id);
  remove(store, AGREEMENTS, [id]);
  tell({ masterContractId: '' });
}

export function handInSigned(sent: Sent): void {
  const { store, context } = sent;
  if (context.businessType === LEASE) return;
  // Its day, and with that its plan, may have moved again.
  const drawdown = store.find(DRAWDOWNS, String(context.factorUniqueId));
  if (drawdown) demandPlan(store, drawdown);
  listSigned(sent);
  demandSignedPlan(sent);
}

function codeMaster({ store, context, user }: Sent): Stored | undefined {
  const draft = store.find(AGREEMENTS, String(context.masterContractId ?? ''));
  if (!draft || draft.content.formData.ContractCode) return draft;
  const ContractCode = nextMainCode(store, draft.content.formData.businessType === '0' ? 'S' : 'F');
  return save(store, AGREEMENTS, withFields(draft, { ContractCode }), user.id);
}

/** A new agreement is in force from the end of the drawdown for which it was signed. */
export function signMaster({ store, context, record, now }: ProcessEnd): void {
  const draft = store.find(AGREEMENTS, String(context.masterContractId ?? ''));
  if (!draft) return;
  const signDate = draft.content.formData.signDate || dayjs(now).format('YYYY-MM-DD');
  save(store, AGREEMENTS, withFields(draft, { state: '1', signDate }), record.createdUserId);
}
