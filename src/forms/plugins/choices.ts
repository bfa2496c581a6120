/** What may be chosen together, and beside what stands in other fields. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';

/** A choice that stands alone, or at least without those named here. */
interface Alone {
  code: string;
  /**
   * Left out, the code tolerates no other value at all; given, only the listed values clash with
   * it, and an unlisted one may stand beside it.
   */
  without?: readonly string[];
  said: readonly [chinese: string, english: string];
}

/**
 * The keys become validator names, so forms and the titles below must use the same spelling. The
 * order within a list decides which message appears when several entries are broken: ['03', '00']
 * breaks both payment entries, and '00' is reported because it comes first.
 */
const ALONE: Readonly<Record<string, readonly Alone[]>> = {
  validatePaymentType: [
    {
      code: '00',
      without: ['01', '02', '03', '04', '05', '06', '07'],
      said: ['本金不能与其他款项类型同时选择！', 'Principal cannot be chosen together with other payment types!'],
    },
    {
      code: '03',
      without: ['00', '01', '02', '04', '05', '06', '07'],
      said: ['保证金不能与其他款项类型同时选择！', 'Margin cannot be chosen together with other payment types!'],
    },
  ],
  amendLoanCheck: [
    {
      code: '1',
      said: [
        "'部分提前还款'不能跟其他的贷后修正方式一起选择",
        'Partial early repayment cannot be chosen together with other amendments',
      ],
    },
    {
      code: '3',
      said: ["'其他'不能跟其他的贷后修正方式一起选择", '"Other" cannot be chosen together with other amendments'],
    },
  ],
  guaranteeWayValidator: [
    {
      code: '4',
      without: ['pledge', 'repo', 'guarantee', '5'],
      said: ['信用与质押、回购、保证、其他方式互斥', 'Credit excludes pledge, repurchase, guarantee and other ways'],
    },
  ],
};

/**
 * Binds one list of entries and returns the validator that judges a value against it, so the three
 * rules differ in data only.
 */
const standsAlone =
  (rules: readonly Alone[]): Rules['validators'][string] =>
  ({ value }) => {
    // A single value or an empty field can't hold a clash, so anything but an array passes.
    if (!Array.isArray(value)) return undefined;
    // An entry is broken when its code is chosen together with a different, forbidden value. For
    // ['03', '06'] the '00' entry is passed over because '00' isn't chosen, then '03' finds '06'
    // in its list. A lone code passes, since it doesn't count against itself.
    const broken = rules.find(
      ({ code, without }) =>
        value.includes(code) && value.some((other) => other !== code && (without?.includes(other) ?? true)),
    );
    return broken && trStr(...broken.said);
  };

/**
 * The entries generated from ALONE come first, so a method written out below would replace a
 * generated one of the same name.
 */
export const validators: Rules['validators'] = {
  ...Object.fromEntries(Object.entries(ALONE).map(([name, rules]) => [name, standsAlone(rules)])),

  /** Nobody pays on behalf of himself. */
  paymentValidate({ value, rule, refData }) {
    // Without reference data the name is undefined and turns into an empty string below, which a
    // filled-in agent can't equal.
    const { custName } = (refData?.custBasicInfo ?? {}) as FormValues;
    const [agent, customer] = [value, custName].map((name) => String(name ?? '').trim());
    // The test for an empty agent is needed because two missing names would otherwise count as the
    // same. The rule acts only on the field 'payingAgentName', wherever else it may be attached.
    const isSame = rule.field === 'payingAgentName' && agent !== '' && agent === customer;
    return (
      isSame && trStr('代付人名称与客户名称相同,请重新输入!', "This is the customer's own name, please enter another!")
    );
  },

  /** Only the condition "in" compares with several values. */
  checkIsMultipleInUserDefineQuery({ value, rule, rootFormData: { operator } }) {
    if (operator === 'in') return undefined;
    // Blank parts of a comma-separated text are dropped, so 'a,' counts as one value and 'a,b' as
    // two. An array is taken as it stands.
    const values = typeof value === 'string' ? value.split(',').filter((part) => part.trim()) : value;
    // One value or none gives false; more give the configured text, or an empty string if there is
    // none.
    return Array.isArray(values) && values.length > 1 && (trStr(rule.errorMessage as string | undefined) ?? '');
  },

  /** A reminder that keeps nobody from going on. */
  choiceCustRole({ value, rule, rootFormData: { chooseBusinessCust, custRole } }, { message }) {
    // Roles may come as a list of codes or as one string; in a string, includes looks for '01' as
    // a part of the text.
    const holds = (codes: unknown) => (Array.isArray(codes) || typeof codes === 'string') && codes.includes('01');
    // The reminder is due only when '01' has just been chosen, no business customer is chosen, and
    // the form's custRole doesn't hold '01' yet.
    if (!isEmptyValue(chooseBusinessCust) || !holds(value) || holds(custRole)) return undefined;
    // The field is checked at every change, and before a save.
    message.info({ content: trStr(rule.msg as string | undefined), key: 'choiceCustRole' });
    return undefined;
  },
};

export const linkCalc: Rules['linkCalc'] = {
  /** The kind of rate code that goes with a floating or a fixed rate and its reference. */
  rateCodeByReference({ formData: { rateType, referenceRate } }) {
    // Type '0' gives '4' whatever the reference is; only type '1' looks at it. The comparisons are
    // strict, so a numeric 0 or 1 ends in undefined.
    if (rateType === '0') return '4';
    if (rateType !== '1') return undefined;
    return referenceRate === '0' ? '4' : '1';
  },
};

/**
 * The keys under each validator are the names it reads from its rule, errorMessage and msg, so
 * both sides must be renamed together.
 */
export const settings: RuleSettings = {
  validators: {
    checkIsMultipleInUserDefineQuery: { errorMessage: { kind: 'text', label: ['提示', 'Message'] } },
    choiceCustRole: { msg: { kind: 'text', label: ['提醒', 'Reminder'] } },
  },
};

export const titles: RuleTitles = {
  validators: {
    validatePaymentType: ['付款方式可以同选', 'Ways of payment fit together'],
    amendLoanCheck: ['借据变更内容可以同选', 'Changes of a loan fit together'],
    guaranteeWayValidator: ['担保方式可以同选', 'Kinds of guarantee fit together'],
    paymentValidate: ['不为自己代付', 'Nobody pays on behalf of himself'],
    checkIsMultipleInUserDefineQuery: ['查询条件可取多个值', 'Condition takes several values'],
    choiceCustRole: ['选择客户角色的提醒', 'Reminder about the customer role'],
  },
  linkCalc: {
    rateCodeByReference: ['按参考利率带出利率代码', 'Rate code by the reference'],
  },
};
