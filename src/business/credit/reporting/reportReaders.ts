/** What the system knows for the report on a limit, part by part. */
import { uniq } from 'lodash-es';
import { type CustomerId, ROLE } from '@/business/customers';
import { figureOf, inThousands } from '@/business/ratings';
import { type Debt, openOf } from '@/business/receipts';
import { periodLabel, type Suite } from '@/business/reports';
import { businessDate } from '@/core/clock';
import { type BusinessDocument, type FormValues, released, strict } from '@/core/documents';
import { roundTo } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { type Amendment, LIMIT, type LimitDocument } from '../records';
import {
  getCorrectApplyInfo,
  getDealBackground,
  getMajorInfo,
  getNewestComplianceInfo,
  getOverdueInfo,
} from './addendum';
import { type Facts, PERSONS } from './facts';
import { figureRows, type YearFigures } from './figureRows';
import {
  getFourFinancialReport,
  getNewestRatingInfo,
  getNewMonthReport,
  getRatingInfo,
  getRatingTimeList,
  getThreeFinancialReport,
} from './figures';
import { PartlyRead, type Reader } from './gather';
import { amendedRows, getLimitOverviewInfo, getLimitType, getLimitTypeList } from './overview';
import {
  getActualController,
  getApplication,
  getCompanyNature,
  getFKCondition,
  getGroupAndNew,
  getGuarantorInfo,
  getIAC,
  getInitialIPP,
  getShareholderInfo,
  getVorb,
  getYearRate,
  typeOfContract,
} from './parties';
import { type CreditReport, isShortReport, type RequestDocument } from './records';
import { REPORT_PARTS, type ReportPart } from './reportParts';
import { getGroupInfoList, getOverViewList } from './requestParts';
import { getRoleInfo, namedRoles, type RoleRow, rolesOf } from './roles';

/** What a report is about. */
export interface ReportOn {
  /** As it will be. */
  limit: LimitDocument;
  /** The form of the report. */
  code: string;
  /**
   * Only getApplication asks for it, by way of the terms.
   */
  isNew: boolean;
  request?: RequestDocument;
  /**
   * The report as it was; the amendment part carries on its applyIds.
   */
  before?: CreditReport;
  /** For an addendum: what changes, and in which application. */
  amendment?: { formData: Amendment; application: FormValues; applyId: string };
}

/**
 * A reader that also says which part it fills and which fields of the report belong to that part.
 */
export interface ReportReader extends Reader {
  part: ReportPart;
  fields: readonly string[];
}

type Read = (facts: Facts, on: ReportOn, customer: CustomerId) => Promise<FormValues>;

/**
 * Keyed by every ReportPart, so a part that is added to REPORT_PARTS doesn't compile until it has
 * a reader and a title here. Each reader gets the shared facts, what the report is about, and the
 * customer of its limit.
 */
