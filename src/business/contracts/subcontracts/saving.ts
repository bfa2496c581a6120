/** What is asked before a contract below another is stored. */
import { asking } from '@/admin/templates/fields';
import { type FormValues, strict, whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { listIn } from '@/core/values';
import type { Family } from './families';
import { DIRECT, isOverpaid, lacksSupplement, PURCHASE } from './kinds';

type Fault = readonly [chinese: string, english: string] | undefined;

const ITEMS = { serviceName: 'assets', collectionName: 'assets_lease_item' } as const;

interface Saved {
  family: Family;
  /** The form of the contract. */
  code: string;
  /** Of the main contract. */
  businessType: unknown;
}

/**
 * All three must hold: a family that buys things, a main contract of the type DIRECT, and the
 * purchase form itself.
 */
const needsThings = ({ family, code, businessType }: Saved) =>
  family.buysThings && businessType === DIRECT && code === PURCHASE;

const NO_THINGS = ['请维护租赁物清单!', 'Please choose what is bought!'] as const;

/** The form of a purchase for a lease asks for what is bought. */
export const askingForThings = (saved: Saved) =>
  needsThings(saved) ? asking({ leaseBasic: trStr(...NO_THINGS) }) : undefined;

/**
 * Returns the first objection, or undefined if there is none. Overpayment is tested for every
 * family, the supplement only where things are bought, and the packages only for a purchase. The
 * stored items are queried last, after all tests that need nothing but the form.
 */
export async function faultOf(values: FormValues, saved: Saved): Promise<Fault> {
  const { family } = saved;
  if (isOverpaid(values)) return family.overpaid;
  if (!family.buysThings) return undefined;
  if (lacksSupplement(values)) return ['请维护补充协议!', 'Please enter what was agreed besides!'];
  if (!needsThings(saved)) return undefined;
  const packages = listIn<string>(values.leaseBasic);
  if (!packages.length) return NO_THINGS;
  const searchFactors = whereForm({ leasePackageId: packages }, 'in');
  // One item in any of the chosen packages is enough: with packages A and B, items in A alone let
  // the contract pass.
  const items = await strict.getDocumentsByCondition({ payLoad: { ...ITEMS, searchFactors } });
  return items.length ? undefined : ['请勾选带有清单的资产包!', 'Please choose a package that has items!'];
}
