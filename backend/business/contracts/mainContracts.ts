/**
 * The main contracts of approved projects, with all that stands below them. Each takes up a limit of its project when it is
 * handed in, and gives that back unless it is approved.
 */
import { availableFor, freeToDraw } from '@backend/business/credit/limitParts';
import { occupy, vacate } from '@backend/business/credit/services/limitAmounts';
import { faultOfLimit, isValid } from '@backend/business/credit/validity';
import type { Store, Stored } from '@backend/server/contract';
import { demandTheirs } from '@backend/server/customerRights';
import { type Title, text } from '@backend/server/texts';
import { historyOf, releasedOf, save, withFields } from '@backend/store/versions';
import type { Demanded, Opened, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { maxBy, pick } from 'lodash-es';
import { contractTypeOf, DIRECT, LEASED_BACK } from '@/business/contracts/subcontracts/kinds';
import { FREQUENCY } from '@/business/schedules/terms';
import { multiply, numFormat, readAmount, roundTo } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { agreementFor, nextMainCode, nextSingleCodes, nextSubCode } from './contractCodes';
import { customerFields } from './customerFields';
import { demandLimit, LEASE } from './drawdowns';

const CONTRACTS = 'contract_main_info';
const BELOW = 'contract_accessory_info';
const LIMITS = 'limit_credit_info';
/** The lease type of a project. */
const LEASEBACK = '1';
const IN_FORCE = '1';
const VOID = '0';

const NO_PROJECT = text(['请选择已批准的项目', 'Please choose an approved project']);
const NO_LIMIT = text(['该项目没有可用额度', 'Nothing is left of the limits of this project']);
const NO_KIND = text(['请选择业务种类', 'Please choose the kind of business']);
const NO_CONTRACT = text(['没有找到合同', 'The contract was not found']);
const NO_MASTER = text(['请先签订该业务的主协议', 'The master agreement for this business has to be signed first']);

const beyondProject = (approved: number): Title => [
  `合同金额超过项目批准金额${numFormat(approved)}`,
  `The contract comes to more than the ${numFormat(approved)} for which its project was approved`,
];

type Fields = Record<string, unknown>;

interface Kind {
  /** Leasing and factoring keep their projects apart. */
  projects: string;
  form: string;
  /** What the contract says of its business. */
  business(project: Fields, limit: Fields, asked: unknown): Fields;
  /** Those that it has, as long as they are right. */
  codes(store: Store, contract: Fields): Fields;
  /** Which of its codes begins those of the contracts below it. */
  mainCode: string;
  /** Its terms that are those of the project, with their titles. */
  agreed: Readonly<Record<string, Title>>;
}

/** What was agreed on the price of a project. */
const TERMS = [
  ...['annualInterestRate', 'leasePeriod', 'algTemplate', 'rentalFrequency', 'rateSubsection', 'tolerance'],
  ...['commonRatio', 'payTag', 'chargeInterestType', 'repaymentDate', 'gracePeriod', 'preRentPeriod'],
  ...['purchasePrice', 'agreedRepayMent', 'algorithmItemInfo'],
];

const QUOTATIONS = 'project_quotation_info';

/** Its approved quotation. Older projects have their terms themselves. */
const quotationOf = (store: Store, projectId: unknown): Stored | undefined =>
  store.all(releasedOf(QUOTATIONS)).find(({ content }) => content.formData.projectUniqueId === projectId);

/** Charges and deposits were agreed as shares of what is financed. */
function costsOf(store: Store, projectId: unknown, principal: number): Fields {
  const { chargeList, marginList }: Fields = quotationOf(store, projectId)?.content.formData ?? {};
  const scaled = (rows: unknown, share: string, amount: string) =>
    listIn<Fields>(rows).map((row) =>
      isEmptyValue(row[share]) ? row : { ...row, [amount]: roundTo(multiply(principal, row[share] as number) / 100) },
    );
  return {
    chargeList: scaled(chargeList, 'chargeScale', 'chargeAmount'),
    marginList: scaled(marginList, 'marginCollectScale', 'marginCollectAmount'),
  };
}

const PRICE = {
  annualInterestRate: ['年利率', 'interest rate'],
  leasePeriod: ['期限', 'term'],
} satisfies Kind['agreed'];

const LEASES: Kind = {
  projects: 'project_basic_info',
  form: 'DirectContract',
  business: ({ leaseType = '0', ...project }) => ({ businessType: LEASE, leaseType, ...pick(project, TERMS) }),
  codes: (store, { leaseType, ContractCode = nextMainCode(store, leaseType === LEASEBACK ? 'S' : 'F') }) => ({
    ContractCode,
  }),
  mainCode: 'ContractCode',
  agreed: {
    ...PRICE,
    rentalFrequency: ['租金收取频次', 'frequency of rents'],
    algTemplate: ['租金计算方式', 'way of reckoning rents'],
  },
};

const CODES = ['ContractCode', 'singleFactorProtocolCode', 'factorProtocolCode', 'factorProtocolId'];

/** Interest on a factoring contract falls due by months, unless its principal has days of its own. */
const NOT_BY_MONTHS: readonly string[] = ['undefined', FREQUENCY.agreedDays, FREQUENCY.once];
const QUARTERLY = '3';

const FACTORING: Kind = {
  projects: 'projectFacting_basic_info',
  form: 'factoringContract',
  business(project, { businessType, creditor, creditorDisplay }, asked) {
    const kinds = [businessType ?? []].flat().map(String);
    const kind = kinds.length === 1 ? kinds[0] : kinds.find((one) => one === asked);
    if (!kind) throw new EngineFailure(NO_KIND);
    const sellers = [creditor ?? []].flat();
    const { annualInterestRate, leasePeriod, rentalFrequency } = project;
    const isByMonths = !NOT_BY_MONTHS.includes(String(rentalFrequency));
    return {
      ...{ businessType: kind, annualInterestRate, leasePeriod },
      ...{ financeRepayMethod: '01', repaymentMethod: '0', rentalFrequency: isByMonths ? rentalFrequency : QUARTERLY },
      ...(sellers.length === 1 && { sellerId: sellers[0], sellerName: creditorDisplay }),
    };
  },
  codes(store, contract) {
    const agreement = agreementFor(store, contract);
    if (!agreement) throw new EngineFailure(NO_MASTER);
    // Another seller has another agreement.
    return contract.factorProtocolId === agreement.id ? pick(contract, CODES) : nextSingleCodes(store, agreement);
  },
  mainCode: 'factorProtocolCode',
  agreed: PRICE,
};

/** Whose contract it is, and on which limit it draws, follows from the project, whatever the start page says. */
const begin =
  (kind: Kind) =>
  ({ store, user, context, now }: ProcessStart): ContextFacts => {
    const project = store.find(releasedOf(kind.projects), String(context.projectUniqueId ?? ''));
    if (!project) throw new EngineFailure(NO_PROJECT);
    const { custId, custName, projectNo, projectName, limitId, subject, amount } = project.content.formData;
    demandTheirs({ store, user }, custId, custName);
    const free = (one: Stored) => freeToDraw(store, one, kind === LEASES ? LEASE : undefined);
    const limits = [limitId ?? []].flat().flatMap((id) => store.find(releasedOf(LIMITS), String(id)) ?? []);
    const limit = mostFree(limits, free, now);
    const fault = () => limits.map((one) => faultOfLimit(store, one.id, now)).find(Boolean);
    if (!limit) throw new EngineFailure(fault() ?? NO_LIMIT);
    const { limitCode, applyId } = limit.content.formData;
    const customer = customerFields(store, custId);
    const { custEnName } = customer;
    const of = { custId, custName, custEnName, projectNo, projectName, projectUniqueId: project.id };
    const quotation = quotationOf(store, project.id);
    const priced = { ...project.content.formData, ...pick(quotation?.content.formData, TERMS) };
    const business = kind.business(priced, limit.content.formData, context.businessType);
    const principal = Math.min(readAmount(amount), free(limit));
    const balance = leftOf(project, free(limit));
    const pricedFrom = quotation?.commitId;
    const drawn = { limitId: limit.id, limitCode, applyId, balance, principal, subject, pricedFrom };
    const costs = costsOf(store, project.id, principal);
    const content = { formData: { ...customer, ...of, ...drawn, ...costs, ...business } };
    const { id } = save(store, CONTRACTS, { schemaUniqueCode: kind.form, content }, user.id);
    return { ...of, businessType: kindToldOf(business), contractUniqueId: id };
  };

/** What a contract can come to. Older projects say no amount. */
const leftOf = ({ content }: Stored, free: number): number =>
  Math.min(readAmount(content.formData.amount) || Number.POSITIVE_INFINITY, free);

/** Whoever fills in a contract reads what its limit and project leave by now, with what it has taken itself. */
const renewBalance =
  ({ projects }: Kind) =>
  ({ store, context, user }: Opened): void => {
    const contract = store.find(CONTRACTS, String(context.contractUniqueId));
    const { projectUniqueId, balance: before } = contract?.content.formData ?? {};
    const project = store.find(releasedOf(projects), String(projectUniqueId));
    if (!contract || !project) return;
    const balance = leftOf(project, availableFor(store, contract));
    if (balance !== before) save(store, CONTRACTS, withFields(contract, { balance }), user.id);
  };

/** Steps tell direct leases from leasebacks, and the kinds of factoring. */
const kindToldOf = ({ businessType, leaseType }: Fields): unknown =>
  businessType === LEASE ? (leaseType === LEASEBACK ? LEASED_BACK : DIRECT) : businessType;

const mostFree = (limits: readonly Stored[], free: (limit: Stored) => number, now: Date): Stored | undefined =>
  maxBy(
    limits.filter((one) => isValid(one, now) && free(one) > 0),
    free,
  );

const isBelow = (id: string) => (contract: Stored) => contract.content.formData.mainContractUniqueId === id;

/** Handed in again after it came back, a contract takes what it asks for now. */
const handIn =
  (kind: Kind) =>
  ({ store, context, user }: Omit<Sent, 'tell'>): void => {
    const contract = store.find(CONTRACTS, String(context.contractUniqueId));
    if (!contract) throw new EngineFailure(NO_CONTRACT);
    const { formData } = contract.content;
    demandWithinProject(kind, store, contract);
    occupy(store, withFields(contract, { applicationAmount: formData.principal }), user.id);
    const codes = kind.codes(store, formData);
    const costs = costsOf(store, formData.projectUniqueId, readAmount(formData.principal as string));
    save(store, CONTRACTS, withFields(contract, { ...codes, ...costs }), user.id);
    numberBelow(store, contract.id, String(codes[kind.mainCode]), user.id);
  };

/** They have their codes before their texts are written. */
function numberBelow(store: Store, id: string, mainCode: string, by: string): void {
  for (const one of store.all(BELOW).filter(isBelow(id))) {
    const listed = listedAs(one);
    const before = String(one.content.formData.accessoryCode ?? '');
    const accessoryCode = before.startsWith(mainCode) ? before : nextSubCode(store, mainCode, listed.contractType);
    save(store, BELOW, withFields(one, { ...listed, accessoryCode }), by);
  }
}

/** What the lists of contracts, their sealing and their files go by. */
function listedAs({ schemaUniqueCode = '', content: { formData } }: Stored) {
  return {
    contractType: contractTypeOf(schemaUniqueCode),
    customerType: schemaUniqueCode.endsWith('Person') ? 'person' : 'BP',
    traderList: [pick(formData, ['trader', 'traderDisplay']) as { trader?: string; traderDisplay?: string }],
    isFormContract: formData.isByLeases === 'no' ? '0' : '1',
  };
}

/** What wasn't approved stays to be looked at, but holds neither a limit nor the things that it was to finance. */
function settle({ outcome, context, store, record }: ProcessEnd): void {
  const id = String(context.contractUniqueId);
  const isApproved = outcome === 'approved';
  if (!isApproved) vacate(store, id);
  const state = isApproved ? IN_FORCE : VOID;
  const contract = store.find(CONTRACTS, id);
  if (contract) save(store, CONTRACTS, withFields(contract, { state, isClosed: '0' }), record.createdUserId);
  for (const one of store.all(BELOW).filter(isBelow(id))) {
    save(store, BELOW, withFields(one, { ...listedAs(one), state }), record.createdUserId);
  }
}

function demandWithinProject({ projects }: Kind, store: Store, { content: { formData } }: Stored): void {
  const project = store.find(releasedOf(projects), String(formData.projectUniqueId));
  const approved = readAmount(project?.content.formData.amount);
  if (approved && readAmount(formData.principal as string) > approved) throw new Unfit(beyondProject(approved));
}

/** What was agreed on anew for the project since the contract began holds for the contract, too. */
function demandTerms({ agreed }: Kind, store: Store, { content: { formData } }: Stored): void {
  const before = store.find(historyOf(QUOTATIONS), String(formData.pricedFrom ?? ''))?.content.formData;
  const now = quotationOf(store, formData.projectUniqueId)?.content.formData;
  if (!before || !now) return;
  const isBehind = (name: string) => now[name] !== before[name] && String(now[name]) !== String(formData[name]);
  const [field = '', [name, enName] = []] = Object.entries(agreed).find(([one]) => isBehind(one)) ?? [];
  if (!name) return;
  // The others are codes.
  const [to, enTo] = Object.hasOwn(PRICE, field) ? [`为${now[field]}`, ` to ${now[field]}`] : ['', ''];
  throw new Unfit([`项目的${name}已调整${to}`, `The ${enName} of the project was adjusted${enTo}`]);
}

/** The project may have been adjusted since the contract was asked for, and the limit, too. */
const demand =
  (kind: Kind) =>
  ({ store, context, now }: Demanded): void => {
    const contract = store.find(CONTRACTS, String(context.contractUniqueId));
    if (!contract) throw new EngineFailure(NO_CONTRACT);
    demandWithinProject(kind, store, contract);
    demandTerms(kind, store, contract);
    demandLimit(store, contract, now);
  };

const lifeOf = (kind: Kind) => ({
  form: kind.form,
  onStart: begin(kind),
  onOpened: renewBalance(kind),
  onSent: handIn(kind),
  demands: demand(kind),
  onEnd: settle,
});

export const lease = lifeOf(LEASES);
export const factoring = lifeOf(FACTORING);
