/** What pages and checks ask about the limits of an application. */
import { type Company, type CustomerId, displayName, releasedParties, releasedParty } from '@/business/customers';
import { type BusinessDocument, released, strict, where, whereForm } from '@/core/documents';
import { sumOf } from '@/core/money';
import { documentsOf } from '@/lists/query/documents';
import type { UnitPlace } from '@/workflow/records';
import {
  AMENDMENT,
  type Amendment,
  amendedTerms,
  FLOW,
  LIMIT,
  type Limit,
  type LimitDocument,
  PARTY,
  type Party,
} from '../records';
import { partiesOf } from './limitParties';

export { partiesOf };

/** The limits themselves, or their amendments. */
type Place = typeof LIMIT | typeof AMENDMENT;

/** In the order of their creation, as messages and later lists count them. */
export const limitsOf = (applyId: string, onlyReleased = false, place: Place = LIMIT): Promise<LimitDocument[]> =>
  strict.getDocumentsByCondition({
    payLoad: {
      ...(onlyReleased ? released(place) : place),
      searchFactors: whereForm({ applyId }),
      sortFactors: [{ field: ['createdTime'], direction: 'ascend' }],
    },
  });

/** The limits of an application as it leaves them: an amendment holds what its limit becomes. */
export async function limitsAfter(applyId: string, procDefId: string): Promise<LimitDocument[]> {
  const limits = await limitsOf(applyId);
  if (procDefId !== FLOW.amendment) return limits;
  const amendments = await limitsOf(applyId, false, AMENDMENT);
  return amendments.flatMap(({ content: { formData } }) => {
    const amendment = formData as Amendment;
    const { limitCreditUniqueId, totalLimitAmountAfter, guaranteesAfter } = amendment;
    const limit = limits.find(({ uniqueId }) => uniqueId === limitCreditUniqueId);
    if (!limit) return [];
    const amended = {
      ...limit.content.formData,
      ...amendedTerms(amendment),
      totalLimitAmount: totalLimitAmountAfter,
      guarantees: guaranteesAfter,
    };
    return { ...limit, content: { ...limit.content, formData: amended } };
  });
}

/** As they stood when a step that has ended was last saved. */
export async function limitsAtStep(applyId: string, unit: UnitPlace, place: Place = LIMIT): Promise<LimitDocument[]> {
  const limits = await documentsOf({ list: { props: unit }, condition: { applyId }, ...place });
  return (limits.toReversed() as LimitDocument[]).toSorted((one, other) =>
    (one.createdTime ?? '').localeCompare(other.createdTime ?? ''),
  );
}

/** These limits as they are in force. */
export const limitsInForce = async (ids: readonly string[]): Promise<LimitDocument[]> =>
  ids.length
    ? strict.getDocumentsByCondition({
        payLoad: { ...released(LIMIT), searchFactors: where({ uniqueId: ids }, 'in') },
      })
    : [];

/** Parties with the numbers that people know them by. */
export async function withNumbers(parties: readonly Party[]): Promise<Party[]> {
  if (!parties.length) return [];
  const found = await releasedParties(where({ uniqueId: parties.map(({ custId }) => custId) }, 'in'));
  const numbers = new Map(found.map(({ uniqueId, content }) => [uniqueId, content.formData.custId]));
  return parties.map((party) => ({ ...party, custCode: party.custCode ?? numbers.get(party.custId) }));
}

const HOSPITAL = '05';

/** By these words later steps choose the templates of requests and reports. */
function propertyOf({ custProperty, businessUnit, transportationSubtype }: Company): string {
  if (custProperty?.includes(HOSPITAL)) return 'Hospitals';
  return businessUnit === '4' && String(transportationSubtype) === '0' ? 'bus' : '';
}

/** What the later steps of a process read about its limits. */
export async function toldToProcess(limits: readonly LimitDocument[]) {
  const before = await limitsInForce(limits.map(({ uniqueId }) => uniqueId));
  const knownBefore: readonly CustomerId[] = partiesOf(before).map(({ custId }) => custId);
  const parties = (await withNumbers(partiesOf(limits))).map((party) => ({
    ...party,
    addState: knownBefore.includes(party.custId) ? '0' : '1',
  }));
  const idsOf = (...roles: string[]) =>
    parties.filter(({ custRole }) => roles.includes(custRole)).map(({ custId }) => custId);
  const [main = ''] = idsOf(PARTY.own);
  const customer = (main && (await releasedParty('BP', main))) || {};
  const total = sumOf(limits, ({ content }: BusinessDocument<Limit>) => content.formData.totalLimitAmount);
  return {
    totalCreditAmount: total,
    applyAmtTotal: total,
    custId: main,
    custName: customer.custName ?? limits[0]?.content.formData.custName,
    custEnName: customer.custEnglishName ?? displayName(customer),
    businessUnit: customer.businessUnit,
    custClassify: customer.custClassify,
    custProperty: propertyOf(customer),
    mainCustId: JSON.stringify(idsOf(PARTY.own)),
    debtorId: JSON.stringify(idsOf(PARTY.own, PARTY.shares)),
    custIdList: idsOf(PARTY.own, PARTY.shares).join(','),
    guarantorId: JSON.stringify(idsOf(PARTY.guarantor, PARTY.mortgagor, PARTY.pledgor)),
    involvedCustomer: JSON.stringify(parties.map(({ custId }) => custId)),
    customerList: parties,
    customerListAdd: parties.filter(({ addState }) => addState === '1'),
  };
}
