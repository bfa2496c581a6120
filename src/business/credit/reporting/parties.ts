/** Who stands behind a limit: owners, the person in control with what he owns, guarantors, creditors. */
import { uniq, uniqBy } from 'lodash-es';
import { demandItems } from '@/admin/params';
import type { Company, CustomerId } from '@/business/customers';
import { type BusinessDocument, type FormValues, released } from '@/core/documents';
import { multiply, readAmount, sumOf } from '@/core/money';
import type { Guarantee, LimitDocument } from '../records';
import { COMPANIES, dayText, type Facts, LIMITS, NOTHING, PERSONS, textOf, titleIn } from './facts';

/**
 * Read in two ways: getShareholderInfo takes the released records by customerUniqueId,
 * getOwnersInfoByUniqueId the collection as it stands by customerId.
 */
const SHAREHOLDERS = { collectionName: 'customer_shareholder_info', serviceName: 'customer' };
const ASSETS = { collectionName: 'customer_assets_info', serviceName: 'customer' };

/**
 * Ids may be missing. The functions that return lists answer with one entry for each id, in the
 * same order, so results can be matched by position.
 */
type Ids = readonly (CustomerId | undefined)[];

/** What the first limit is good for, in words. */
export async function typeOfContract({ limits }: Facts): Promise<string> {
  // Only the first limit counts. Several types are joined by commas, and no types at all give
  // NOTHING.
  const codes = limits[0]?.content.formData.businessType ?? [];
  const items = await demandItems('limitBusiness');
  return codes.map((code) => titleIn(items, code)).join() || NOTHING;
}

/**
 * An empty name is passed over just like a missing one, and so is a missing company.
 */
export const englishNameOf = ({ custEnglishName, custName }: Company = {}): string =>
  custEnglishName || custName || NOTHING;

/** English names, each with the customer it belongs to. */
export async function getcustNames(facts: Facts, ids: Ids): Promise<Map<CustomerId, string>> {
  // Customers that were not found have no entry in the map.
  const companies = await facts.companies(ids);
  return new Map([...companies].map(([id, { content }]) => [id, englishNameOf(content.formData)]));
}

/** Since when a group has limits, or "New". */
export async function getGroupAndNew(facts: Facts, customer: Company | undefined): Promise<string> {
  const controller = customer?.realControlPersonId;
  if (!controller) return 'New';
  // The group is made up of the companies under the same controller.
  const group = await facts.read(COMPANIES, 'realControlPersonId', [controller]);
  if (!group.length) return 'New';
  // Limits that the controller holds under his own id count as well.
  const limits = await facts.read(LIMITS, 'custId', [...group.map(({ uniqueId }) => uniqueId), controller]);
  // Limits without an approval date drop out. The sort compares text, so the first is the earliest
  // only while dates are written year first and with equal length.
  const [first] = limits.flatMap(({ content }) => (content.formData.reportApproveDate as string) || []).sort();
  return first ? dayText(first) : 'New';
}

/** Owners with their shares; amounts are thousands on the report, ten thousands at the customer. */
export async function getShareholderInfo(facts: Facts, ids: Ids) {
  const [owners, companies] = await Promise.all([
    facts.readBy(released(SHAREHOLDERS), 'customerUniqueId', ids),
    facts.companies(ids),
  ]);
  // A customer without owners yields an empty list, which keeps the positions in step with ids.
  // Row ids start at 0 for each customer. Capital is multiplied by ten: 500 ten thousands become
  // 5000 thousands.
  return ids.map((customer = '') =>
    (owners[customer] ?? []).map(({ content: { formData } }, id) => ({
      id,
      custName: companies.get(customer)?.content.formData.custName,
      investorType: formData.investorType,
      custShareholderName: formData.custShareholderName,
      shareholdingRatio: formData.shareholdingRatio,
      receivableCapital: multiply(formData.receivableCapital ?? 0, 10),
    })),
  );
}

