/** What stands in the way of an application: numbers of large groups, and ratings of the customers of its limits. */
import { orderBy, uniqBy } from 'lodash-es';
import { COMPANY, type CustomerId, releasedParty } from '@/business/customers';
import type { Rating } from '@/business/ratings';
import { type BusinessDocument, released, strict } from '@/core/documents';
import { customerNameHere } from '@/core/lookups';
import { compareAmounts, numFormat, readAmount } from '@/core/money';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { type LimitDocument, PARTY, type Party, RATING } from '../records';
import { partiesOf } from './limits';

/**
 * Both languages travel together, and undefined in place of a pair means that nothing stands in
 * the way.
 */
type Refusal = readonly [chinese: string, english: string];

/** Groups that owe the firm more need a number in the customer master system. */
const WITHOUT_NUMBER = 4_000_000;

/** The companies that have a limit, share it or guarantee it. Persons have neither ratings nor numbers. */
function companiesOf(limits: readonly LimitDocument[]): Party[] {
  // Persons have to go before `partiesOf` runs, since its result no longer tells the type of a
  // guarantor. The limits are copied down to `formData`, so the caller's stay as they are.
  const withoutPersons = limits.map((limit) => {
    const { formData } = limit.content;
    const guarantees = formData.guarantees?.filter(({ guarantorType }) => guarantorType === 'BP');
    return { ...limit, content: { ...limit.content, formData: { ...formData, guarantees } } };
  });
  // `partiesOf` keeps one role for each customer, the lowest, and the filter sees only that one.
  // Mortgagors and pledgors are left out.
  const rated: readonly string[] = [PARTY.own, PARTY.shares, PARTY.guarantor];
  return partiesOf(withoutPersons).filter(({ custRole }) => rated.includes(custRole));
}

interface GroupMember {
  custName?: string;
  groupTotalLimit?: number | string;
  NurelNo?: string;
}

/**
 * Exactly 4,000,000 still needs no number, 4,000,000.01 does. An empty number counts as none.
 */
const lacksNumber = ({ groupTotalLimit, NurelNo }: GroupMember) =>
  compareAmounts(groupTotalLimit, WITHOUT_NUMBER) > 0 && !NurelNo;

export async function checkNurelNo(limits: readonly LimitDocument[]): Promise<Refusal | undefined> {
  // A set, because the same company can turn up in the groups of several customers and is to be
  // named once.
  const lacking = new Set<string>();
  for (const { custId } of companiesOf(limits)) {
    const customer = await releasedParty('BP', custId);
    // A customer without a released record is passed over and raises no objection here.
    if (!customer) continue;
    const group = await strict.getDocumentsBySqlCodeAndNotPage<GroupMember>(
      storedQuery(released(COMPANY), 'realControlPersonGroupLimit', { custId }),
    );
    for (const member of group) if (member.custName && lacksNumber(member)) lacking.add(member.custName);
    // A person who controls the group has no number.
    const controller = customer.realControlPersonId
      ? await releasedParty('BP', customer.realControlPersonId)
      : undefined;
    // The controller is judged by the total in the group's first row, but by a number of its own:
    // the later `NurelNo` replaces the row's.
    if (controller?.custName && lacksNumber({ ...group[0], NurelNo: controller.NurelNo })) {
      lacking.add(controller.custName);
    }
  }
  if (!lacking.size) return undefined;
  const names = await Promise.all([...lacking].map(customerNameHere));
  return [
    `${names.join('、')}缺少Nurel No.，请在企业客户基本信息中维护Nurel No.再提交！`,
    `No Nurel No. yet: ${names.join(', ')}. Please enter it in the company's basic information before you submit!`,
  ];
}

/**
 * Holds all that `ratingObstacle` needs, which therefore sends no requests itself. Without
 * `rating`, none with a result was found.
 */
export interface RatedParty extends Pick<Party, 'custName' | 'custRole'> {
  rating?: Rating;
  /** What the firm has granted the customer, or what it stands in for. */
  totalAmount?: number;
}

/** The first limit whose customers aren't rated as they have to be refuses; messages count the limits from 1. */
export async function checkLimitRatings(limits: readonly LimitDocument[]): Promise<Refusal | undefined> {
  // Limits are judged one by one, and the first refusal ends the loop before later ones are looked
  // up.
  for (const [at, limit] of limits.entries()) {
    const parties = await Promise.all(companiesOf([limit]).map((party) => ratedParty(party, limit)));
    // `at` counts from 0, so the second of three limits is told as 2, and an only one goes without
    // a number.
    const refusal = ratingObstacle(parties, limits.length > 1 ? at + 1 : undefined);
    if (refusal) return refusal;
  }
  return undefined;
}