const READ: Record<ReportPart, Read> = {
  async terms(facts, { isNew }, customer) {
    // Read ahead of the others because getGroupAndNew needs the company; the rest can then run
    // side by side.
    const company = (await facts.companies([customer])).get(customer)?.content.formData;
    const [application, groupSince, contract, yearRate] = await Promise.all([
      getApplication(facts, isNew),
      getGroupAndNew(facts, company),
      typeOfContract(facts),
      getYearRate(facts),
    ]);
    return { ...application, groupSince, typeOfContract: contract, yearRate };
  },

  async parties(facts, { code }, customer) {
    // One failure among these six rejects them all. The catch then reads the names alone and hands
    // them on inside PartlyRead, so the part still counts as unread while its list of parties is
    // filled.
    const [roles, group, obligorTimeList, [currentRating], NurelNo, companyNature] = await Promise.all([
      getRoleInfo(facts),
      getGroupInfoList(facts, customer),
      getRatingTimeList(facts, customer),
      getRatingInfo(facts, [customer]),
      getNewestRatingInfo(facts, customer),
      getCompanyNature(facts),
    ]).catch(async () => {
      // The overview calls its customers by the names of these rows, whatever else could not be read.
      throw new PartlyRead({ [rolesField(code)]: await namedRoles(facts) });
    });
    return { [rolesField(code)]: roles, ...group, obligorTimeList, currentRating, NurelNo, companyNature };
  },

  async overview(facts, { limit, code, request, amendment }) {
    // The row that the request has for this very limit, if there is one; it is laid over the known
    // row with the same uniqueId below.
    const [own] = getLimitOverviewInfo([request], [limit])[0] ?? [];
    const [{ limitOverviewList: known }, [guaranteed]] = await Promise.all([
      getOverViewList(facts),
      strict.getDocumentsBySqlCodeAndNotPage<{ totalAmount: number }>(
        storedQuery(released(LIMIT), 'CreditReport-sameControlGuaAmt', { uniqueId: limit.uniqueId }),
      ),
    ]);
    // The request tells what the customer may owe already. That of a limit in force was written before it was granted.
    const before = amendment && { existingLimits: amendment.formData.totalLimitAmountBefore ?? 0 };
    // Later spreads win: the known row, then the request's, then the amount before the amendment.
    // With a totalLimitAmountBefore of 100 the row shows existingLimits 100, whatever the request
    // said. Without an amendment `before` is undefined and adds nothing.
    const rows = known.map((row) => (row.uniqueId === own?.uniqueId ? { ...row, ...own, ...before } : row));
    // The field may hold one value or a list of them; wrapping and flattening makes a list of
    // both, and a missing one becomes an empty list.
    const isCounterpartyChange = [amendment?.application.creditConditionChanges ?? []].flat().includes('1');
    const limitOverviewList = amendment ? amendedRows(rows, amendment.formData, isCounterpartyChange) : rows;
    // Added up from the rows as amended, so the totals agree with the list that is stored beside
    // them.
    const limitTypeList = totalsOf(limitOverviewList, { limit, code, amendment });
    return { limitOverviewList, limitTypeList, sameControlGuaAmt: guaranteed?.totalAmount ?? 0 };
  },

  async owners(facts, _, customer) {
    const [[shareholderList], [actualControllerList]] = await Promise.all([
      getShareholderInfo(facts, [customer]),
      getActualController(facts, [customer]),
    ]);
    // The position becomes the id, which gives both lists ids of the same kind.
    return { shareholderList: withIds(shareholderList), actualControllerList: withIds(actualControllerList) };
  },

  async figures(facts, { code }, customer) {
    // The codes for the largest or unknown amounts end with "1", and they alone take the
    // four-report reader; the short and middle forms take the three-report one.
    const isLongest = code.endsWith('1');
    const [{ yearList, suites }, latest] = await Promise.all([
      (isLongest ? getFourFinancialReport : getThreeFinancialReport)(facts, customer),
      getNewMonthReport(facts, customer),
    ]);
    // One suite or a latest period is enough to build the rows. With neither, the list stays empty
    // instead of showing subjects without any figure. A missing suite keeps its place in the
    // mapped list, so the others don't move into its column.
    const isKnown = suites.some(Boolean) || Boolean(latest);
    return {
      yearList,
      latestPeriod: latest && periodLabel(latest.content.formData),
      financialReports: isKnown
        ? figureRows(
            suites.map((suite) => suite && figuresIn(suite)),
            latest && figuresIn(latest),
          )
        : [],
    };
  },

  async compliance(facts) {
    // All parties of the limits, companies and persons mixed; the two lookups below sort them out
    // by where each id is found.
    const ids = [...rolesOf(facts.limits).keys()];
    const [companies, found] = await Promise.all([
      facts.companies(ids),
      facts.read<BusinessDocument<{ custName?: string }>>(PERSONS, 'uniqueId', ids),
    ]);
    // Filtering the ids, rather than listing the map, keeps the companies in the order of the
    // roles.
    const bp = ids.filter((id) => companies.has(id));
    // A person without a name is shown by the id, so personDisplay has no gaps.
    const persons = found.map(({ uniqueId: id, content }) => ({ id, name: content.formData.custName ?? id }));
    return {
      bp,
      person: persons.map(({ id }) => id),
      personDisplay: persons.map(({ name }) => name).join(),
      ...(await getNewestComplianceInfo(facts, { companies: bp, persons })),
    };
  },

  // Needs nothing but the limits already in the facts, and there is one limit here, so the first
  // list is its own.
  conditions: async (facts) => ({ riskConditionList: getFKCondition(facts)[0] }),

  // Both initialInvestmentOrIPP and otherCollateral get the same kinds. Without a request getIAC
  // is given an empty list.
  async security(facts, { request }) {
    const [kinds, funding] = await Promise.all([getInitialIPP(facts), getVorb(facts)]);
    return {
      guarantorList: withIds(getGuarantorInfo(facts)[0]),
      initialInvestmentOrIPP: kinds,
      otherCollateral: kinds,
      ...funding,
      ...getIAC(request ? [request] : []),
    };
  },

  async amendment(facts, { amendment, before }, customer) {
    // A report that isn't amended gets no fields from this part, so nothing here can overwrite an
    // addendum number.
    if (!amendment) return {};
    const { formData, application, applyId } = amendment;
    // Reading twice for the same application must not count twice. With applyIds ["a1"] and
    // applyId "a2" the addendum is number 2, and it stays 2 when the report already lists both.
    const applyIds = uniq([...(before?.applyIds ?? []), applyId]);
    const [adjustInfo, [dealBackgroundInfo], [majorInfo], [overdueInfo]] = await Promise.all([
      getCorrectApplyInfo(application),
      getDealBackground(facts, [formData]),
      getMajorInfo(facts, [customer]),
      overdueOf(facts, customer),
    ]);
    return { applyIds, addendumNumber: applyIds.length, adjustInfo, dealBackgroundInfo, majorInfo, overdueInfo };
  },
};

