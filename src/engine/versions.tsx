/*
 * Compares a field's value in two versions and draws a differing one with the earlier value in a
 * tooltip. The renderer does no comparing itself: it marks whatever it is given.
 */
import { Tooltip } from 'antd';
import type { ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';

interface FieldComponent {
  props: { schema?: FieldSchema };
}

/**
 * Two empty values count as the same, whatever their kind. Records match by their JSON text, but 1
 * and "1" differ.
 */
export const isSameInVersions = (one: unknown, other: unknown): boolean =>
  isEmptyValue(one) ? isEmptyValue(other) : one === other || JSON.stringify(one) === JSON.stringify(other);

/** Marks a value that differs from the version the document is compared with, and tells the earlier one. */
export function renderVersionDifferentContent(
  { props }: FieldComponent,
  current: ReactNode,
  compared: ReactNode,
): ReactNode {
  // Only an explicit false turns the mark off; a missing setting keeps it.
  if (configOf(props.schema).isShowDifference === false) return current;
  const none = trStr('(空)', '(empty)');
  return (
    <Tooltip
      placement="bottom"
      title={
        <>
          {trStr('对比版本：', 'Compared version: ')}
          {isEmptyValue(compared) ? none : compared}
        </>
      }
    >
      <span className="form-different">{isEmptyValue(current) ? none : current}</span>
    </Tooltip>
  );
}
