import { isEqualWith } from 'lodash-es';
import { isValidElement } from 'react';

/**
 * Whether two values differ in nothing that a table shows. Screens hand over new functions at every drawing, so those
 * count as equal; elements are compared by what they are made of.
 */
export const sameBesidesFunctions = (one: unknown, other: unknown): boolean =>
  isEqualWith(one, other, (left: unknown, right: unknown) => {
    if (left === right) return true;
    if (typeof left === 'function' && typeof right === 'function') return true;
    if (!isValidElement(left) || !isValidElement(right)) return undefined;
    return left.type === right.type && left.key === right.key && sameBesidesFunctions(left.props, right.props);
  });
