/** The form of identity numbers, codes of companies and telephone numbers. */
import dayjs, { type DateLike } from '@/core/dayjs';
import { birthDayIn } from '@/core/identityNumber';
import { LANDLINE, MOBILE } from '@/core/telephones';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { conditionHolds } from '@/engine/rules/ruleTexts';
import type { Setting } from '@/engine/settings';
import { CREDIT_CODE } from '../prospects/records';

/**
 * The first form has 15 digits, the second 18 places, of which the last may be a capital X; a
 * small x does not fit.
 */
const IDENTITY = [
  /^[1-9]\d{7}((0\d)|(1[0-2]))(([0|1|2]\d)|3[0-1])\d{3}$/,
  /^[1-9]\d{5}[1-9]\d{3}((0\d)|(1[0-2]))(([0|1|2]\d)|3[0-1])\d{3}([0-9]|X)$/,
];

/**
 * Patterns that are kept and used again must do without the flag g, since test would then start
 * where the last match ended.
 */
const isOneOf = (patterns: readonly RegExp[], value: unknown) =>
  patterns.some((pattern) => pattern.test(String(value)));

/** Kinds of customers without a taxpayer number of their own. */
const WITHOUT_TAX_NUMBER = ['5', '51', '53', '59'];

/**
 * A validator answers with a message if the value is wrong, and with false or undefined if it is
 * right or not to be checked.
 */
export const validators: Rules['validators'] = {
  idValidation(call) {
    const { value, rule } = call;
    // An empty value passes here, and so does any value while the condition in the rule does not
    // hold.
    if (!value || !conditionHolds(rule.idType, call)) return undefined;
    return !isOneOf(IDENTITY, value) && trStr('请输入正确的身份证号码', 'Please enter a correct identity number');
  },

  /** A date of birth against the identity number. */
  checkBirthday(call) {
    const { value, rule, rootFormData } = call;
    // The comparison needs both the date and the number, so it waits until both are filled in.
    if (isEmptyValue(value) || isEmptyValue(rootFormData.idNum) || !conditionHolds(rule.idType, call)) return undefined;
    // Brought to the form 1990-05-01, because it is compared as text with the day that birthDayIn
    // finds in the number.
    const day = dayjs(value as DateLike).format('YYYY-MM-DD');
    return birthDayIn(rootFormData.idNum) !== day && trStr('校验失败', 'This is not the date in the identity number');
  },

  /** Institutions of the kind "05" have codes of another form. */
  shareInstituCreditCodeCompare({ value, rootFormData: { businessBack } }) {
    if (businessBack === '05') return undefined;
    // The length is tested before the form, so that a code of 17 characters is told its length and
    // not just that it is invalid. An empty value has length 0 and is refused here.
    if (String(value ?? '').length !== 18)
      return trStr('机构信用代码输入长度应为18位！', 'An institution credit code is 18 characters long!');
    return (
      !CREDIT_CODE.test(String(value)) &&
      trStr('请输入合规的机构信用代码！', 'Please enter a valid institution credit code!')
    );
  },

  // Kinds are compared as text, so 51 and "51" count alike. A customer of a listed kind passes
  // with whatever is entered.
  changeIdentNum: ({ value, rootFormData: { custNature } }) =>
    !WITHOUT_TAX_NUMBER.includes(String(custNature)) &&
    !CREDIT_CODE.test(String(value)) &&
    trStr('请输入正确的纳税人识别号！', 'Please enter a correct taxpayer number!'),

  // An empty value and exactly "N/A" pass; anything else must have the form of a credit code.
  idValidationgd: ({ value }) =>
    !isEmptyValue(value) &&
    value !== 'N/A' &&
    !CREDIT_CODE.test(String(value)) &&
    trStr(
      '请输入正确的股东机构信用代码，例如：91320106MA3Q9L6T8B或N/A',
      "Please enter the correct credit code of the holder's institution, such as 91320106MA3Q9L6T8B, or N/A",
    ),

  // Either a mobile or a landline number will do. The value is tested as text, with no exception
  // for an empty one.
  checkContactNumber({ value }) {
    return (
      !isOneOf([MOBILE, LANDLINE], value) &&
      trStr(
        '请输入正确的手机号或固定电话，例如：13812345678或0512-1234567或010-12345678',
        'Please enter a correct telephone number, such as 13812345678, 0512-1234567 or 010-12345678',
      )
    );
  },
};

const idType: Setting = { kind: 'expression', label: ['校验条件', 'Checked if'] };

/**
 * Only these two validators read rule.idType, so only they offer a condition to set, and they
 * share its description.
 */
export const settings: RuleSettings = { validators: { idValidation: { idType }, checkBirthday: { idType } } };

export const titles: RuleTitles = {
  validators: {
    idValidation: ['证件号码', 'Identity number'],
    checkBirthday: ['出生日期与证件号码一致', 'Date of birth fits the identity number'],
    shareInstituCreditCodeCompare: ['股东机构代码', 'Code of a shareholding institution'],
    changeIdentNum: ['按客户性质的证件号码', 'Identity number by kind of customer'],
    idValidationgd: ['股东证件号码', 'Identity number of a shareholder'],
    checkContactNumber: ['联系电话', 'Telephone number'],
  },
};