/** "石磊:55%,…" for each customer, as its record says just now. */
export async function getOwnersInfoByUniqueId(facts: Facts, ids: Ids): Promise<string[]> {
  const owners = await facts.readBy(SHAREHOLDERS, 'customerId', ids);
  // A customer without owners gives an empty text, not a gap.
  return ids.map((id = '') =>
    (owners[id] ?? [])
      .map(({ content: { formData } }) => `${formData.custShareholderName}:${formData.shareholdingRatio}%`)
      .join(),
  );
}

/** What the person in control of each customer owns. */
export async function getActualController(facts: Facts, ids: Ids) {
  const companies = await facts.companies(ids);
  const controllerOf = (id = '') => companies.get(id)?.content.formData.realControlPersonId;
  // Stays parallel to ids, with undefined where the company or its controller is unknown; the
  // result below relies on that order.
  const controllers = ids.map(controllerOf);
  const [persons, assets] = await Promise.all([
    facts.read(PERSONS, 'uniqueId', controllers),
    facts.readBy(ASSETS, 'customerUniqueId', controllers),
  ]);
  return controllers.map((controller = '') => {
    const person = persons.find(({ uniqueId }) => uniqueId === controller);
    // Without a record of the person there is no name to put as owner, so his assets are left out
    // too.
    if (!person) return [];
    return (assets[controller] ?? []).map(({ uniqueId: propertyId, content: { formData } }, id) => {
      // These four, joined with the controller's id, make up judge, so equal assets of two
      // controllers still give different texts.
      const { officeAdd, assetType, location, mortgageAndPledge } = formData;
      return {
        id,
        propertyId,
        judge: [officeAdd, assetType, location, mortgageAndPledge, controller].join(),
        owner: person.content.formData.custName,
        address: officeAdd,
        personalAssets: assetType,
        area: location,
        mortgaged: mortgageAndPledge,
      };
    });
  });
}

/**
 * The values of custClassify that count as public. They are text, which is why isPublic converts
 * before comparing.
 */
const GOVERNMENT = ['1', '3', '4'];

/** Whether public bodies owe the limits, all of them, none, or limit by limit. */
export async function getCompanyNature(facts: Facts): Promise<string> {
  // One list for each limit: its own customer, then those who share it, as far as they have an id.
  const obligors = facts.limits.map(({ content: { formData } }) => [
    formData.custId,
    ...(formData.shareCustomers ?? []).flatMap(({ custId }) => custId ?? []),
  ]);
  const companies = await facts.companies(obligors.flat());
  // A company that was not found counts as not public.
  const isPublic = (id = '') => GOVERNMENT.includes(String(companies.get(id)?.content.formData.custClassify));
  const government = 'Government Entity';
  const others = 'Non-government Entity';
  // A limit has a nature only if its obligors agree; one with both public and other obligors gets
  // undefined.
  const natures = obligors.map((ids) => (ids.every(isPublic) ? government : ids.some(isPublic) ? undefined : others));
  // The length is checked because every is true for an empty list; no limits at all therefore end
  // up as others.
  if (natures.length && natures.every((one) => one === government)) return government;
  if (!natures.includes(government)) return others;
  // Reached when some limits are wholly public and some are not. If X is public and Y is not, the
  // text is "X:Government Entity,Y:Non-government Entity"; a limit with mixed obligors is not
  // listed.
  return natures
    .flatMap((nature, at) => (nature ? `${facts.limits[at]?.content.formData.custName}:${nature}` : []))
    .join();
}

export async function getApplication(facts: Facts, isNew: boolean) {
  // Only the first limit is asked for its introducer; if that company isn't found, the name
  // becomes NOTHING.
  const introducer = facts.limits[0]?.content.formData.introducerId;
  const companies = await facts.companies([introducer]);
  return {
    application: isNew ? '1' : '2',
    introducerEnName: englishNameOf(companies.get(introducer ?? '')?.content.formData),
  };
}