/**
 * How a part is called when gather lists it as unread.
 */
const TITLES: Record<ReportPart, string> = {
  terms: '首页信息',
  parties: '集团、客户与评级',
  overview: '额度总览',
  owners: '股东',
  figures: '财务数据',
  compliance: '合规检查',
  conditions: '风控条件',
  security: '担保情况',
  amendment: '修正内容',
};

/** A report has one list of its parties; the short form calls it otherwise. */
export const rolesField = (code: string) => (isShortReport(code) ? 'obligorRatingHistory' : 'roleInfoList');

/** The ids of its parties in their order, as one text: other parties make another one. */
export const partiesIn = (report: FormValues, code: string): string =>
  ((report[rolesField(code)] ?? []) as RoleRow[]).map(({ custUniqueId = '' }) => custUniqueId).join();

/** Their numbers, as templates read them. */
export const numbered = (parties: string) =>
  parties.split(',').flatMap((custUniqueId, at) => (custUniqueId ? { custUniqueId, obligorId: at + 1 } : []));

/** The parties of a report by their numbers: the limits of its overview name them. */
export function obligorsIn(report: FormValues, code: string) {
  // Rows without a custUniqueId are left out but still count: of three rows whose second has none,
  // the others are numbered 1 and 3. `numbered` does the same with the empty places that partiesIn
  // leaves in its text, so both give a party the same number.
  const rows = (report[rolesField(code)] ?? []) as RoleRow[];
  return [
    ...rows.flatMap(({ custUniqueId: uniqueId, custName = '' }, at) =>
      uniqueId ? { uniqueId, name: `${at + 1} ${custName}` } : [],
    ),
    { uniqueId: 'total', name: trStr('合计', 'Total') },
  ];
}

/**
 * Nothing is read yet: each reader is bound to `on` and waits for the facts that gather passes in.
 * A limit without a customer is read with an empty id.
 */
