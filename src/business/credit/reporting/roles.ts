/** Who has to do with some limits, and how each of them was rated. */
import { uniq } from 'lodash-es';
import { demandItems } from '@/admin/params';
import { type Company, type CustomerId, type Person, ROLE } from '@/business/customers';
import type { BusinessDocument } from '@/core/documents';
import type { LimitDocument } from '../records';
import { dayText, type Facts, PERSONS, textOf, titleIn } from './facts';
import { getThreeRatingInfos } from './figures';
import { getOwnersInfoByUniqueId } from './parties';

/** A party as requests and reports list it. */
export interface RoleRow {
  id: string;
  uniqueId: string;
  /** Customer or person. */
  custUniqueId?: CustomerId;
  /** Filled in by the system; rows that somebody has added have none. */
  custId?: CustomerId;
  custName?: string;
  custEnglishName?: string;
  /** Codes of the customer roles. */
  role?: readonly string[];
  owner?: string;
  isicDesc?: string;
  foundation?: string;
  /** From here on the grades, the newest first. */
  ratingHistory3?: string;
  ratingHistory2?: string;
  ratingHistory1?: string;
  sysCreate?: true;
}

/** All parties once, in the order of their roles, each with all roles that it has. */
export function rolesOf(limits: readonly LimitDocument[]): Map<CustomerId, string[]> {
  const all = limits.flatMap(({ content: { formData } }): [id: CustomerId | undefined, role: string][] => [
    [formData.custId, ROLE.debtor],
    ...(formData.shareCustomers ?? []).map(({ custId }) => [custId, ROLE.debtor] as [typeof custId, string]),
    ...(formData.creditor ?? []).map((id) => [id, ROLE.creditor] as [CustomerId, string]),
    ...(formData.guarantees ?? []).map(
      ({ guarantorId, guaranteeType }) => [guarantorId, String(Number(guaranteeType) + 1)] as [CustomerId, string],
    ),
  ]);
  const roles = new Map<CustomerId, string[]>();
  for (const [id, role] of all.sort(([, one], [, other]) => one.localeCompare(other))) {
    if (id) roles.set(id, uniq([...(roles.get(id) ?? []), role]));
  }
  return roles;
}

/** These parties, or all of the limits, with what is known of them. */
export async function getRoleInfo(facts: Facts, roles = rolesOf(facts.limits)): Promise<RoleRow[]> {
  const [rows, ratings] = await Promise.all([namedRoles(facts, roles), getThreeRatingInfos(facts, [...roles.keys()])]);
  return rows.map((row, at) => {
    const [newest, ratingHistory2, ratingHistory1] = ratings[at] ?? [];
    return {
      ...row,
      ratingHistory3: textOf(newest),
      ratingHistory2: textOf(ratingHistory2),
      ratingHistory1: textOf(ratingHistory1),
    };
  });
}

/** The same without their ratings. */
export async function namedRoles(facts: Facts, roles = rolesOf(facts.limits)): Promise<RoleRow[]> {
  const ids = [...roles.keys()];
  const [companies, persons, industries, owners] = await Promise.all([
    facts.companies(ids),
    facts.read<BusinessDocument<Person>>(PERSONS, 'uniqueId', ids),
    demandItems('ISICCode'),
    getOwnersInfoByUniqueId(facts, ids),
  ]);
  return ids.map((id, at) => {
    const company = companies.get(id)?.content.formData as (Company & { registraDate?: string }) | undefined;
    const person = persons.find(({ uniqueId }) => uniqueId === id)?.content.formData;
    return {
      id,
      uniqueId: id,
      custUniqueId: id,
      custId: id,
      custName: company?.custName ?? person?.custName,
      custEnglishName: textOf(company?.custEnglishName ?? person?.custEngName),
      role: roles.get(id),
      owner: textOf(owners[at]),
      isicDesc: titleIn(industries, company?.ISICCode),
      foundation: dayText(company?.registraDate),
      sysCreate: true,
    };
  });
}

/** The older ratings stand under their months; `ratingHistory1` is the oldest of three. */
export const historyHeadings = (times: readonly string[] = []) => ({
  ratingHistory1: textOf(times[2]),
  ratingHistory2: textOf(times[1]),
});
