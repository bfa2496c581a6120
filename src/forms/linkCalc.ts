/** Runs the processors that a field's settings name when its value changes. */
import type { WidgetProps } from './contract';
import { findRule } from './plugins';

/**
 * The entries run in order, each awaited; a result goes to the entry's targets. Of several names in `target`, separated
 * by commas, each takes one value of the resulting list. No result leaves the targets alone.
 */
export async function onChangeLinkCalc(props: WidgetProps, changedValue: unknown): Promise<void> {
  const entries = props.schema.uiSchema?.uiWidget?.uiConfig?.linkCalc;
  if (!Array.isArray(entries)) return;
  const { schema, value, label, ...context } = props;
  for (const { function: name, params, target } of entries) {
    const processor = findRule('linkCalc', name);
    if (!processor) continue;
    const formData = { ...props.formData, [label]: changedValue };
    const result = await processor({ ...context, changedValue, params, formData });
    if (result === undefined || result === null || !target) continue;
    const targets = target.split(',').map((one) => one.trim());
    const values = targets.length > 1 && Array.isArray(result) ? result : [result];
    props.rootOnChange(Object.fromEntries(targets.map((one, index) => [one, values[index]])));
  }
}
