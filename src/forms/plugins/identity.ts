/** The form of identity and telephone numbers. */
import { trStr } from '@/core/utilsI18n';
import type { RuleSettings, Rules } from '@/engine/rules/pluginContract';
import { conditionHolds } from '@/engine/rules/ruleTexts';

/**
 * Either fifteen digits, or eighteen places of which the last may be a capital X.
 */
const IDENTITY = [
  /^[1-9]\d{7}((0\d)|(1[0-2]))(([0|1|2]\d)|3[0-1])\d{3}$/,
  /^[1-9]\d{5}[1-9]\d{3}((0\d)|(1[0-2]))(([0|1|2]\d)|3[0-1])\d{3}([0-9]|X)$/,
];
/**
 * The hyphen of a landline may be left out: 0512-1234567 fits the second pattern, 010-12345678 the
 * third.
 */
const TELEPHONE = [/^((13|14|15|17|18|19)\d)+\d{8}$/, /^0\d{3,4}-?\d{7,8}$/, /^0\d{2,3}-?\d{8,9}$/];

/**
 * The value is tested as text, so a number from the form works too.
 */
const isOneOf = (patterns: readonly RegExp[], value: unknown) =>
  patterns.some((pattern) => pattern.test(String(value)));

export const validators: Rules['validators'] = {
  idValidation(call) {
    const { value, rule } = call;
    // An empty value raises no complaint, and the condition is not even evaluated for it.
    if (!value || !conditionHolds(rule.idType, call)) return undefined;
    return !isOneOf(IDENTITY, value) && trStr('请输入正确的身份证号码', 'Please enter a correct identity number');
  },

  checkContactNumber({ value }) {
    return (
      !isOneOf(TELEPHONE, value) &&
      trStr(
        '请输入正确的手机号或固定电话，例如：13812345678或0512-1234567或010-12345678',
        'Please enter a correct telephone number, such as 13812345678, 0512-1234567 or 010-12345678',
      )
    );
  },
};

export const settings: RuleSettings = {
  validators: { idValidation: { idType: { kind: 'expression', label: ['校验条件', 'Checked if'] } } },
};
