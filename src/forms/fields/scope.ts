import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import type { BusinessDocument, FormValues } from '@/core/documents';
import type { HelperComponent } from '@/core/expressions';
import type { SignedInUser } from '@/core/user';
import type { FormStore, RefData, TaskGuideProps, WidgetProps } from '@/engine/contract';
import type { FormModel, Path } from '../FormModel';
import type { Registry } from './registry';

/** What a form hands to all its fields. A new record draws them all again. */
export interface FormScope extends TaskGuideProps {
  model: FormModel;
  form: FormStore;
  /** The screen that the rules of fields see as `component`. */
  component: HelperComponent;
  user: SignedInUser;
  rootSchema: DocumentSchema;
  idPrefix: string;
  readonlyPage: boolean;
  disabled: boolean;
  refData: RefData;
  parentFormData?: FormValues;
  auditFormData?: WidgetProps['auditFormData'];
  historyDocument?: BusinessDocument;
  onFrush?: () => void;
  errors: FieldErrors;
  registry: Registry;
}

/** The messages that stand beside fields. */
export interface FieldErrors {
  /** Checks fields once more, as soon as the change that concerns them is through. */
  recheck(paths: readonly Path[]): void;
  /** Those of the fields below a path; their own paths begin there. */
  below(path: Path): { path: Path; messages: string[] }[];
  /** Shows messages beside fields below a path, once these have been drawn. */
  show(path: Path, errors: { path: Path; messages: string[] }[]): void;
}

/** What every field gets. Its value, and all that depends on other values, it takes from the form's model itself. */
export interface FieldProps {
  name: string;
  schema: FieldSchema;
  path: Path;
  scope: FormScope;
  required?: boolean;
  autofocus?: boolean;
  /** Lets an embedded list place its buttons in the header of the panel around it. */
  setPanelExtra?: WidgetProps['setPanelExtra'];
}

export const idOf = ({ path, scope }: Pick<FieldProps, 'path' | 'scope'>): string =>
  [scope.idPrefix, ...path].join('_');
