/** What a document must be like before it is saved, by its own fields and by the documents that it is about. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';
import type { Setting } from '@/engine/settings';

/**
 * A missing message gives an empty text.
 */
export const ruleSays = (params: unknown) => trStr((params as { errorMessage?: string }).errorMessage) ?? '';
/**
 * The field name is one key of the values, not a path: 'a.b' is looked up as it stands.
 */
export const named = (params: unknown, data: FormValues) => data[(params as { fieldName: string }).fieldName];

/**
 * Each check gives the text to refuse with, or something falsy to let the save pass; `refusing`
 * makes the hook of it. Two empty managers are equal too, so emptiness is tested first and such a
 * document passes.
 */
export const beforeSave: Rules['beforeSave'] = {
  whetherCurrentUser: refusing(
    'warning',
    ({ data: { primaryMG, assistMG } }) =>
      !isEmptyValue(primaryMG) &&
      primaryMG === assistMG &&
      trStr('主办经理与协办经理不能相同！', 'The two managers must be different persons!'),
  ),

  checkListLength: refusing('error', ({ data, params }) => {
    // An empty array is truthy, so arrays are judged by their length and other values by being
    // falsy.
    const value = named(params, data);
    return (Array.isArray(value) ? !value.length : !value) && ruleSays(params);
  }),
};

export const errorMessage: Setting = { kind: 'text', label: ['提示', 'Message'] };
export const fieldName: Setting = { kind: 'field', label: ['字段', 'Field'] };

/**
 * The check on managers reads two fixed fields and so has nothing to set.
 */
export const settings: RuleSettings = {
  beforeSave: {
    checkListLength: { 'params.fieldName': fieldName, 'params.errorMessage': errorMessage },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    whetherCurrentUser: ['主办与协办经理不同', 'Two different managers'],
    checkListLength: ['列表不为空', 'List has rows'],
  },
};
