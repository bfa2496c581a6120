import type { ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { evaluateRule } from '@/core/expressions';
import { LinkButton } from './LinkButton';

interface FieldComponent {
  props: { schema: FieldSchema };
}

/** What a widget shows in place of its input: its text, or a link while the field's settings ask for one. */
export function renderWidgetValue<T>(
  widget: FieldComponent,
  value: T,
  wrap: (value: T) => ReactNode = (plain) => (plain ? String(plain) : ''),
): ReactNode {
  const { schema } = widget.props;
  const showLink = configOf(schema).linkConfig?.showLinkExpression;
  try {
    if (showLink && evaluateRule(showLink, { props: widget.props, widget, value, schema })) {
      return (
        <LinkButton widget={widget} value={value}>
          {wrap(value)}
        </LinkButton>
      );
    }
  } catch (error) {
    console.error('renderWidgetValue: widget, value, e', widget, value, error);
  }
  return wrap(value);
}
