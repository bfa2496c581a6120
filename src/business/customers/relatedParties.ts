/** Who stands beside a customer: those who borrow with it, those who guarantee for it, and those it guarantees for. */
import { released, strict, whereForm } from '@/core/documents';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import { type CustomerId, displayName } from './records';

interface RelatedParty {
  id: string;
  label: string;
  relation: string;
  color?: string;
}

/**
 * Projects and limits are asked for through `released`, while the collateral place goes into its
 * queries as it stands.
 */
const PROJECTS = released({ collectionName: 'project_basic_info', serviceName: 'contract' });
const LIMITS = released({ collectionName: 'limit_credit_info', serviceName: 'credit' });
const COLLATERAL = { collectionName: 'assets_collateral_info', serviceName: 'assets' } as const;
/**
 * Spread into both collateral searches, so other kinds of collateral never bring in a party.
 */
const GUARANTEE = { collateralWay: 'guarantee' };

/** Leasing names guarantors in the collateral of its projects, factoring in the limits only. */
export async function relatedPartiesOf(custId: CustomerId): Promise<RelatedParty[]> {
  // None of these reads needs another's answer, so they run together, and one failure rejects the
  // whole call. `given` is the guarantees that this customer gives for projects, `backed` the
  // limits that name it as guarantor.
  const [projects, limits, given, backed] = await Promise.all([
    strict.getDocuments({ ...PROJECTS, condition: { custId } }),
    strict.getDocuments({ ...LIMITS, condition: { custId } }),
    strict.getDocuments({ ...COLLATERAL, condition: { ...GUARANTEE, subOwnId: custId } }),
    strict.getDocumentsByCondition({
      payLoad: { ...LIMITS, searchFactors: whereForm({ 'guarantees.guarantorId': custId }) },
    }),
  ]);
  // The list in `CommonLessee` counts only while `isCommonLessee` is '1'; ids that stand there
  // otherwise are passed over.
  const ids = projects.flatMap(({ content: { formData } }) =>
    formData.isCommonLessee === '1' ? (formData.CommonLessee ?? []) : [],
  );
  // A co-borrower may share several projects, and the customer may be listed itself: for customer
  // B, the ids A, B, A leave just A.
  const others = [...new Set(ids)].filter((id) => id !== custId);
  const secured = [...new Set(given.map(({ content }) => String(content.formData.projectUniqueId)))];
  // This second round needs the ids from the first. An empty list of ids sends no request, and
  // collateral is read once per project.
  const [lessees, collateral, backedProjects] = await Promise.all([
    others.length
      ? strict.getDocumentsByIds({ collectionName: 'customer_basic_info', serviceName: 'customer', ids: others })
      : [],
    Promise.all(
      projects.map(({ uniqueId }) =>
        strict.getDocuments({ ...COLLATERAL, condition: { ...GUARANTEE, projectUniqueId: uniqueId } }),
      ),
    ),
    secured.length ? strict.getDocumentsByIds({ ...PROJECTS, ids: secured }) : [],
  ]);
  const guarantors = [
    ...collateral.flat().map(({ content }) => nameIn(content.formData, 'subOwnName')),
    ...limits.flatMap(({ content }) => (content.formData.guarantees ?? []).map((one) => nameIn(one, 'guarantorName'))),
  ];
  // Names may still repeat or be empty here; `partiesAs` drops both within each relation. The
  // guaranteed get no colour.
  return [
    ...partiesAs(
      trStr('共借人', 'Co-borrower'),
      lessees.map(({ content }) => displayName(content.formData)),
      'red',
    ),
    ...partiesAs(trStr('担保人', 'Guarantor'), guarantors, 'blue'),
    ...partiesAs(
      trStr('被担保人', 'Guaranteed'),
      [...backedProjects, ...backed].map(({ content }) => nameIn(content.formData, 'custName')),
    ),
  ];
}

/**
 * A record without any name gives the empty text, which `partiesAs` then leaves out.
 */
const nameIn = (record: object, field: string): string =>
  englishNameIn(record, field) ?? String((record as Readonly<Record<string, unknown>>)[field] ?? '');

/** Whoever is both stands there twice. */
const partiesAs = (relation: string, names: readonly string[], color?: string): RelatedParty[] =>
  [...new Set(names)].flatMap((label) => (label ? { id: `${relation} ${label}`, label, relation, color } : []));