async function ratedParty({ custId, custRole, custName = '' }: Party, limit: LimitDocument): Promise<RatedParty> {
  const [name, rating, total] = await Promise.all([
    customerNameHere(custName),
    ratingOf(custId, limit.content.formData.applyId),
    strict.getDocumentBySqlCode<{ totalAmount?: number }>(
      storedQuery(released(COMPANY), 'RatingReport-getRequestedLimit', { uniqueId: custId }),
    ),
  ]);
  return { custRole, custName: name, rating, totalAmount: total?.totalAmount };
}

/** The one that was made for the application, else the newest that is approved. */
async function ratingOf(custId: CustomerId, applyId: string | undefined): Promise<Rating | undefined> {
  const read = (place: { collectionName: string; serviceName: string }, condition: object) =>
    strict.getDocuments({ ...place, condition });
  const customerUniqueId = custId;
  // The application's own rating is not read from the released ones, so it counts before its
  // release. Without an application there is none to look for.
  const own = applyId ? await read(RATING, { customerUniqueId, applyId }) : [];
  const approved = await read(released(RATING), { customerUniqueId });
  // Who is rated twice on a day has the later rating.
  const newest = (found: readonly BusinessDocument<Rating>[]) =>
    orderBy(
      found.filter(({ content }) => content.formData.ratingResult),
      [({ content }) => content.formData.ratingDate ?? '', 'createdTime'],
      ['desc', 'desc'],
    )[0]?.content.formData;
  // A rating for the application wins even over a newer approved one. If it has no result yet,
  // `newest` has dropped it and the approved one steps in.
  return newest(own) ?? newest(approved);
}

const NOT_RATED = 'NR';

/** `number` is the limit's, where the application has several. */
export function ratingObstacle(parties: readonly RatedParty[], number?: number): Refusal | undefined {
  // Happens, for instance, while no customer is chosen and only persons guarantee the limit.
  if (!parties.length) return undefined;
  const limit = number ? `额度${number}` : '额度';
  const inLimit = number ? `limit ${number}` : 'the limit';
  if (!parties.some(({ custRole }) => custRole === PARTY.own)) {
    return [`请先为${limit}选择客户`, `Please choose the customer of ${inLimit} first`];
  }
  const rated = parties.filter(({ rating }) => rating);
  const withNames = uniqBy(rated, 'custName').filter(({ custName }) => custName);
  const ratedNames = withNames.map(({ custName }) => custName);
  // Equal amounts are enough. A party without a name can't cover the limit.
  const isCovered = ({ custName, rating, totalAmount }: RatedParty) =>
    custName && readAmount(rating?.requestedLimit) >= readAmount(totalAmount);
  // One covering rating is enough: with 3,000,000 rated against 5,000,000 granted, and 2,000,000
  // against 2,000,000, the second lets the limit pass. Where nobody is rated yet, the next check
  // refuses instead.
  if (rated.length && !rated.some(isCovered)) {
    const amounts = withNames.map(({ custName, rating, totalAmount }) => ({
      custName,
      rated: numFormat(readAmount(rating?.requestedLimit)),
      total: numFormat(readAmount(totalAmount)),
    }));
    const chinese = amounts.map(({ custName, rated, total }) => `${custName}（评级${rated}，授信${total}）`);
    const english = amounts.map(({ custName, rated, total }) => `${custName} (rated for ${rated}, granted ${total})`);
    return [
      `${limit}${number ? '相关' : ''}客户的rating的request limit都小于授信总额：${chinese.join('、')}，请重新发起rating流程`,
      `No customer of ${inLimit} has a rating whose request limit covers its total credit: ${english.join(', ')}. Please have them rated again`,
    ];
  }
  const names = uniqBy(parties, 'custName').flatMap(({ custName, rating }) => (rating || !custName ? [] : custName));
  // Counts decide here, not names: with three parties and two ratings the limit is refused, even
  // if one of the two covers it.
  if (rated.length < parties.length) {
    return [
      number
        ? `请为额度${number}'${names.join('、')}'发起rating流程，并在rating完成后重新查看每个额度`
        : `请为'${names.join('、')}'发起rating流程,并在rating完成后重新查看额度`,
      `Please start the rating of '${names.join(', ')}' (${inLimit}), and look at the limits again once it is done`,
    ];
  }
  // By now each party has a rating and there is at least one, so `every` doesn't run on an empty
  // list. A single result other than NR lets the limit pass.
  if (rated.every(({ rating }) => rating?.ratingResult === NOT_RATED)) {
    return [
      `请确保${number ? `额度${number}的` : ''}授信客户中至少有一个非NR的评级：${ratedNames.join('、')}`,
      `At least one customer of ${inLimit} needs a rating other than NR: ${ratedNames.join(', ')}`,
    ];
  }
  return undefined;
}
