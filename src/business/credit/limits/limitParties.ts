/** Who takes part in limits. */
import { uniqBy } from 'lodash-es';
import { type Guarantee, type Limit, PARTY, type Party } from '../records';

/** Guarantors, mortgagors and pledgors stand behind whoever has the limit and whoever shares it. */
const roleOf = ({ guaranteeType }: Guarantee): string => String(Number(guaranteeType) + 2);

/** All customers of some limits; one that stands there in several roles has the first of them. */
export function partiesOf(limits: readonly { uniqueId?: string; content: { formData: Limit } }[]): Party[] {
  const parties = limits.flatMap(({ uniqueId, content: { formData } }): (Party | undefined)[] => [
    formData.custId
      ? { custId: formData.custId, custName: formData.custName, custRole: PARTY.own, limitId: uniqueId }
      : undefined,
    ...(formData.shareCustomers ?? []).map(({ custId, custName }) =>
      custId ? { custId, custName, custRole: PARTY.shares } : undefined,
    ),
    ...(formData.guarantees ?? []).map((one) =>
      one.guarantorId
        ? {
            custId: one.guarantorId,
            custName: one.guarantorName,
            custCode: one.guarantorCode,
            custRole: roleOf(one),
            guaranteeType: one.guaranteeType,
          }
        : undefined,
    ),
  ]);
  const byRole = parties
    .filter((one) => one !== undefined)
    .sort((one, other) => (one.custRole < other.custRole ? -1 : 1));
  return uniqBy(byRole, 'custId');
}
