/** The contracts that secure a limit, as its form knows them. */
import { type FormValues, whereForm } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue, listIn } from '@/core/values';
import type { PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';
import type { AccessoryContract } from '../accessories/contracts';
import { LIST } from '../rows/records';

/**
 * Compared strictly as a string, so a number 1 in the form would not match.
 */
const GUARANTEE = '1';

/**
 * A row of the limit's form data. Any part may be missing, which is why the code below sets
 * defaults.
 */
interface Guarantee {
  guaranteeType?: string;
  guarantorId?: string;
  guarantorName?: string;
}

/** The drafts of rows that are gone go once the list is stored without them: what was removed can still be discarded. */
const removal = (post: PluginServices['post'], listId: () => string) => ({
  name: trStr('已删除行的合同', 'the contracts of removed rows'),
  write: async () => {
    // The id is asked for only when the write runs, so one that the page got in the meantime
    // counts. Without an id there is no list to tidy, and nothing is posted.
    const id = listId();
    if (id) await post(`/api/${LIST.serviceName}/accessoryList/${id}/removeUnlisted`, {});
  },
});

export const linkCalc: Rules['linkCalc'] = {
  removeAccessoryOfDeletedRows({ refData }, { post }) {
    const page = refData?._rootComponent;
    // Passes a function and not the id itself, so that the state is read after the save.
    page?.afterSave(removal(post, () => page.state.id));
  },

  /** Who signs, where only one of the limit's guarantors hasn't yet. */
  async accessoryGuarantor({ params, formData }, { strict }) {
    // The params hold the names of form fields, not their values. The values are looked up in the
    // form data through them.
    const { limitid = '', select = '', contractType: typeField = '' } = params as Record<string, string>;
    const contractType = formData[typeField];
    // Other kinds give undefined, meaning no result. That differs from the empty pair below, which
    // hands back an empty list of ids and an empty name.
    if (contractType !== GUARANTEE) return undefined;
    // This stands before the check of the limit, so unticking gives the empty pair even where no
    // limit is chosen, and without any request.
    if (isEmptyValue(formData[select]) || formData[select] === false) return [[], ''];
    const limitId = String(formData[limitid] ?? '');
    if (!limitId) return undefined;
    const limit = await strict.getDocumentByUniqueId({
      serviceName: 'credit',
      collectionName: 'limit_credit_info_res',
      id: limitId,
    });
    // Finds the contracts already stored for this limit and this kind, whose guarantors count as
    // bound.
    const signed = await strict.getDocumentsByCondition({
      payLoad: {
        serviceName: 'contract',
        collectionName: 'contract_accessory_info_res',
        searchFactors: whereForm({ limitId, contractType }),
      },
    });
    // A contract may name several guarantors, so their lists are merged into one set. A contract
    // that names none adds nothing.
    const bound = new Set(signed.flatMap(({ content }) => (content.formData as AccessoryContract).guaraitorId ?? []));
    // Splitting off the first shows whether it is the only one left. If a and b guarantee and a is
    // bound, only is b and others is empty. With neither bound, others holds b and there is no
    // clear signer.
    const [only, ...others] = listIn<Guarantee>((limit?.content.formData as FormValues)?.guarantees).filter(
      ({ guaranteeType, guarantorId = '' }) => guaranteeType === contractType && !bound.has(guarantorId),
    );
    return only && !others.length ? [[only.guarantorId ?? ''], only.guarantorName ?? ''] : undefined;
  },
};

export const beforeSave: Rules['beforeSave'] = {
  // Before the save the id is already at hand or the list is new. A new list has no stored drafts
  // under an id, so nothing is registered.
  removeAccessoryOfDeletedRows({ state: { id }, afterSave }, { post }) {
    if (id) afterSave(removal(post, () => id));
  },
};

/**
 * Each key is 'params.' and a name that accessoryGuarantor reads, so the two have to be renamed
 * together.
 */
export const settings: RuleSettings = {
  linkCalc: {
    accessoryGuarantor: {
      'params.limitid': field('额度字段', 'Field with the limit'),
      'params.select': field('勾选字段', 'Field that is ticked'),
      'params.contractType': field('担保方式字段', 'Field with the kind of contract'),
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    accessoryGuarantor: ['带出担保人', 'The guarantor who has yet to sign'],
    removeAccessoryOfDeletedRows: ['删除已移除行的合同', 'Removes the contracts of removed rows'],
  },
  beforeSave: { removeAccessoryOfDeletedRows: ['删除已移除行的合同', 'Removes the contracts of removed rows'] },
};
