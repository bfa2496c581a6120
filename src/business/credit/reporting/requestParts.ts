/** What a credit request is filled with: how its limit is priced and secured, who stands behind it, what each of them owes. */
import { uniq, uniqBy } from 'lodash-es';
import { knownUser } from '@/admin/access/Rbac';
import { demandItems, pathTo } from '@/admin/params';
import type { Company, CustomerId } from '@/business/customers';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { addAmounts, numFormat, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { partiesOf } from '../limits/limits';
import { type LimitDocument, PARTY, PRICED } from '../records';
import { getMajorInfo } from './addendum';
import { dayText, type Facts, LIMITS, NOTHING } from './facts';
import { getRatingTimeList, getThreeRatingInfos } from './figures';
import type { Reader } from './gather';
import { existingIn, rowOf } from './overview';
import { depositIn, kindOfSecurity, UNPRICED } from './parties';
import { type CreditRequest, changeOf, type OverviewRow, withoutCopy } from './records';
import type { RequestedLimit } from './requests';
import { rolesOf } from './roles';

/** What follows from the limit itself, so that a request never asks for other amounts than its limit. */
export function ofLimit(limit: LimitDocument, code: string): FormValues {
  const { uniqueId, content } = limit;
  const { custId, custName, applyId } = content.formData;
  const applyAmt = changeOf(limit.content.formData);
  const existAmt = existingIn(limit);
  const row = {
    id: uniqueId,
    uniqueId,
    sysCreate: true,
    custName,
    existAmt,
    applyAmt,
    totalAmt: addAmounts(existAmt, applyAmt),
  };
  const list = withoutCopy(code) === 'CreditRequestIND' ? 'creditRequstList1' : 'creditRequstList2';
  return {
    limitId: uniqueId,
    custId,
    custName,
    applyId,
    requestedLimit: applyAmt,
    limitAmount: applyAmt,
    [list]: [row],
  };
}

/** What the forms of requests read besides their own fields: the application around the limit, and what was `told` of it. */
export function knownTo(limit: RequestedLimit, limits: readonly RequestedLimit[], salesId: string, told: FormValues) {
  const { custId } = limit.content.formData;
  const {
    applyDate = '',
    groupRatingHistory = [],
    obligorRatingHistory = [],
    limitOverviewList = [],
  } = told as CreditRequest;
  return {
    salesId,
    applyDate,
    custId,
    limitId: limit.uniqueId,
    requestId: limit.request?.uniqueId,
    currentIndex: limits.indexOf(limit),
    custIdList: uniq(limits.map(({ content }) => content.formData.custId)),
    creditorIdList: uniq(limits.flatMap(({ content }) => content.formData.creditor ?? [])),
    customerIds: [...rolesOf(limits).keys()],
    groupRatingHistory,
    obligorRatingHistory,
    roleInfoList: obligorRatingHistory,
    limitOverviewList,
  };
}

/** All readers of the request on one limit. They are asked about all limits of the application. */
export function requestReaders(limit: LimitDocument): Reader[] {
  const { custId = '' } = limit.content.formData;
  return [
    { title: trStr('价格与担保', 'Price and security'), read: getLimitInfo },
    {
      title: trStr('评级', 'Ratings'),
      read: async (facts) => ({ ...(await getRoleInfoList(facts, limit)), ...(await getGroupInfoList(facts, custId)) }),
    },
    {
      title: trStr('额度总览', 'Limits at a glance'),
      async read(facts) {
        const { existLimit, existLimitTime, limitOverviewList } = await getOverViewList(facts);
        const at = facts.limits.indexOf(limit);
        return { limitOverviewList, obligor: existLimit[at], ifExisting: existLimitTime[at] };
      },
    },
    {
      title: trStr('集团', 'Group'),
      read: async (facts) => ({ groupCustInfo: await getGroupCustInfo(facts, custId) }),
    },
    {
      title: trStr('重大事项', 'Major events'),
      read: async (facts) => ({ majorInfo: (await getMajorInfo(facts, [custId], '诉讼记录'))[0] }),
    },
    {
      title: trStr('销量', 'Sales'),
      read: async (facts) => ({ fulfillmentRatio: await getSellvolume(facts, custId) }),
    },
  ];
}

const COPIES = { collectionName: 'limit_quotation_collection', serviceName: 'rent' };

/** Of several priced limits the last one tells price and return, in all requests of the application. */
export async function getLimitInfo(facts: Facts): Promise<FormValues> {
  const { limits } = facts;
  const quotations = await facts.readBy(
    COPIES,
    'limitUniqueId',
    limits.map(({ uniqueId }) => uniqueId),
  );
  const percent = (value: unknown) => (isEmptyValue(value) ? NOTHING : `${numFormat(value, 2)}%`);
  let [currentROE, customerInterestRate] = [UNPRICED, UNPRICED];
  const kinds: string[] = [];
  for (const { uniqueId, commitId, content } of limits) {
    const { pricingUniqueId, limitType, relationWithQuorlen, roe, guarantees = [] } = content.formData;
    if (pricingUniqueId && limitType === PRICED && ![relationWithQuorlen].flat().includes('0')) {
      currentROE = percent(roe);
      const ofThis = quotations[uniqueId] ?? [];
      // An addition goes on with the price that its limit has, until it gets another one.
      const quotation =
        ofThis.findLast((one) => one.content.formData.limitCommitId === commitId) ??
        ofThis.findLast((one) => one.content.formData.pricingUniqueId === pricingUniqueId);
      if (quotation) customerInterestRate = percent(quotation.content.formData.annualInterestRate);
      kinds.push(...depositIn(quotation?.content.formData));
    }
    kinds.push(...guarantees.map(kindOfSecurity));
  }
  return { currentROE, customerInterestRate, otherCollateral: uniq(kinds).join() };
}

const ROLES = ['债务人', '债权人', '担保人'] as const;

/** Ratings side by side, the newest behind the others: their columns are called by the months of the ratings. */
async function ratedRows(facts: Facts, parties: readonly ({ id: CustomerId } & FormValues)[]) {
  const ratings = await getThreeRatingInfos(
    facts,
    parties.map(({ id }) => id),
  );
  return parties.map((party, at) => {
    const [ratingHistory3, ratingHistory2, ratingHistory1] = ratings[at] ?? [];
    return { uniqueId: party.id, sysCreate: true, ...party, ratingHistory1, ratingHistory2, ratingHistory3 };
  });
}

/** How the parties of a limit were rated. */
export async function getRoleInfoList(facts: Facts, limit: LimitDocument): Promise<FormValues> {
  const { custId = '', creditor = [] } = limit.content.formData;
  const roles = partiesOf([limit]).map(({ custId: id, custRole }) => {
    return { id, role: [PARTY.own, PARTY.shares].includes(custRole as never) ? ROLES[0] : ROLES[2] };
  });
  const parties = [...roles, ...creditor.map((id) => ({ id, role: ROLES[1] }))];
  const companies = await facts.companies(parties.map(({ id }) => id));
  const rated = uniqBy(parties, 'id').filter(({ id }) => companies.has(id));
  const inOrder = ROLES.flatMap((role) => rated.filter((one) => one.role === role));
  const named = inOrder.map((one) => ({ ...one, custName: companies.get(one.id)?.content.formData.custName }));
  const [obligorRatingHistory, obligorTimeList] = await Promise.all([
    ratedRows(facts, named),
    getRatingTimeList(facts, custId),
  ]);
  return { obligorRatingHistory, obligorTimeList };
}

const groupOf = async (facts: Facts, id: CustomerId): Promise<{ id: CustomerId; group: Company } | undefined> => {
  const { isBelongToGroup, groupCustsId } = (await facts.companies([id])).get(id)?.content.formData ?? {};
  if (isBelongToGroup !== '1' || !groupCustsId) return undefined;
  const group = (await facts.companies([groupCustsId])).get(groupCustsId);
  return group && { id: groupCustsId, group: group.content.formData };
};

export async function getGroupInfoList(facts: Facts, custId: CustomerId): Promise<FormValues> {
  const found = await groupOf(facts, custId);
  if (!found) return { groupRatingHistory: [], groupTimeList: [] };
  const { id, group } = found;
  const [groupRatingHistory, groupTimeList] = await Promise.all([
    ratedRows(facts, [{ id, custName: group.custName }]),
    getRatingTimeList(facts, id),
  ]);
  return { groupRatingHistory, groupTimeList };
}

const [NEW, EXISTING] = ['1', '2'];

/**
 * What all parties of an application owe and guarantee, and since when their customers have had limits. Each row tells of
 * one limit; what a customer has besides stands in its first one. Guarantors owe the same money once more, so it isn't
 * counted again.
 */
export async function getOverViewList(facts: Facts) {
  const { limits } = facts;
  const ids = limits.map(({ uniqueId }) => uniqueId);
  const customers = limits.map(({ content }) => content.formData.custId);
  const inForce = await facts.readBy<LimitDocument>(LIMITS, 'custId', customers);
  const companies = await facts.companies(customers);
  const limitOverviewList = limits.flatMap((limit, at): OverviewRow[] => {
    const { custId = '', custName, guarantees = [] } = limit.content.formData;
    const isFirst = customers.indexOf(custId) === at;
    const others = isFirst ? (inForce[custId] ?? []).filter(({ uniqueId }) => !ids.includes(uniqueId)) : [];
    const limitChange = changeOf(limit.content.formData);
    const row = (id: CustomerId, existingLimits: number, more: OverviewRow): OverviewRow => {
      const amounts = { existingLimits, limitChange, newLimits: addAmounts(existingLimits, limitChange) };
      return { ...rowOf(limit.uniqueId, id), ...amounts, ...more };
    };
    const existing = existingIn(limit);
    const all = addAmounts(
      existing,
      sumOf(others, ({ content }) => content.formData.totalLimitAmount),
    );
    const bu = companies.get(custId)?.content.formData.businessUnit as string | undefined;
    const guarantors = uniqBy(guarantees, 'guarantorId').flatMap(({ guarantorId, guarantorName }) =>
      guarantorId ? row(guarantorId, existing, { custName: guarantorName, limitType: 'G', isObligor: '1' }) : [],
    );
    return [row(custId, all, { custName, limitType: 'F', bu }), ...guarantors];
  });
  const since = customers.map((id = '') => {
    const approved = (inForce[id] ?? []).flatMap(({ content }) => content.formData.applyDate || []);
    return { isKnown: Boolean(inForce[id]?.length), first: approved.sort()[0] };
  });
  return {
    limitOverviewList,
    existLimit: since.map(({ isKnown }) => (isKnown ? EXISTING : NEW)),
    existLimitTime: since.map(({ first }) => (first ? dayText(first) : '')),
  };
}

/** What the account manager begins to describe the customer's group with. */
export async function getGroupCustInfo(facts: Facts, custId: CustomerId): Promise<string> {
  const found = await groupOf(facts, custId);
  if (!found) return '';
  const { custName = '', registraDate = '', registeredCapital, businessScope = '', location } = found.group;
  const lines = [
    `集团名称：${custName}`,
    `成立时间：${registraDate}`,
    `注册资本：${numFormat(registeredCapital, 2)}万元`,
    `核心业务：${businessScope}`,
    `地理位置：${getAllName(await demandItems('home'), location)}`,
    '承租人的贡献：',
  ];
  return lines.join('，\n');
}

/** "江苏省/南京市"; a code that no region has stays as it is. */
const getAllName = (regions: Parameters<typeof pathTo>[0], code = ''): string =>
  pathTo(regions, code)
    .map(({ shortName }) => shortName)
    .join('/') || code;

const SALES = { collectionName: 'customer_sellvolume_info', serviceName: 'credit' };

/** The years in which the customer sold for the firm. The request calls target what the customer's record calls volume. */
export async function getSellvolume(facts: Facts, custId: CustomerId): Promise<FormValues[]> {
  const years = await facts.read(SALES, 'customerId', [custId]);
  return years.map(({ id, uniqueId, content: { formData } }) => {
    const { bu = '', age = '', sellVolume = '', sellTarget = '', performance = '' } = formData;
    const figures = { targetValue: sellVolume, salesValue: sellTarget, completion: performance };
    return { id, uniqueId, bu, fiscalYear: age, ...figures, isGetValue: '1' };
  });
}

const VISITS = { collectionName: 'site_visits_record', serviceName: 'archive' };

interface Visit {
  visitDate?: string;
  sceneVisitLog?: string;
  sell?: string;
  visitor?: string;
  contactjob?: string;
  visitorList?: readonly { visitor?: string; visitorJob?: string }[];
}

/** What a visit brings into the request: when it was, who talked, and what was said. */
export async function changeVisitRecord(id: string): Promise<FormValues> {
  const found = await strict.getDocumentById<BusinessDocument<Visit>>({ ...VISITS, id });
  const { visitDate, sceneVisitLog, sell, visitor, contactjob, visitorList } = found?.content.formData ?? {};
  const customers = visitorList ?? [{ visitor, visitorJob: contactjob }];
  return {
    meetingDate: visitDate,
    VorbParticipant: sell && (await knownUser(sell))?.name,
    customerNameAndPosition: customers.map((one) => [one.visitor, one.visitorJob].filter(Boolean).join(' ')).join('，'),
    issue: sceneVisitLog,
  };
}