const guaranteesIn = ({ content }: LimitDocument): readonly Guarantee[] => content.formData.guarantees ?? [];

const isPersonal = ({ guaranteeType, guarantorType }: Guarantee) =>
  String(guaranteeType) === '1' && guarantorType === 'person';
/**
 * Takes in each guarantee of type 1 whose guarantor isn't 'person', including those with no
 * guarantorType, for which kindOnReport gives a blank.
 */
const isCorporate = (one: Guarantee) => String(one.guaranteeType) === '1' && !isPersonal(one);

/**
 * Types 2 and 3 both become 4. Type 1 becomes 1 for a person and 2 for 'BP'; whatever remains is
 * left blank.
 */
function kindOnReport({ guaranteeType, guarantorType }: Guarantee): number | '' {
  if (['2', '3'].includes(String(guaranteeType))) return 4;
  if (String(guaranteeType) !== '1') return '';
  return guarantorType === 'person' ? 1 : guarantorType === 'BP' ? 2 : '';
}

/** How reports number the kinds of security. */
export const getGuarantorInfo = ({ limits }: Pick<Facts, 'limits'>) =>
  limits.map((limit) =>
    guaranteesIn(limit).map((one) => ({
      guaranteeType: kindOnReport(one),
      guaranteeProvidedBy: one.guarantorName,
    })),
  );

const VEHICLE = '2';

/** The conditions that the firm usually sets; what the limit's security asks for is ticked. */
export const getFKCondition = ({ limits }: Pick<Facts, 'limits'>) =>
  limits.map((limit) => {
    const all = guaranteesIn(limit);
    // Builds the row for one kind of guarantee. Guarantors A and B with ids a and b give
    // "Corporate Guarantee from A,B" and the idItem "a,b,", with a comma after each id. With no
    // guarantors the row is still there, but not ticked.
    const given = (id: number, by: string, rows: readonly Guarantee[]) => {
      const conditions = `${by} from ${rows.map(({ guarantorName }) => guarantorName).join()}`;
      const idItem = rows.map(({ guarantorId }) => `${guarantorId},`).join('');
      return { id, select: rows.length > 0, conditions, res: 1, info: conditions, idItem };
    };
    const forfaiting = 'company to enter with-recourse forfaiting agreement';
    // Without an asset type, one security of the given type is enough; with it, both must match in
    // the same entry.
    const has = (type: string, asset?: string) =>
      all.some((one) => String(one.guaranteeType) === type && (!asset || String(one.assetsType) === asset));
    // The list has the same seven rows for each limit. Rows 3, 6 and 7 start unticked whatever the
    // security is; the others follow from it.
    return [
      given(1, 'Personal Guarantee(s)', all.filter(isPersonal)),
      given(2, 'Corporate Guarantee', all.filter(isCorporate)),
      { id: 3, select: false, conditions: forfaiting, res: 3, info: forfaiting },
      { id: 4, select: has('3'), conditions: 'Asset pledge' },
      { id: 5, select: has('2', VEHICLE), conditions: 'Vehicle mortgage registration' },
      { id: 6, select: false, conditions: 'Asset mortgage registration' },
      { id: 7, select: false, conditions: 'GPS devices to be installed on underlying vehicles by QWNT' },
    ];
  });

const QUOTATIONS = { collectionName: 'quotation_collection', serviceName: 'rent' };

/**
 * Takes the place of the yearly rate when the first limit's pricing code leads to no quotation.
 */
export const UNPRICED = 'Subject to standardized pricing or approval';

const quotationOf = async (facts: Facts): Promise<FormValues | undefined> =>
  (await facts.read(QUOTATIONS, 'quotationCode', [facts.limits[0]?.content.formData.pricingCode]))[0]?.content.formData;

