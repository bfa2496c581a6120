/**
 * What becomes of drawdowns. Each is made from a limit in force when its process begins, takes that up when it is handed in,
 * and gives back what it took unless it is approved.
 */
import { availableFor, freeToDraw, occupiedBy } from '@backend/business/credit/limitParts';
import { occupy, vacate } from '@backend/business/credit/services/limitAmounts';
import { faultOfLimit, isValid, NO_LIMIT, namesOfLimit } from '@backend/business/credit/validity';
import { checkLabel } from '@backend/business/discounts/discounts';
import { checkPrice } from '@backend/business/prices/prices';
import { isFiled } from '@backend/files/filed';
import { notify } from '@backend/home/notices';
import type { Store, Stored } from '@backend/server/contract';
import { COMPANIES, mayChangeCustomer, ofOthers } from '@backend/server/customerRights';
import { customersOfPartner, englishNameOf } from '@backend/server/customers';
import { type Title, text } from '@backend/server/texts';
import { need, releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, Opened, ProcessEnd, ProcessStart, Sent, UnitOfStation } from '@backend/workflow/definition';
import { namedIn } from '@backend/workflow/definitions';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import dayjs from 'dayjs';
import { isEqual } from 'lodash-es';
import { FACTORING, RECOURSE } from '@/business/factoring/kinds';
import { amountFault, applicationFor } from '@/business/factoring/receivables';
import { MOST_PAYMENTS } from '@/business/factoring/riskConditions';
import { needsVouchers, vouchersOf } from '@/business/factoring/vouchers';
import { addAmounts, formatAmount, isPayable, sumOf } from '@/core/money';
import { idsIn, listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { dropLeftOut } from './accessoryContracts';
import { agreementFor, nextSingleCodes } from './contractCodes';
import { customerFields } from './customerFields';
import { LEASE, listDrawdown, signMaster } from './drawdownContracts';
import { beginConditions, CONDITIONS, conditionsIn } from './riskConditions';

const DRAWDOWNS = 'contract_main_info';
const LIMITS = 'limit_credit_info';
const REPORTS = 'limit_credit_report';

export { LEASE };

type Fields = Record<string, unknown>;

type Sees = Pick<ProcessStart, 'store' | 'user'>;

/** Customers draw on their own limits, the staff on those of the customers whom they look after. */
export function mayDrawOn({ content: { formData } }: Stored, { store, user }: Sees): boolean {
  const custId = String(formData.custId);
  return user.isPartner ? customersOfPartner(store, user.id).includes(custId) : mayChangeCustomer(custId, user, store);
}

/** As contracts say it. */
const IN_FORCE = '1';

/** What a contract has taken up of its limit has to be there until it is in force: the limit may have been lowered since. */
export function demandLimit(store: Store, contract: Stored, now: Date): void {
  const { limitId } = contract.content.formData;
  const fault = faultOfLimit(store, limitId, now);
  if (fault) throw new EngineFailure(fault);
  const available = availableFor(store, contract);
  if (available >= occupiedBy(store, contract.id)) return;
  const [name, enName] = namesOfLimit(need(store.find(releasedOf(LIMITS), String(limitId))));
  const left = formatAmount(available);
  throw new Unfit([`${name}现仅有${left}可用于本次申请`, `${enName} has only ${left} left for this request`]);
}

/** Leases take up their limits by projects and contracts of their own. */
export const drawnFor = ({ content }: Stored): string[] =>
  [content.formData.businessType ?? []]
    .flat()
    .map(String)
    .filter((kind) => kind !== LEASE);

const FOR_LEASES = text(['租赁额度由租赁项目使用', 'Limits for leases are used by leasing projects']);

/** The limit in force that a process begins with. */
function limitFor(sees: ProcessStart, id: unknown): Stored {
  const limit = sees.store.find(releasedOf(LIMITS), String(id ?? ''));
  if (!limit || !isValid(limit, sees.now)) throw new EngineFailure(NO_LIMIT);
  if (!mayDrawOn(limit, sees)) {
    const { custId, custName } = limit.content.formData;
    throw ofOthers(sees.store, custId, custName);
  }
  return limit;
}

const sellersOf = (store: Store, { content }: Stored) =>
  listIn<string>(content.formData.creditor).map((id) => ({
    id,
    name: String(store.find('customer_basic_info', id)?.content.formData.custName ?? id),
    enName: englishNameOf(store, id),
  }));

/** Customer, limit and business are those of the limit, whatever the start page says. */
export function beginDrawdown(start: ProcessStart): ContextFacts {
  const { store, user, context } = start;
  const limit = limitFor(start, context.LimitUniqueId);
  const { custId, custName, limitCode, applyId } = limit.content.formData;
  const free = Math.max(0, freeToDraw(store, limit));
  const customer = customerFields(store, custId);
  const { custEnName } = customer;
  const kinds = drawnFor(limit);
  if (!kinds.length) throw new EngineFailure(FOR_LEASES);
  const businessType = kinds.length === 1 ? kinds[0] : kinds.find((kind) => kind === context.businessType);
  if (!businessType) throw new EngineFailure('请选择业务种类');
  const sellers = sellersOf(store, limit);
  const [seller, another] = sellers;
  const report = reportOn(store, limit.id);
  const formData = {
    custId,
    custName,
    ...customer,
    limitId: limit.id,
    limitCode,
    applyId,
    businessType,
    BizType: RECOURSE[businessType],
    ...(!another && seller && isSoldBy({ businessType }) && named(seller)),
    amountAcailable: free,
    creditBalance: free,
    ifMorePayment: '0',
    reportCommitId: report?.commitId ?? '',
    firstSubmitDate: '',
  };
  const schemaUniqueCode = applicationFor(businessType);
  const { id } = save(store, DRAWDOWNS, { schemaUniqueCode, content: { formData } }, user.id);
  const own = {
    custId,
    custName,
    custEnName,
    custUniqueId: custId,
    limitCode,
    LimitUniqueId: limit.id,
  };
  const { shareMG } = store.find(COMPANIES, String(custId))?.content.formData ?? {};
  return {
    ...own,
    sales: customer.primaryMG,
    OP: listIn(shareMG),
    businessType,
    factorUniqueId: id,
    // Whoever applies says who of them sells.
    ...(another && isSoldBy({ businessType }) && { sellers }),
    riskConditionId: beginConditions(store, id, report, user.id),
  };
}

/** The limit may have got other sellers since: a single one is named, and of several one is chosen. */
export function renewSellers({ store, context, user }: Opened): void {
  const drawdown = store.find(DRAWDOWNS, String(context.factorUniqueId));
  const limit = store.find(releasedOf(LIMITS), String(context.LimitUniqueId));
  if (!drawdown || !limit || !isSoldBy(drawdown.content.formData)) return;
  const sellers = sellersOf(store, limit);
  const [seller, another] = sellers;
  if (seller && !another && drawdown.content.formData.sellerId !== seller.id) {
    save(store, DRAWDOWNS, withFields(drawdown, named(seller)), user.id);
  }
  const choice = another && sellers;
  const record = runningRecords(store).find((process) => namedIn(process, 'factorUniqueId') === drawdown.id);
  if (record && !isEqual(record.content.formData.sellers, choice)) {
    save(store, 'flow_business_record', withFields(record, { sellers: choice }), user.id);
  }
}

const reportOn = (store: Store, limitId: string): Stored | undefined =>
  store.all(releasedOf(REPORTS)).find(({ content }) => content.formData.limitId === limitId);

const NO_DRAWDOWN: Title = ['没有找到用款申请', 'This drawdown request was not found'];
const WRONG_PLAN = text(['放款计划合计与申请金额不一致', 'The payout plan does not add up to the amount applied for']);

/** What is paid later goes by the plan: it holds no more than was taken of the limit, and each payment can have its conditions. */
function isPlanned({ applicationAmount, grantPlan }: Fields): boolean {
  const plan = listIn(grantPlan);
  return (
    plan.length <= MOST_PAYMENTS &&
    plan.every(({ payAmount }) => isPayable(payAmount)) &&
    sumOf(plan, 'payAmount') === addAmounts(applicationAmount)
  );
}

/** Leases, and what stands on the debtor's own agreement, name no seller. */
const isSoldBy = ({ businessType }: Fields) => businessType !== LEASE && businessType !== FACTORING.own;

type Seller = ReturnType<typeof sellersOf>[number];

const named = ({ id, name, enName }: Seller) => ({ sellerId: id, sellerName: name, sellerEnName: enName });

/** The agreement is signed with whoever sells, who is one of those that the limit is for. */
function sellerIn(store: Store, { sellerId, limitId, ...drawdown }: Fields): Fields {
  if (!isSoldBy(drawdown)) return {};
  const limit = store.find(releasedOf(LIMITS), String(limitId));
  const sellers = limit ? sellersOf(store, limit) : [];
  const seller = sellers.find(({ id }) => id === sellerId);
  if (seller) return named(seller);
  if (!sellers.length) {
    if (sellerId) return {};
    const { limitCode = '' } = limit?.content.formData ?? {};
    throw new EngineFailure([
      `额度${limitCode}没有债权人，请先修正额度，变更卖方`,
      `Limit ${limitCode} names no seller: please amend it first, and choose one`,
    ]);
  }
  const names = sellers.map(({ name }) => name).join('、');
  const enNames = sellers.map(({ name, enName }) => enName || name).join(', ');
  throw new EngineFailure([`请选择该额度的卖方：${names}`, `Please choose who sells: ${enNames}`]);
}

/** Where the kind of factoring says it, nobody chooses. */
function recourseIn({ content: { formData } }: Stored): Fields {
  const BizType = RECOURSE[String(formData.businessType)];
  return BizType ? { BizType } : {};
}

/** Handed in again after it came back, a drawdown takes what it asks for now. */
export function handInDrawdown(sent: Sent): void {
  const { store, context, user, now } = sent;
  const drawdown = store.find(DRAWDOWNS, String(context.factorUniqueId));
  if (!drawdown) throw new EngineFailure(NO_DRAWDOWN);
  const seller = sellerIn(store, drawdown.content.formData);
  checkLabel(store, drawdown.content.formData, now);
  checkPrice(store, drawdown.content.formData);
  occupy(store, drawdown, user.id);
  const fault = amountFault(drawdown.content.formData);
  if (fault) throw new EngineFailure(text(fault));
  if (!isPlanned(drawdown.content.formData)) throw new EngineFailure(WRONG_PLAN);
  // What comes again is accepted again.
  const { firstSubmitDate = '', applicationAmount } = drawdown.content.formData;
  const handedIn = {
    ...seller,
    ...recourseIn(drawdown),
    firstSubmitDate: firstSubmitDate || dayjs(now).format('YYYY-MM-DD'),
    confirmButton: '0',
    // As contracts call it: no more is ever lent on this one.
    principal: addAmounts(applicationAmount),
  };
  save(store, DRAWDOWNS, withFields(drawdown, handedIn), user.id);
  if (context.businessType !== LEASE) listDrawdown(sent);
}

/** Whoever sells is still one of those that the limit is for. */
export function demandDrawn({ store, context, now }: Demanded): void {
  const drawdown = store.find(DRAWDOWNS, String(context.factorUniqueId));
  if (!drawdown) throw new EngineFailure(NO_DRAWDOWN);
  demandLimit(store, drawdown, now);
  sellerIn(store, drawdown.content.formData);
}

type Holds = NonNullable<UnitOfStation['holds']>;

/** What a third party sells is paid for on its contract. */
export const hasContract: Holds = (store, { factorUniqueId, businessType }) => {
  if (!needsVouchers(businessType)) return true;
  const id = String(factorUniqueId);
  const [basicContract] = vouchersOf(id, store.find(DRAWDOWNS, id)?.content.formData ?? {});
  return isFiled(store, { fileId: basicContract?.fileId ?? '' });
};

/** What sales have handed in since is accepted anew. */
export const isAccepted: Holds = (store, { factorUniqueId }) =>
  store.find(DRAWDOWNS, String(factorUniqueId))?.content.formData.confirmButton === '1';

export function settleDrawdown(end: ProcessEnd): void {
  const { outcome, context, store, record } = end;
  const id = String(context.factorUniqueId);
  const drawdown = store.find(DRAWDOWNS, id);
  if (drawdown) tellOutcome(end, drawdown.content.formData);
  if (outcome !== 'approved') vacate(store, id);
  else if (drawdown) {
    const fields = { state: IN_FORCE, isClosed: '0', ...recourseIn(drawdown), ...codesFor(store, drawdown) };
    save(store, DRAWDOWNS, withFields(drawdown, fields), record.createdUserId);
    signMaster(end);
    dropLeftOut(end);
  }
}

/** Sales and operations who look after a customer now: it may have been handed over since its drawdown began. */
export function toldOf(store: Store, custId: unknown): string[] {
  const { primaryMG, shareMG } = store.find(COMPANIES, String(custId))?.content.formData ?? {};
  return [primaryMG, shareMG].flatMap((one) => idsIn(one));
}

/** Customers hear what became of their drawdown; the staff, also what comes next. */
function tellOutcome({ outcome, context, store, record, now }: ProcessEnd, { custName, custEnName }: Fields): void {
  if (outcome === 'aborted') return;
  const isApproved = outcome === 'approved';
  const title = `${custName}的用款申请${isApproved ? '已批准' : '未通过'}`;
  const enTitle = `The drawdown of ${custEnName || custName} was ${isApproved ? 'approved' : 'refused'}`;
  const applicant = String(record.createdUserId);
  const sent = { by: String(record.alteredUserId), at: now };
  const staff = toldOf(store, context.custId);
  const send = (receivers: readonly string[], [next, enNext]: Title) =>
    receivers.length &&
    notify(store, { receivers, title, enTitle, content: title + next, enContent: enTitle + enNext }, sent);
  const hasConditions = conditionsIn(store.find(CONDITIONS, String(context.riskConditionId)), 1).length > 0;
  send(staff, isApproved ? NEXT[hasConditions ? 'conditions' : 'payment'] : ['', '']);
  send(staff.includes(applicant) ? [] : [applicant], ['', '']);
}

const NEXT = {
  conditions: ['，请运营发起“付款条件落实流程”', '. Next, operations start “Conditions of a payment”'],
  payment: ['，请发起“保理付款审批流程”', '. Next, please start “Factoring payment”'],
} satisfies Record<string, Title>;

/** The contract that comes of a drawdown is a single agreement below the one with its debtor or seller. */
function codesFor(store: Store, drawdown: Stored): Fields {
  const agreement = agreementFor(store, drawdown.content.formData);
  return agreement && !drawdown.content.formData.ContractCode ? nextSingleCodes(store, agreement) : {};
}
