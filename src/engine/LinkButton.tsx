import { Button } from 'antd';
import type { ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import { getAction } from '@/core/expressions';
import { followLink } from '@/core/unsaved';
import type { RefData, UiConfig } from './contract';
import { fillTemplate } from './rules/ruleTexts';

interface LinkButtonProps {
  widget: { props: { schema: { uiSchema?: { uiWidget?: { uiConfig?: UiConfig } } }; refData?: RefData } };
  value: unknown;
  children: ReactNode;
}

/**
 * Stands in the place of a read-only value. `linkConfig` of the field says what it does: `onClick` names a function that
 * the page's owner passed, `url` is a route with places such as "${value}" or "${formData.custId}".
 */
export function LinkButton({ widget, value, children }: LinkButtonProps): ReactNode {
  const { schema, refData } = widget.props;
  const { onClick, url } = configOf(schema).linkConfig ?? {};
  const open = () => {
    const operation =
      typeof onClick === 'string' && getAction(`$${onClick}`, { ...refData, ...refData?._rootComponent?.props });
    if (operation) operation(value, widget);
    else if (typeof url === 'string') followLink(fillTemplate(url, { ...widget.props, value }));
  };
  return (
    <Button type="link" size="small" className="form-link" onClick={open}>
      {children}
    </Button>
  );
}
