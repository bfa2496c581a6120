/** Processors of documents that name a collateral. */
import { orTold } from '@/engine/rules/answers';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { COLLATERAL, type CollateralDocument } from '../records';

export const linkCalc: Rules['linkCalc'] = {
  /** Name and address of the owner of the first collateral. */
  async collateralOwnerProcessor({ formData: { guaranteeInfo } }, services) {
    // Flattening lets guaranteeInfo be a single id or a list of them; only the first is used.
    const [id] = [guaranteeInfo].flat();
    if (!id) return [];
    const asked = services.strict.getDocumentByUniqueId<CollateralDocument>({ ...COLLATERAL, id: String(id) });
    const owner = await orTold(
      asked.then((found) => found?.content.formData ?? {}),
      services,
    );
    // Without an answer the result is empty, whereas a collateral that was not found gives {} and
    // so [null, null]. An owner without an address gives [name, null], keeping both positions.
    if (!owner) return [];
    const { subOwnName = null, subOwnAdd = null } = owner;
    return [subOwnName, subOwnAdd];
  },
};

export const titles: RuleTitles = {
  linkCalc: { collateralOwnerProcessor: ['带出担保品所有人', 'Owner of the collateral'] },
};
