/*
 * Draws the icon buttons of forms: `GlyphIconButton` looks its icon up in a fixed table and hands
 * native button attributes on, and `AddButton` wraps it with a plus sign.
 */
import { ArrowDownOutlined, ArrowUpOutlined, CloseOutlined, PlusOutlined } from '@ant-design/icons';
import type { ButtonHTMLAttributes, ReactNode } from 'react';

/**
 * The keys are also the values that `icon` accepts, so a new entry here is enough to offer a new
 * icon.
 */
const GLYPHS = {
  plus: PlusOutlined,
  'arrow-up': ArrowUpOutlined,
  'arrow-down': ArrowDownOutlined,
  remove: CloseOutlined,
} as const;

interface GlyphIconButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  /** Its style: "info", "danger" and so on. */
  kind?: string;
  icon: keyof typeof GLYPHS;
}

export function GlyphIconButton({
  kind = 'default',
  icon,
  className = '',
  ...button
}: GlyphIconButtonProps): ReactNode {
  // The caller's attributes are spread first, so none of them can replace `type="button"`, which
  // keeps a press from submitting a surrounding form.
  const Glyph = GLYPHS[icon];
  return (
    <button {...button} type="button" className={`form-icon-button btn-${kind} ${className}`}>
      <Glyph />
    </button>
  );
}

interface AddButtonProps {
  className?: string;
  onClick: ButtonHTMLAttributes<HTMLButtonElement>['onClick'];
  disabled?: boolean;
  label?: string;
}

export const AddButton = ({ className = '', onClick, disabled, label }: AddButtonProps): ReactNode => (
  <div className="form-add">
    <GlyphIconButton
      kind="info"
      icon="plus"
      tabIndex={0}
      aria-label={label}
      className={`btn-add ${className}`}
      onClick={onClick}
      disabled={disabled}
    />
  </div>
);
