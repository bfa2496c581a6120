import { configOf } from '@/admin/templates/fields';
import type { ButtonRecord, DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { createUtilFunctions, evaluateRule, getValue, type HelperComponent, orElse, scopeOf } from '@/core/expressions';
import { type Dispatch, dispatch } from '@/core/store';
import { taskGuide } from '@/core/taskGuide';
import { type SignedInUser, signedInUser } from '@/core/user';
import type { FormPageState, RefData } from './contract';

export interface ShownField {
  schema: FieldSchema;
  refData?: RefData;
  user?: SignedInUser;
  dispatch?: Dispatch;
  readonlyPage?: boolean | string;
  [member: string]: unknown;
}

/** Whether a field is drawn: its place in the page, the user's roles and its own rule decide. A rule that fails shows it. */
export function isShowField(props: ShownField, component: HelperComponent): boolean {
  const { canCollapsed, requiresRoles, showExpression } = configOf(props.schema);
  if (canCollapsed && props.refData?._isCollapse) return false;
  if (requiresRoles?.length && !holdsRole(requiresRoles, props.user ?? signedInUser())) return false;
  if (!showExpression) return true;
  try {
    return Boolean(evaluateRule(showExpression, ruleScope(component, props)));
  } catch {
    return true;
  }
}

interface RuledField {
  schema: FieldSchema;
  value?: unknown;
  options?: unknown;
  required?: unknown;
  disabled?: unknown;
  readonly?: unknown;
  readonlyPage?: unknown;
}

/** Whether a field has to be filled in: its own rule decides, or else its form, or what its widget says. */
export function isMust(props: RuledField, required = Boolean(props.required)): boolean {
  const rule = configOf(props.schema).isMust;
  if (typeof rule !== 'string') return typeof rule === 'boolean' ? rule : required;
  const { value, options, disabled, readonly, readonlyPage } = props;
  return orElse(required, () =>
    Boolean(evaluateRule(rule, { props, value, options, required, disabled, readonly, readonlyPage })),
  );
}

/** Whether one of the field's own rules asks for a value. It says in its own words that there is none. */
export const isAskedByRule = (props: RuledField): boolean =>
  Boolean(
    props.schema.uiSchema?.rules?.some(({ required }) =>
      orElse(false, () => Boolean(getValue(required, scopeOf(props)))),
    ),
  );

/** Whether a field can't be changed: its form says so, or its own setting. */
export function isDisabled(props: RuledField): boolean {
  const { disabled } = configOf(props.schema);
  const isOff = orElse<unknown>(false, () => getValue(disabled, scopeOf(props)));
  return Boolean(props.disabled || props.readonly || isOff);
}

/** Whether a page shows one of the buttons of its schema. A rule that fails hides it. */
export function isShowButton(
  { showExpression }: ButtonRecord,
  component: HelperComponent,
  schema?: { buttons?: ButtonRecord[] },
): boolean {
  if (!showExpression) return true;
  // A form page holds its data itself, where fields and lists get theirs.
  const { currentFormData } = (component.state ?? {}) as Partial<FormPageState>;
  const data = currentFormData && { rootFormData: currentFormData, formData: currentFormData };
  const props = { ...data, ...component.props, ...(schema && { schema }) };
  return orElse(false, () => Boolean(evaluateRule(showExpression, ruleScope(component, props))));
}

let askedFor: unknown;

/** Until the roles have arrived nobody holds any; one request fetches them for all fields that ask. */
function holdsRole(codes: readonly string[], { userRole, currentUser }: SignedInUser): boolean {
  if (userRole?.length) return userRole.some(({ code }) => code !== undefined && codes.includes(code));
  if (currentUser && askedFor !== currentUser) {
    askedFor = currentUser;
    void dispatch({ type: 'user/getUserRole', payload: {} }).catch(() => {
      askedFor = undefined;
    });
  }
  return false;
}

/** What the rules of fields and buttons see. */
function ruleScope(component: HelperComponent, props: ShownField | object): object {
  const { schema } = props as Partial<ShownField>;
  return scopeOf({
    component,
    props,
    state: component.state,
    schema,
    get utilFunctions() {
      return createUtilFunctions(component);
    },
  });
}

/** Whether a form or list is only looked at: its owner or the task guide says so, or its document is closed. */
export function getReadonlyPage(component: HelperComponent, { schema }: { schema?: DocumentSchema } = {}): boolean {
  const { readonlyPage } = component.props as { readonlyPage?: boolean | string };
  const isWanted = readonlyPage === true || readonlyPage === 'true';
  return isWanted || taskGuide().isTaskGuideReadOnlyPage(component) || isClosed(component, schema);
}

/** A released document whose form has a button for a new version is changed in that version only. */
export function isClosed({ props, state }: HelperComponent, schema?: DocumentSchema): boolean {
  const { auditFormData } = (state ?? {}) as Partial<FormPageState>;
  if (auditFormData?.status !== 'RELEASE' || (props as { hideButtons?: boolean }).hideButtons) return false;
  return schema?.buttons?.some(({ onClick }) => onClick === 'newVersion') ?? false;
}

/** Whether an object field lays its children out side by side; only a setting of its own keeps them below each other. */
export const isHorizontalLayout = ({ schema }: { schema?: FieldSchema }): boolean =>
  schema?.uiSchema?.isHorizontalLayout !== false;
