/** General processors of changes, which a schema sets up through their parameters. */
import { paramUtil, pathTo, UNREAD } from '@/admin/params';
import { evaluateRule, offer, orElse } from '@/core/expressions';
import { multiply } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isIncomputable, listIn } from '@/core/values';
import type { ProcessorCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { conditionHolds } from '@/engine/rules/ruleTexts';
import { field, type Setting, type Settings } from '@/engine/settings';

/** A product or a share that is no number, or nothing, clears its target. */
const numberOrNothing = (value: number) => (Number.isFinite(value) && value !== 0 ? value : '');

/**
 * Evaluates a text as an expression over the names of the call; one that fails gives undefined
 * rather than an error.
 */
function computed(expression: unknown, call: ProcessorCall): unknown {
  // A configured number or switch is already the value.
  if (typeof expression !== 'string') return expression;
  const { changedValue, params, formData, parentFormData, ...rest } = call;
  // The one function that these expressions may call. Nothing of the page comes back from it.
  const refreshFormKey = offer(() => void rest.refData?.refreshFormKey?.());
  // Expressions may reach further parts of the call under rest as well as by their own name. The
  // references are copied there, so the call's own object is not altered.
  const names = { ...call, rest: { ...rest, refData: { ...rest.refData, refreshFormKey } } };
  return orElse<unknown>(undefined, () => evaluateRule(expression, names));
}

const multiplierOf = (call: ProcessorCall) =>
  Number(computed((call.params as { multiplier?: unknown }).multiplier, call));

/**
 * The parameter as a whole is the expression, not one entry of it.
 */
function expressionProcessor(call: ProcessorCall): unknown {
  const value = computed(String(call.params), call);
  return isIncomputable(value) ? '' : value;
}

/**
 * Makes 1 and "1" the same mode, and null an empty text.
 */
const textOf = (value: unknown) => String(value ?? '');

/** What a kind of limit covers, by what was chosen for the limit of type 1. */
function limitsOfTypeOne(chosen: readonly unknown[]): string[] {
  // Order counts: 2 then 0 gives 0, while 0 then 2 gives 1, as does 2 alone or among three.
  if (chosen.includes('2')) return chosen.length === 2 && chosen[1] === '0' ? ['0'] : ['1'];
  // The result follows the fixed order 0, 1 whatever order was chosen; other codes drop out.
  return ['0', '1'].filter((code) => chosen.includes(code));
}

interface PathParams {
  paramCode: string;
  linkMark?: string;
  isAlwaysEn?: boolean;
}

/**
 * A list in the result holds values for several targets. Comparisons differ: some processors
 * compare the raw value, so that 1 is not "1", and others turn it into text first.
 */
export const linkCalc: Rules['linkCalc'] = {
  clearValueProcessor: () => '',
  clearAmountProcessor: () => '',
  twoEmptyValuesProcessor: () => [undefined, undefined],

  clearByChoiceProcessor({ changedValue }) {
    // Choice 0 gives the first target an empty text, choice 1 gives the second an empty list; the
    // other place holds undefined.
    if (changedValue === '0') return ['', undefined];
    return [undefined, changedValue === '1' ? [] : undefined];
  },

  /** Nine details of a signature, which the method "1" has and the others don't. */
  signatureMethodProcessor({ params, formData }) {
    const { signatureMethod } = params as { signatureMethod: string };
    // The method is read from the form, not from the changed value; a number 1 counts as another
    // method, since the comparison is strict.
    return Array(9).fill(formData[signatureMethod] === '1' ? '' : '--');
  },

  // A value without an entry gives undefined, whereas typeResultProcessor gives an empty text.
  valueMapProcessor: ({ changedValue, params }) => (params as Record<string, unknown>)[String(changedValue)],

  typeResultProcessor: ({ changedValue, params }) =>
    (params as { type: unknown; result: unknown }[]).find(({ type }) => type === changedValue)?.result ?? '',

  returnCountValueProcessor({ params }) {
    const { returnCount, returnCountValue } = (params ?? {}) as Record<string, unknown>;
    // The count is only checked for being set; the configured value goes back as it is, however
    // long.
    if (returnCount) return returnCountValue;
    console.error('未正确配置params');
    return undefined;
  },

  /** How interest is computed with a repayment method: in segments or not, and at which kind of rate. */
  interestMethodProcessor({ changedValue, formData: { rateSubsection, rateType } }) {
    if (changedValue === '9') return ['0', '0', '0', '0'];
    // With method 4, rateSubsection 0 and rateType 2 the four results are 1, 1, 0, 2. Unlisted
    // methods such as 3 give undefined.
    return ['1', '2', '4', '6'].includes(String(changedValue)) ? ['1', '1', rateSubsection, rateType] : undefined;
  },

  limitTypeChoiceProcessor({ params, formData }) {
    const chosen = listIn<unknown>(formData[(params as { value: string }).value]);
    if (String(formData.limitType) === '1') return limitsOfTypeOne(chosen);
    if (!chosen.length) return [];
    // For other types of limit a 0 among the chosen codes decides for 0; a list with 1 alone gives
    // 2.
    return chosen.includes('0') ? ['0'] : ['2'];
  },

  multiplyProcessor: (call) => numberOrNothing(multiply(call.changedValue, multiplierOf(call))),

  // 25 of 200 is 0.125, and times 100 gives 12.5. Division by a whole of 0 is not finite and
  // clears the target.
  percentOfProcessor: (call) => numberOrNothing(multiply(Number(call.changedValue) / multiplierOf(call), 100)),

  /** A text with an addition behind or before it. */
  infoTextProcessor({ params, formData }) {
    const { info, res, values } = params as Record<'info' | 'res' | 'values', string>;
    const [text, mode, addition] = [info, res, values].map((field) => textOf(formData[field]));
    if (mode === '1') return `${text}${addition}`;
    // Mode 3 puts the addition first and ends in a space: b and a make "ba ". Any mode besides 1
    // and 3 leaves the text alone.
    return mode === '3' ? `${addition}${text} ` : text;
  },

  /** An item with all items above it, such as province, city and district. */
  async paramPathProcessor({ changedValue, params }, { message }) {
    const { paramCode, linkMark = '/', isAlwaysEn } = params as PathParams;
    const items = await paramUtil.get(paramCode);
    if (items === UNREAD)
      message.error(trStr('参数读取失败，请重新选择', 'The codes could not be read, please choose again'));
    // Compared as text, so the number 320102 finds its item. An unknown code has an empty path,
    // and the result is an empty text.
    const path = pathTo(items, String(changedValue));
    const joined = (read: (item: (typeof items)[number]) => string) => path.map(read).join(linkMark);
    // An item without an English name shows its short name instead of a gap between two marks.
    const english = joined(({ enName, shortName }) => enName || shortName);
    return isAlwaysEn
      ? english
      : trStr(
          joined(({ shortName }) => shortName),
          english,
        );
  },

  expressionProcessor,

  /** Not for natural persons and the like: what they have typed stays. */
  custNatureExpressionProcessor: (call) =>
    ['5', '51', '53', '59'].includes(String(call.formData.custNature)) ? undefined : expressionProcessor(call),

  /** The new value for each target, while a condition holds. */
  repeatValueProcessor(call) {
    const { editable, returnCount } = call.params as { editable?: unknown; returnCount?: number };
    const { changedValue, params, formData } = call;
    // The condition sees just these three names, not the references or the parent.
    if (!conditionHolds(editable, { changedValue, params, formData })) return undefined;
    // A count of 2 turns a into the list a, a; without a count the value goes back by itself.
    return returnCount ? Array(Number(returnCount)).fill(changedValue) : changedValue;
  },
};

const multiplier: Settings = { 'params.multiplier': { kind: 'expression', label: ['乘数', 'Multiplied by'] } };
const returnCount: Setting = { kind: 'number', label: ['目标字段个数', 'Count of targets'] };
/**
 * The key is params itself, as both processors take the whole parameter as their expression.
 */
const expression: Settings = { params: { kind: 'expression', label: ['表达式', 'Expression'] } };

/**
 * The clearing processors, twoEmptyValuesProcessor and interestMethodProcessor are absent because
 * they read no parameters.
 */
export const settings: RuleSettings = {
  linkCalc: {
    signatureMethodProcessor: { 'params.signatureMethod': field('签署方式字段', 'Field with the method') },
    valueMapProcessor: { params: { kind: 'json', label: ['值对应关系', 'Results by value'] } },
    typeResultProcessor: { params: { kind: 'json', label: ['类型对应结果', 'List of types with their results'] } },
    returnCountValueProcessor: {
      'params.returnCount': returnCount,
      'params.returnCountValue': { kind: 'json', label: ['结果', 'Result'] },
    },
    limitTypeChoiceProcessor: { 'params.value': field('已选额度字段', 'Field with the chosen limits') },
    multiplyProcessor: multiplier,
    percentOfProcessor: multiplier,
    infoTextProcessor: {
      'params.info': field('文字字段', 'Field with the text'),
      'params.res': field('拼接方式字段', 'Field that says how to join'),
      'params.values': field('附加文字字段', 'Field with the addition'),
    },
    paramPathProcessor: {
      'params.paramCode': { kind: 'paramType', label: ['参数类型', 'Parameter type'] },
      'params.linkMark': { kind: 'text', label: ['连接符', 'Between two items'], default: '/' },
      'params.isAlwaysEn': { kind: 'switch', label: ['总用英文', 'Always in English'], default: false },
    },
    expressionProcessor: expression,
    custNatureExpressionProcessor: expression,
    repeatValueProcessor: {
      'params.editable': { kind: 'expression', label: ['执行条件', 'Done if'] },
      'params.returnCount': returnCount,
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    clearValueProcessor: ['清空目标字段', 'Empties its targets'],
    clearAmountProcessor: ['清空金额', 'Empties amounts'],
    twoEmptyValuesProcessor: ['清空两个字段', 'Empties two fields'],
    clearByChoiceProcessor: ['按选项清空字段', 'Empties fields by the choice'],
    signatureMethodProcessor: ['签署方式的明细', 'Details of a signature'],
    valueMapProcessor: ['按对应关系取值', 'Result by value'],
    typeResultProcessor: ['按类型取值', 'Result by type'],
    returnCountValueProcessor: ['固定值写入目标', 'Given values'],
    interestMethodProcessor: ['按还款方式带出计息方式', 'Interest method by the repayment'],
    limitTypeChoiceProcessor: ['按额度类型取值', 'Value by the kind of limit'],
    multiplyProcessor: ['乘以', 'Multiplied'],
    percentOfProcessor: ['占比（百分数）', 'Share in percent'],
    infoTextProcessor: ['拼接说明文字', 'Text with an addition'],
    paramPathProcessor: ['参数项全称', 'Item with those above it'],
    expressionProcessor: ['表达式', 'Expression'],
    custNatureExpressionProcessor: ['表达式（自然人除外）', 'Expression, but not for persons'],
    repeatValueProcessor: ['把新值写入各目标', 'The new value for each target'],
  },
};
