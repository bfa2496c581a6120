/** Fields that follow others, by the general processors of changes. */
import type { FieldRow } from '@backend/exampleData/templates';
import type { DocumentSchema, FieldSchema, LinkCalc } from '@/admin/templates/types';
import { grouped } from './groups';

/**
 * Wraps one rule as options that a row can spread. `params` is left out altogether when none are
 * given, so the rule has no key with an undefined value. The cast is needed because `name` is any
 * text and `params` is unknown. Spreading two of these into one row would keep the second alone,
 * as both set `linkCalc`.
 */
const follow = (name: string, target: string, params?: unknown): { linkCalc: LinkCalc[] } => ({
  linkCalc: [{ function: name, target, ...(params ? { params } : undefined) } as LinkCalc],
});
/**
 * The values are names of fields in `TEXTS`: the text, the way of joining and the addition.
 */
const TEXT = { info: 'text', res: 'joined', values: 'addition' };
const AMOUNT = { precision: 2 };

/**
 * `part` and `percent` are each other's target, so either can be typed. With the whole at 200 the
 * multiplier of `percent` is 200 / 100 = 2, so 25 percent goes with a part of 50. `amount` stands
 * apart from them and leads to `decider` by way of the decision `exampleDecision`.
 */
const AMOUNTS: FieldRow[] = [
  ['whole', '总额', 'Whole', 'InputNumberWidget', { ...AMOUNT, defaultValue: 200 }],
  [
    'part',
    '部分金额',
    'Part',
    'InputNumberWidget',
    { ...AMOUNT, ...follow('percentOfProcessor', 'percent', { multiplier: 'formData.whole' }) },
  ],
  [
    'percent',
    '占比%',
    'Percent',
    'InputNumberWidget',
    { ...AMOUNT, ...follow('multiplyProcessor', 'part', { multiplier: 'formData.whole / 100' }) },
  ],
  [
    'amount',
    '申请金额',
    'Applied for',
    'InputNumberWidget',
    { ...AMOUNT, ...follow('templateDecisionProcessor', 'decider', { code: 'exampleDecision' }) },
  ],
  ['decider', '审批层级', 'Decided by', 'SelectParamWidget', { paramCode: 'exampleDecider' }],
];

/**
 * The rule for joining hangs on `joined`, so choosing a way of joining is what starts it. For the
 * district, `home` is given twice: once for the options to pick from, once for the rule that looks
 * up what stands above the choice.
 */
const TEXTS: FieldRow[] = [
  ['text', '基本内容', 'Text', 'InputWidget', { defaultValue: '设备采购' }],
  ['addition', '附加内容', 'Addition', 'InputWidget', { defaultValue: '（一期）' }],
  [
    'joined',
    '拼接方式',
    'Joined',
    'SelectParamWidget',
    { paramCode: 'exampleJoining', ...follow('infoTextProcessor', 'result', TEXT) },
  ],
  ['result', '拼接结果', 'Result'],
  [
    'district',
    '所在地区',
    'District',
    'SelectParamWidget',
    { paramCode: 'home', ...follow('paramPathProcessor', 'fullAddress', { paramCode: 'home' }) },
  ],
  ['fullAddress', '完整地区', 'With what stands above'],
];

/**
 * `algTemplate` fills four fields, and one of them, `rateType`, has a rule of its own that it
 * shares with `referenceRate`: both lead to `rateCode`. `chosen` and `covered` use the same
 * parameter, so a code means the same limit in both.
 */
const CHOICES: FieldRow[] = [
  [
    'algTemplate',
    '还款方式',
    'Repayment',
    'SelectParamWidget',
    {
      paramCode: 'algTemplate',
      ...follow('interestMethodProcessor', 'isSegmented, isFloating, rateSubsection, rateType'),
    },
  ],
  ['isSegmented', '分段计息', 'In segments'],
  ['isFloating', '浮动计息', 'Floating'],
  ['rateSubsection', '利率分段', 'Segments of rates', 'InputWidget', { defaultValue: '1' }],
  [
    'rateType',
    '利率类型',
    'Rate type',
    'InputWidget',
    { defaultValue: '1', ...follow('rateCodeByReference', 'rateCode') },
  ],
  [
    'referenceRate',
    '参考利率',
    'Reference',
    'InputWidget',
    { defaultValue: '1', ...follow('rateCodeByReference', 'rateCode') },
  ],
  ['rateCode', '利率代码', 'Code of the rate'],
  ['limitType', '额度类型', 'Type of limit', 'InputWidget', { defaultValue: '1' }],
  [
    'chosen',
    '已选额度',
    'Chosen limits',
    'CheckboxesParamWidget',
    { paramCode: 'exampleLimit', colspan: 12, ...follow('limitTypeChoiceProcessor', 'covered', { value: 'chosen' }) },
  ],
  ['covered', '适用额度', 'Covered limits', 'CheckboxesParamWidget', { paramCode: 'exampleLimit', colspan: 12 }],
];

/**
 * The groups appear in the order of this array, because `grouped` lists their Chinese titles as
 * the order.
 */
export const changesSchema = grouped([
  [['金额与决策', 'Amounts and decisions'], AMOUNTS],
  [['文字', 'Texts'], TEXTS],
  [['选项', 'Choices'], CHOICES],
]);

/**
 * One object stands in all the branches, so it must not be changed in place.
 */
const leaf: FieldSchema = { type: 'string' };
/**
 * The outcome becomes the name of the single property below a range. The ranges that use it
 * include their lower bound and exclude the upper one: 1000000 belongs to `department`, 999999.99
 * still to `manager`, and the last range has no upper bound.
 */
const branch = (name: string): FieldSchema => ({ type: 'object', description: 'amount', properties: { [name]: leaf } });

/** Who decides on an amount. */
export const decisionSchema: DocumentSchema = {
  type: 'object',
  properties: {
    '[0,1000000)': branch('manager'),
    '[1000000,10000000)': branch('department'),
    '[10000000,)': branch('committee'),
  },
};
