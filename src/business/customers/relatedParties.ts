/** Who stands beside a customer: those who borrow with it, and those who guarantee for it. */
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { type CustomerId, displayName } from './records';

interface RelatedParty {
  id: string;
  label: string;
  relation: string;
}

/** Leasing names guarantors in the collateral of its projects, factoring in the limits only. */
export async function relatedPartiesOf(custId: CustomerId): Promise<RelatedParty[]> {
  const [projects, limits] = await Promise.all([
    strict.getDocuments({ collectionName: 'project_basic_info_res', serviceName: 'contract', condition: { custId } }),
    strict.getDocuments({ collectionName: 'limit_credit_info_res', serviceName: 'credit', condition: { custId } }),
  ]);
  const ids = projects.flatMap(({ content: { formData } }) =>
    formData.isCommonLessee === '1' ? (formData.CommonLessee ?? []) : [],
  );
  const others = [...new Set(ids)].filter((id) => id !== custId);
  const [lessees, collateral] = await Promise.all([
    others.length
      ? strict.getDocumentsByIds({ collectionName: 'customer_basic_info', serviceName: 'customer', ids: others })
      : [],
    Promise.all(
      projects.map(({ uniqueId }) =>
        strict.getDocuments({
          collectionName: 'assets_collateral_info',
          serviceName: 'assets',
          condition: { projectUniqueId: uniqueId, collateralWay: 'guarantee' },
        }),
      ),
    ),
  ]);
  const guarantors = [
    ...collateral.flat().map(({ content }) => String(content.formData.subOwnName ?? '')),
    ...limits.flatMap(({ content }) => (content.formData.guarantees ?? []).map(({ guarantorName }) => guarantorName)),
  ];
  return [
    ...partiesAs(
      trStr('共借人', 'Co-borrower'),
      lessees.map(({ content }) => displayName(content.formData)),
    ),
    ...partiesAs(trStr('担保人', 'Guarantor'), guarantors),
  ];
}

/** Whoever is both stands there twice. */
const partiesAs = (relation: string, names: readonly (string | undefined)[]): RelatedParty[] =>
  [...new Set(names)].flatMap((label) => (label ? { id: `${relation} ${label}`, label, relation } : []));
