import { evaluateRule, orElse } from '@/core/expressions';
import type { WidgetProps } from '@/engine/contract';

interface FieldComponent {
  props: Pick<WidgetProps, 'rootSchema' | 'taskGuideData' | 'label'>;
}

/**
 * Whether a rule of the whole form keeps a field from being changed: one whose condition holds and which doesn't name
 * the field as an exception. A condition that can't be computed doesn't hold.
 */
export function getWidgetReadonlyFormItem(widget: FieldComponent): boolean {
  const { rootSchema, taskGuideData, label } = widget.props;
  const rules = rootSchema?.globalConfig?.readonlyFields;
  if (!Array.isArray(rules)) return false;
  const scope = { actDefId: taskGuideData?.actDefId, props: widget.props, widget };
  return rules.some(
    ({ condition, editableFields = [] }) =>
      !editableFields.includes(label) && orElse(false, () => Boolean(evaluateRule(condition, scope))),
  );
}
