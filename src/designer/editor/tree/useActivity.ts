import { type FocusEvent, useState } from 'react';

/**
 * Whether the pointer or the focus is in a row; what a row opens belongs to it. Long templates must answer at once, so a
 * row at rest is made of plain elements, and the kit's controls come to the row where the user is.
 */
export function useActivity(isAlways = false) {
  const [isPointed, setPointed] = useState(false);
  const [isFocused, setFocused] = useState(false);
  return {
    isActive: isAlways || isPointed || isFocused,
    onPointerEnter: () => setPointed(true),
    onPointerLeave: () => setPointed(false),
    onFocus: () => setFocused(true),
    onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => setFocused(currentTarget.contains(relatedTarget)),
  };
}
