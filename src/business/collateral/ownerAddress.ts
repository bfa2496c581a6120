/** Whoever is chosen as the owner of a collateral brings an address along, unless somebody has typed one. */
import type { FormPageHandle } from '@/engine/contract';
import { fillIn } from '@/engine/filled';
import type { Collateral } from './records';

/** What was stored belongs to the owner who was stored with it. */
export function noteAddress(page: FormPageHandle): void {
  const { subOwnAdd }: Collateral = page.getFormData();
  fillIn(page, { subOwnAdd }, {});
}

export function keepTypedAddress(before: Collateral, changed: Collateral, page: FormPageHandle): void {
  if (!('subOwnName' in changed && 'subOwnAdd' in changed)) return;
  const found = changed.subOwnAdd || changed.subOwnPersonAdd;
  const { subOwnAdd } = fillIn(page, { subOwnAdd: found }, { ...before });
  if (subOwnAdd !== changed.subOwnAdd) page.formChangeHandler({ subOwnAdd });
}
