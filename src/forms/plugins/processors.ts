/** General processors of changes, which a schema sets up through their parameters. */
import { evaluateRule, offer, orElse } from '@/core/expressions';
import { multiply } from '@/core/money';
import { isIncomputable } from '@/core/values';
import type { ProcessorCall, RuleSettings, Rules } from '@/engine/rules/pluginContract';
import type { Settings } from '@/engine/settings';

/** A product or a share that is no number, or nothing, clears its target. */
const numberOrNothing = (value: number) => (Number.isFinite(value) && value !== 0 ? value : '');

function computed(expression: unknown, call: ProcessorCall): unknown {
  if (typeof expression !== 'string') return expression;
  const { changedValue, params, formData, parentFormData, ...rest } = call;
  // The one function that these expressions may call. Nothing of the page comes back from it.
  const refreshFormKey = offer(() => void rest.refData?.refreshFormKey?.());
  const names = { ...call, rest: { ...rest, refData: { ...rest.refData, refreshFormKey } } };
  return orElse<unknown>(undefined, () => evaluateRule(expression, names));
}

const multiplierOf = (call: ProcessorCall) =>
  Number(computed((call.params as { multiplier?: unknown }).multiplier, call));

export const linkCalc: Rules['linkCalc'] = {
  clearValueProcessor: () => '',

  valueMapProcessor: ({ changedValue, params }) => (params as Record<string, unknown>)[String(changedValue)],

  typeResultProcessor: ({ changedValue, params }) =>
    (params as { type: unknown; result: unknown }[]).find(({ type }) => type === changedValue)?.result ?? '',

  multiplyProcessor: (call) => numberOrNothing(multiply(call.changedValue, multiplierOf(call))),

  percentOfProcessor: (call) => numberOrNothing(multiply(Number(call.changedValue) / multiplierOf(call), 100)),

  expressionProcessor(call) {
    const value = computed(String(call.params), call);
    return isIncomputable(value) ? '' : value;
  },
};

const multiplier: Settings = { 'params.multiplier': { kind: 'expression', label: ['乘数', 'Multiplied by'] } };

export const settings: RuleSettings = {
  linkCalc: {
    valueMapProcessor: { params: { kind: 'json', label: ['值对应关系', 'Results by value'] } },
    typeResultProcessor: { params: { kind: 'json', label: ['类型对应结果', 'List of types with their results'] } },
    multiplyProcessor: multiplier,
    percentOfProcessor: multiplier,
    expressionProcessor: { params: { kind: 'expression', label: ['表达式', 'Expression'] } },
  },
};