export async function getYearRate(facts: Facts): Promise<string> {
  const quotation = await quotationOf(facts);
  // The rate is already in percent and is only rounded: 5.5 becomes "5.50%".
  return quotation ? `${readAmount(quotation.annualInterestRate).toFixed(2)}%` : UNPRICED;
}

/** A guarantee of a company, of a person, or something else. */
export function kindOfSecurity({ guaranteeType, guarantorType }: Guarantee): string {
  // Within type 1 whatever isn't 'BP' counts as personal, even without a guarantorType, whereas
  // isPersonal asks for 'person'.
  if (String(guaranteeType) !== '1') return 'others';
  return guarantorType === 'BP' ? 'CG' : 'PG';
}

/** A quotation with a margin secures the limit by it; one without an amount is none. */
export const depositIn = (quotation: FormValues | undefined): string[] =>
  sumOf(quotation?.marginList as FormValues[] | undefined, 'marginCollectAmount') ? ['Deposit'] : [];

/** "CG,PG,Deposit": what secures the limits, each kind once. */
export async function getInitialIPP(facts: Facts): Promise<string> {
  const kinds = facts.limits.flatMap(guaranteesIn).map(kindOfSecurity);
  // The quotation is read only if the first limit has limitType '0'; otherwise no deposit can
  // appear.
  const isPriced = facts.limits[0]?.content.formData.limitType === '0';
  // Kinds keep the order of their first appearance, with the deposit last: PG, CG, PG and a margin
  // give "PG,CG,Deposit".
  return uniq([...kinds, ...depositIn(isPriced ? await quotationOf(facts) : undefined)]).join();
}

interface Leasing {
  VorbPayment1?: string;
  VorbPayment2?: string;
  VorbPayment1Id?: CustomerId;
  VorbPayment2Id?: CustomerId;
}

/** To whom the money goes: the two payees of a leasing entity, and the creditors of the limits. */
export async function getVorb(facts: Facts, leasing: Leasing = {}) {
  const payees = [
    { id: leasing.VorbPayment1Id, name: leasing.VorbPayment1 },
    { id: leasing.VorbPayment2Id, name: leasing.VorbPayment2 },
  ];
  const creditors = facts.limits.flatMap(({ content: { formData } }) => {
    // The display names may be one text or a list of texts; both are flattened and split at the
    // full-width comma. Names and creditor ids are then paired by position, so their order must
    // agree.
    const names = [formData.creditorDisplay ?? []].flat().flatMap((text) => text.split('，'));
    return (formData.creditor ?? []).map((id, at) => ({ id, name: names[at] }));
  });
  // The payees count only if at least one has a real name. Entries without an id are dropped in
  // the next step.
  const hasPayees = payees.some(({ name }) => name && name !== NOTHING);
  const all = [...(hasPayees ? payees : []), ...creditors].filter(({ id }) => id);
  const companies = await facts.companies(all.map(({ id }) => id));
  // Each customer is named once, by the English name on record or else by the name that came with
  // the id.
  const names = uniqBy(all, 'id').map(({ id = '', name }) =>
    textOf(companies.get(id)?.content.formData.custEnglishName || name),
  );
  // Unlike the names, vorb keeps repeated ids, so the two can differ in length.
  return { vorb: all.map(({ id }) => id), fundingToDisplay: names.join(), fundingToEnDisplay: names.join() };
}

interface Equipped extends BusinessDocument {
  content: { formData: { equipmentSchedule?: readonly { manufacturer?: string }[] } };
}

/**
 * Records without an id and blank manufacturers are skipped. A manufacturer that occurs twice is
 * listed twice.
 */
export const getIAC = (records: readonly Equipped[]) => ({
  iacEquipmentTypeMode: '',
  manufacturer: records
    .filter(({ id }) => id)
    .flatMap(({ content }) => content.formData.equipmentSchedule ?? [])
    .flatMap(({ manufacturer }) => manufacturer || [])
    .join(),
});