export const readersFor = (on: ReportOn): ReportReader[] =>
  (Object.keys(READ) as ReportPart[]).map((part) => ({
    part,
    title: TITLES[part],
    fields: REPORT_PARTS[part],
    read: (facts) => READ[part](facts, on, on.limit.content.formData.custId ?? ''),
  }));

type Totals = Pick<ReportOn, 'limit' | 'code' | 'amendment'>;

/**
 * An amendment is added up from its rows alone; otherwise the limit itself is needed as well.
 */
export const totalsOf = (rows: CreditReport['limitOverviewList'] = [], { limit, code, amendment }: Totals) =>
  amendment ? getLimitType(rows, code) : getLimitTypeList(rows, [limit], code);

/**
 * Any id or uniqueId that a row brought along is replaced by its position as text, "0" for the
 * first. No rows give an empty list.
 */
const withIds = <R extends object>(rows: readonly R[] = []) =>
  rows.map((row, at) => ({ ...row, id: String(at), uniqueId: String(at) }));

/** The subjects of a suite in thousand yuan; what it doesn't tell stays empty. */
function figuresIn(suite: Suite): YearFigures {
  // Converted once for each suite; the function that is returned looks up its subjects in the
  // result.
  const inOneUnit = inThousands(suite);
  return (subject) => {
    const figure = figureOf(inOneUnit, subject);
    // Empty must not become 0, which would read as a reported figure of nothing.
    return isEmptyValue(figure) ? undefined : roundTo(figure);
  };
}

const DEBTS = released({ collectionName: 'account_receivable', serviceName: 'credit' });

/**
 * The payout mark and the instalments stand beside formData, not in it.
 */
interface Debts extends BusinessDocument<{ custId?: CustomerId }> {
  content: {
    formData: { custId?: CustomerId };
    awaitsPayout?: boolean;
    debt?: readonly Pick<Debt, 'planCollectDate' | 'planCollectAmount' | 'collectedAmount' | 'waivedAmount'>[];
  };
}

/** Whether the customer, and those who stand beside it, pay in time. */
async function overdueOf(facts: Facts, custId: CustomerId): Promise<string[]> {
  // Maps each party to its roles, since one may have several; the keys are the ids for all three
  // lookups.
  const roles = rolesOf(facts.limits);
  const ids = [...roles.keys()];
  const [companies, persons, debts] = await Promise.all([
    facts.companies(ids),
    facts.read<BusinessDocument<{ custName?: string }>>(PERSONS, 'uniqueId', ids),
    facts.read<Debts>(DEBTS, 'custId', ids),
  ]);
  const today = businessDate();
  // One instalment that was due before today and is still open makes the debt late. Due today is
  // not late yet, and debts that await their payout don't count, nor do those without instalments.
  const late = debts.filter(
    ({ content }) =>
      !content.awaitsPayout && content.debt?.some((debt) => debt.planCollectDate < today && openOf(debt) > 0),
  );
  // The name comes from the companies first and then from the persons; an id found in neither has
  // none. One late debt is enough for status 1.
  const standingOf = (id: CustomerId) => ({
    CnName: (companies.get(id) ?? persons.find(({ uniqueId }) => uniqueId === id))?.content.formData.custName,
    content: { formData: { overdueStatus: late.some(({ content }) => content.formData.custId === id) ? 1 : 0 } },
  });
  // A party is listed once however many of the wanted roles it has, but it can appear both as
  // creditor and in `guator` if it has roles of both kinds.
  const having = (...wanted: string[]) =>
    ids.filter((id) => roles.get(id)?.some((role) => wanted.includes(role))).map(standingOf);
  const guator = having(ROLE.guarantor, ROLE.mortgagor, ROLE.pledgor);
  return getOverdueInfo([{ custId, detor: standingOf(custId), creditor: having(ROLE.creditor), guator }]);
}
