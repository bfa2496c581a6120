import { configOf } from '@/admin/templates/fields';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';
import { createUtilFunctions, evaluateRule, type HelperComponent } from '@/core/expressions';
import { type Dispatch, dispatch } from '@/core/store';
import { type SignedInUser, signedInUser } from '@/core/user';
import type { FormPageState, RefData } from '../contract';
import { taskGuide } from '../taskGuide';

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
export function ruleScope(component: HelperComponent, props: ShownField | object): object {
  const utilFunctions = createUtilFunctions(component);
  const { schema } = props as Partial<ShownField>;
  const context = { ...utilFunctions, ...component, schema, props };
  return { ...context, context, component, utilFunctions };
}

/** Whether a form or list is only looked at: its owner or the task guide says so, or its document is closed. */
export function getReadonlyPage(component: HelperComponent, { schema }: { schema?: DocumentSchema } = {}): boolean {
  const { readonlyPage } = component.props as { readonlyPage?: boolean | string };
  const isWanted = readonlyPage === true || readonlyPage === 'true';
  return isWanted || taskGuide().isTaskGuideReadOnlyPage(component) || isClosed(component, schema);
}

/** A released document whose form has a button for a new version is changed in that version only. */
function isClosed({ props, state }: HelperComponent, schema?: DocumentSchema): boolean {
  const { auditFormData } = (state ?? {}) as Partial<FormPageState>;
  if (auditFormData?.status !== 'RELEASE' || (props as { hideButtons?: boolean }).hideButtons) return false;
  return schema?.buttons?.some(({ onClick }) => onClick === 'newVersion') ?? false;
}

/** Whether an object field lays its children out side by side; only a setting of its own keeps them below each other. */
export const isHorizontalLayout = ({ schema }: { schema?: FieldSchema }): boolean =>
  schema?.uiSchema?.isHorizontalLayout !== false;
