/** General processors of changes, which a schema sets up through their parameters. */
import { evaluate, offer, orElse } from '@/core/expressions';
import { multiply } from '@/core/money';
import { isIncomputable } from '@/core/values';
import type { ProcessorCall, Rules } from '@/engine/rules/pluginContract';

/** A product or a share that is no number, or nothing, clears its target. */
const numberOrNothing = (value: number) => (Number.isFinite(value) && value !== 0 ? value : '');

function multiplierOf({ changedValue, params, formData, parentFormData }: ProcessorCall): number {
  const { multiplier } = params as { multiplier?: unknown };
  const names = { changedValue, params, formData, parentFormData };
  return Number(
    orElse<unknown>(undefined, () => (typeof multiplier === 'string' ? evaluate(multiplier, names) : multiplier)),
  );
}

export const linkCalc: Rules['linkCalc'] = {
  clearValueProcessor: () => '',

  valueMapProcessor: ({ changedValue, params }) => (params as Record<string, unknown>)[String(changedValue)],

  typeResultProcessor: ({ changedValue, params }) =>
    (params as { type: unknown; result: unknown }[]).find(({ type }) => type === changedValue)?.result ?? '',

  multiplyProcessor: (call) => numberOrNothing(multiply(call.changedValue, multiplierOf(call))),

  percentOfProcessor: (call) => numberOrNothing(multiply(Number(call.changedValue) / multiplierOf(call), 100)),

  expressionProcessor({ changedValue, params, formData, parentFormData, ...rest }) {
    // The one function that these expressions may call. Nothing of the page comes back from it.
    const refreshFormKey = offer(() => void rest.refData?.refreshFormKey?.());
    const refData = { ...rest.refData, refreshFormKey };
    const names = { changedValue, params, formData, parentFormData, rest: { ...rest, refData } };
    const value = orElse<unknown>(undefined, () => evaluate(String(params), names));
    return isIncomputable(value) ? '' : value;
  },
};
