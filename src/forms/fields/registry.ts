import type { ComponentType, MouseEvent, ReactNode } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import type { WidgetProps } from '@/engine/contract';
import type { Definitions } from '../schema';
import type { FieldProps } from './scope';

/** How a form draws its nodes. Owners lay their own entries over the defaults. */
export interface Registry {
  fields: Readonly<Record<FieldKind, ComponentType<FieldProps>>>;
  /** Widgets that only this form knows, by name. */
  widgets: Readonly<Record<string, ComponentType<WidgetProps>>>;
  FieldTemplate: ComponentType<FieldTemplateProps>;
  ObjectFieldTemplate: ComponentType<ObjectTemplateProps>;
  ArrayFieldTemplate: ComponentType<ArrayTemplateProps>;
  definitions: Definitions;
  formContext: Readonly<Record<string, unknown>>;
}

export type FieldKind = 'ObjectField' | 'ArrayField' | 'AnyOfField' | 'OneOfField' | 'NullField';

export interface FieldTemplateProps {
  id: string;
  /** Dotted path of the field in the data. */
  name: string;
  /** Twelfths of a row. */
  span: number;
  hidden: boolean;
  children: ReactNode;
}

export interface ObjectTemplateProps {
  id: string;
  /** The fields of the record, and the entries whose keys are the user's own. */
  children: ReactNode;
  isHorizontal: boolean;
  /** The document itself, not a record inside it. */
  isRoot: boolean;
  canAdd: boolean;
  disabled: boolean;
  onAddClick: (event: MouseEvent) => void;
}

export interface ArrayRow {
  key: string;
  index: number;
  children: ReactNode;
  className: 'array-item';
  disabled: boolean;
  hasToolbar: boolean;
  hasMoveUp: boolean;
  hasMoveDown: boolean;
  hasRemove: boolean;
  onAddIndexClick: (index: number) => (event: MouseEvent) => void;
  onDropIndexClick: (index: number) => (event: MouseEvent) => void;
  onReorderClick: (from: number, to: number) => (event: MouseEvent<HTMLElement>) => void;
}

export interface ArrayTemplateProps {
  id: string;
  className: string;
  items: readonly ArrayRow[];
  title?: string;
  description?: string;
  canAdd: boolean;
  disabled: boolean;
  required?: boolean;
  onAddClick: (event: MouseEvent) => void;
}

export const definitionsOf = ({ definitions = {} }: DocumentSchema): Definitions => definitions;
