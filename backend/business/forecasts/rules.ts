/*
 * Limits the forecast documents to the user named in their receiverId and lets staff write them.
 * For the settings, objection also keeps scenario names distinct and allows one document per user,
 * since the forecast looks scenarios up by name and reads only the first settings it finds.
 */
import type { CollectionRule, Rules } from '@backend/server/collectionRules';
import type { Scenario } from '@/business/forecasts/records';
import { listIn } from '@/core/values';

/** A forecast is for its user alone. */
const own: CollectionRule = { owner: 'receiverId', write: 'staff' };

export const rules: Rules = {
  FC_Tool_basic_setting: {
    ...own,
    objection({ id, content: { formData } }, store) {
      // Names are compared without outer spaces, so 'A' and 'A ' clash, and so do two rows that
      // both lack a name.
      const names = listIn<Scenario>(formData.basicSetting).map(({ senario }) => String(senario ?? '').trim());
      if (new Set(names).size < names.length) return '模拟类型不能重复 / Each scenario needs a name of its own';
      // The document's own id is left out, so saving existing settings again isn't refused.
      const isOther = store
        .all('FC_Tool_basic_setting')
        .some((one) => one.id !== id && one.content.formData.receiverId === formData.receiverId);
      return isOther
        ? '基础设定已存在，请刷新页面 / You have such settings already: please open the page anew'
        : undefined;
    },
  },
  FC_Tool_input: own,
  FC_Tool_output: own,
  forecast_amort: own,
};
