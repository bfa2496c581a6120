import { Form, type FormItemProps } from 'antd';
import type { CSSProperties, ReactNode } from 'react';
import './fields.css';

/**
 * Fields side by side in a grid of twelve columns: three from 960 px of the section's width, two from 560, else below
 * each other. Its children are `Field`s, or elements of class "field" that say in `--span` how many twelfths they take.
 */
export const Fields = ({ children }: { children: ReactNode }) => (
  <div className="fields">
    <div className="fields-grid">{children}</div>
  </div>
);

interface FieldProps extends Omit<FormItemProps, 'label'> {
  label: ReactNode;
  /** Long texts are wide and take two columns; "full" takes the whole line. */
  size?: 'wide' | 'full';
  /** What it reads as while it can't be edited, in place of a control. */
  text?: ReactNode;
  /** The text is a number, which stands below other numbers. */
  isNumber?: boolean;
}

const SPANS = { wide: 8, full: 12 };

/** A label with its control, which a kit's `Form` around it knows by `name`; or with what it reads as. */
export function Field({ label, size, text, isNumber, children, ...item }: FieldProps) {
  const style = { '--span': size && SPANS[size] } as CSSProperties;
  const isText = children === undefined;
  return (
    <div className="field" style={style}>
      <Form.Item
        label={label}
        {...item}
        className={isText ? `field-text ${isNumber ? 'field-number' : ''}` : undefined}
      >
        {isText ? text : children}
      </Form.Item>
    </div>
  );
}
