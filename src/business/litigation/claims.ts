/** What a customer can be sued for, and the parties of a case. */
import { now } from '@/core/clock';
import { strict } from '@/core/documents';
import { signedInUser } from '@/core/user';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { ContractDetail, LawCase, Party } from './records';

const RECEIVABLES = { serviceName: 'contract', collectionName: 'account_receivable' } as const;

/**
 * Each of these can hold several values joined by commas, which idsIn takes apart.
 */
export interface Claim extends ContractDetail {
  sellerId?: string;
  sellerName?: string;
  guarantorId?: string;
  guarantorName?: string;
}

const ask = <R extends object>(place: { serviceName: string; collectionName: string }, code: string, values: object) =>
  strict.getDocumentsBySqlCodeAndNotPage<R>(storedQuery(place, code, { ...values }));

export const claimsAgainst = ({ custId }: { custId?: string }): Promise<Claim[]> =>
  ask<Claim>(RECEIVABLES, 'getLitigationContractDetail', { custId });

/**
 * The counterpart of idsIn: an empty list gives an empty text, which idsIn turns back into an
 * empty list.
 */
export const getString = ({ list }: { list: readonly string[] }): string => list.join(',');

/**
 * The fields that lawsuitFor gathers. They have to exist under the same names in both Claim and
 * LawCase.
 */
const OTHERS = ['singleFactorProtocolCode', 'sellerId', 'sellerName', 'guarantorId', 'guarantorName'] as const;

/** Who is sued for these claims, or for all that there are, and who has sold or guarantees them. */
export function lawsuitFor(claims: readonly Claim[]): Pick<LawCase, (typeof OTHERS)[number]> {
  // Splits each claim's value, then drops duplicates in order of first appearance: sellerId "A,B"
  // and "B,C" end up as "A,B,C".
  const all = (name: (typeof OTHERS)[number]) => [...new Set(claims.flatMap((claim) => idsIn(claim[name])))];
  return Object.fromEntries(OTHERS.map((name) => [name, getString({ list: all(name) })]));
}

export const lawsuitAgainst = async (custId: string): Promise<LawCase> => ({
  custId,
  ...lawsuitFor(await claimsAgainst({ custId })),
});

/**
 * Splitting an empty text gives one empty entry, so the filter is what makes a missing or empty
 * value an empty list.
 */
const idsIn = (ids = ''): string[] => ids.split(',').filter(Boolean);

/** Who makes a new case, and when. */
export const recordedNow = (): Pick<LawCase, 'litigationOperator' | 'litigationTime'> => ({
  litigationOperator: signedInUser().currentUser?.id,
  litigationTime: now().format('YYYY-MM-DD HH:mm:ss'),
});

/**
 * The order here sets the order of the parties, and the second entry is stored as their
 * customerRole.
 */
const ROLES = [
  ['custId', '债务人'],
  ['sellerId', '债权人'],
  ['guarantorId', '担保人'],
] as const;

/** Companies first, then persons, each as debtor, creditor, guarantor. */
export async function partiesOf(lawsuit: LawCase): Promise<Party[]> {
  // Two collections times three roles make up to six queries, all started at once.
  const asked = ['customer_basic_info_res', 'customer_person_info_res'].flatMap((collectionName) =>
    ROLES.map(async ([field, customerRole]) => {
      const custUniqueIds = idsIn(lawsuit[field]);
      // Without ids there is nobody to look for, so the query is skipped.
      if (!custUniqueIds.length) return [];
      const place = { serviceName: 'contract', collectionName };
      const found = await ask<Partial<Party>>(place, 'LitigationManagementBasicInfo-res', { custUniqueIds });
      return found.map(({ customerBP, customerName, linkman, contactDetails, contactUniqueId }) => ({
        ...{ customerBP, customerName, customerRole, linkman, contactDetails, contactUniqueId },
        Select: field === 'custId' ? (1 as const) : (0 as const),
      }));
    }),
  );
  // Promise.all keeps the order of the calls, whichever answer comes first. The ids are given
  // after flattening, as numbering within each query would repeat 0, 1 and so on.
  return (await Promise.all(asked)).flat().map((party, id) => ({ ...party, id }));
}

/** What is owed on the agreements of a case. */
export async function receivablesOf({ singleFactorProtocolCode }: LawCase) {
  const singleFactorProtocolCodes = idsIn(singleFactorProtocolCode);
  // A case without agreements has no receivables, and the query isn't sent with an empty list.
  if (!singleFactorProtocolCodes.length) return [];
  const rows = await ask(RECEIVABLES, 'LitigationManagementBasicInfo-res1', { singleFactorProtocolCodes });
  return rows.map((row, id) => ({ ...row, id }));
}
