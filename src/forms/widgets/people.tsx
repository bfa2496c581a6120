/** Fields that hold users or organisations, by their ids. */
import { PlusOutlined } from '@ant-design/icons';
import { Button, Divider, Select } from 'antd';
import { type ReactNode, useState } from 'react';
import type { Organization, User } from '@/admin/access/types';
import { configOf } from '@/admin/templates/fields';
import { clearable } from '@/components/clearable';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { onDemand } from '@/components/onDemand';
import type { FormValues } from '@/core/documents';
import { getDefaultValue } from '@/core/utils';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import type { Control, WidgetProps } from '@/engine/contract';
import { widget } from '@/engine/frame';
import { doMapValues, fillRecord } from '@/engine/mapping';
import type { Choice, Setting } from '@/engine/settings';
import { condition, filledFields } from './parts/declared';
import { emptyNote, listOf, pleaseSelect } from './parts/options';
import { NamedPickerBox, PickerDialog } from './parts/PickerBox';
import {
  allRoles,
  chosenUser,
  findOrganization,
  findUser,
  ownPlace,
  type PickCondition,
  usersOfRole,
} from './parts/people';
import { readsAs } from './parts/readsAs';
import { computed, type FieldProps, functionOf, isOn, settingOf } from './parts/settings';

const UserPickerList = onDemand(() => import('./parts/UserPickerList'), 'UserPickerList');
const OrganizationPickerTree = onDemand(() => import('./parts/OrganizationPickerTree'), 'OrganizationPickerTree');

/** Ids are stored as a list, as one id, or as a text of several. */
const idsOf = (value: unknown): string[] =>
  (typeof value === 'string' ? value.split(',') : listOf(value)).map(String).filter(Boolean);

/**
 * An id that nobody has reads as the empty text here, since `findUser` then gives an empty record;
 * `chosenUser` falls back to the id instead.
 */
const nameOf = async (id: string): Promise<string> => (await findUser(id)).name ?? '';
/**
 * Asks for all names at once and keeps the order of the ids. One failed look-up rejects the whole
 * text.
 */
const namesOf = async (value: unknown): Promise<string> =>
  (await Promise.all(idsOf(value).map(nameOf))).join(nameSeparator());
/**
 * No `known` is given, so even a table cell has to ask for its names; only an empty value is
 * answered without asking.
 */
const userNames = readsAs<unknown, FieldProps>(namesOf);

/**
 * The setting as it is stored: an expression in `groupId` is not computed here.
 */
const conditionOf = (props: FieldProps): PickCondition | undefined => configOf(props.schema).condition as PickCondition;

/** A code stands for a value that depends on the user. */
const startingWith = (...choice: Choice): Setting => ({
  kind: 'text',
  label: ['初始值', 'Initial value'],
  isComputed: true,
  choices: [choice],
});

export const RbacUserSelectWidget = widget<string>({
  title: ['选择用户', 'User'],
  settings: { defaultValue: startingWith('currentUser', '当前用户', 'Who is signed in'), condition, ...filledFields },
  draw: (control) => (
    <NamedPickerBox control={control} ids={idsOf(control.value)} namesOf={() => namesOf(control.value)}>
      {(close) => (
        <UserPickerList
          {...control.props}
          single
          condition={conditionOf(control.props)}
          onCancel={close}
          onSelect={(picked) => {
            takeUser(control, picked as User);
            close();
          }}
        />
      )}
    </NamedPickerBox>
  ),
  ...userNames,
  // The code "currentUser" becomes the id of whoever is signed in, or the empty text if there is
  // no such user. Everything else goes through `getDefaultValue`.
  defaultOf: (props) => {
    const { defaultValue } = configOf(props.schema);
    return defaultValue === 'currentUser' ? ownPlace().userId : (getDefaultValue(defaultValue, props) as string);
  },
});

/** The picked user may bring values for other fields. */
function takeUser({ config, props, process, report, input }: Control<string>, user: User): void {
  // Either setting alone is enough to start the mapping. Without both, `values` stays empty and
  // only the id is reported.
  const { mapValues, excludeKeys, keyMapping, refreshFormKey } = config;
  let values: FormValues = {};
  if (mapValues || excludeKeys) {
    const item = { ...user, content: { formData: { ...user } } };
    values = doMapValues({ item, mapValues: mapValues as Record<string, string>, excludeKeys, keyMapping });
    fillRecord(props, values);
  }
  // A mapping that has a value for this very field wins: with `label` "approver" and mapped values
  // { approver: "x" }, the id is not reported over the "x". A key that is present counts even if
  // its value is undefined.
  if (!(props.label in values)) report(user.id);
  // Receives the name, not the id, and runs even when the mapping has set the field and nothing
  // was reported.
  process(user.name);
  if (refreshFormKey) props.refData.refreshFormKey?.();
  // Put off until the running handler has finished, so that the blur comes after the values above
  // were handed on.
  setTimeout(input.onBlur);
}

/** Screens that place a picker outside a form are told who asked and in which document. */
const isOutsideForm = ({ form, isCell }: FieldProps): boolean => !form && !isCell;

/**
 * `userId` carries whatever the caller passes: whole user records from `ManyUsers`, ids from
 * `RoleUsers`.
 */
const changeRecord = (name: string, userId: unknown, { rootFormData, auditFormData }: FieldProps) => ({
  widget: name,
  userId,
  rootFormData,
  auditFormData,
});

export const RbacMultiUserSelectWidget = widget<unknown>({
  title: ['选择多个用户', 'Several users'],
  settings: { condition, editable: { kind: 'switch', label: ['只读页可编辑', 'Open on read-only pages'] } },
  draw: (control) => <ManyUsers control={control} />,
  ...userNames,
  staysEditable: (props) => isOn(configOf(props.schema).editable),
});

/**
 * Works in two ways. In a form or a table cell the field's value becomes the list of ids;
 * elsewhere a change record with the picked users is reported and the names are drawn below the
 * button. Both share one list and differ in what they do with its result.
 */
function ManyUsers({ control }: { control: Control<unknown> }): ReactNode {
  const { value, props, process, report } = control;
  const list = (close: () => void, take: (users: User[]) => void) => (
    <UserPickerList
      single={false}
      condition={conditionOf(props)}
      value={idsOf(value)}
      onCancel={close}
      onSelect={(picked) => {
        // Anything but a list counts as nobody, which empties the field in a form.
        take(Array.isArray(picked) ? picked : []);
        close();
      }}
    />
  );
  if (isOutsideForm(props)) {
    return (
      <>
        <PickerDialog opener={(open) => <Button icon={<PlusOutlined />} onClick={open} />}>
          {(close) => list(close, (users) => report(changeRecord('RbacMultiUserSelectWidget', users, props)))}
        </PickerDialog>
        <Names value={value} />
      </>
    );
  }
  return (
    <NamedPickerBox control={control} ids={idsOf(value)} namesOf={() => namesOf(value)}>
      {(close) =>
        list(close, (users) => {
          // `process` gets the whole records, while the field keeps only their ids.
          process(users);
          report(users.map(({ id }) => id));
        })
      }
    </NamedPickerBox>
  );
}

function Names({ value }: { value: unknown }): ReactNode {
  const ids = idsOf(value);
  // The joined ids are the key, so another selection asks anew. Until the names are there, the
  // empty default draws none.
  const { value: names = [], ...lookUp } = useLookUp(ids.join(','), () => Promise.all(ids.map(nameOf)));
  return (
    <>
      {names.map((name, at) => (
        <div key={at}>{name}</div>
      ))}
      <LookUpFailure {...lookUp} />
    </>
  );
}

const organizationName = async (id: unknown) => (await findOrganization(String(id))).organizationName ?? '';

export const RbacGroupSelectWidget = widget<string>({
  title: ['选择机构', 'Organisation'],
  settings: {
    defaultValue: startingWith('currentUserGroup', '当前用户的机构', 'That of who is signed in'),
    condition,
    isItemSelectReturn: { kind: 'function', label: ['可选条件', 'Which can be chosen'] },
  },
  draw: (control) => (
    <NamedPickerBox control={control} ids={idsOf(control.value)} namesOf={() => organizationName(control.value)}>
      {(close) => (
        <OrganizationPickerTree
          {...control.props}
          condition={conditionOf(control.props)}
          isItemSelectReturn={functionOf(control.props, 'isItemSelectReturn')}
          onCancel={close}
          onSelect={(picked: Organization) => {
            // Goes through `change` with the id alone; unlike a picked user, an organisation
            // brings no values for other fields.
            control.change(picked.id);
            close();
          }}
        />
      )}
    </NamedPickerBox>
  ),
  ...readsAs<unknown, FieldProps>(organizationName),
  defaultOf: (props) => {
    const { defaultValue } = configOf(props.schema);
    // Takes the first of the user's own organisations, or the empty text if there is none.
    return defaultValue === 'currentUserGroup'
      ? ownPlace().organizationId
      : (getDefaultValue(defaultValue, props) as string);
  },
});

interface UserGroup {
  label: string;
  users: readonly User[];
  /** Holders of no configured role, who are shown because they are chosen. */
  isInvalid?: boolean;
}

function roleCodesOf(props: FieldProps): string[] {
  const { roleCode } = configOf(props.schema);
  const codes = computed(roleCode, props);
  // A plain text is one role code and is not split at commas. An expression has to give a list; if
  // it fails or gives anything else, there are no roles.
  if (typeof roleCode === 'string' && !roleCode.startsWith('$')) return [roleCode];
  return Array.isArray(codes) ? codes.map(String) : [];
}

/** The users of each role; the settings may order them by name, and put those whom they don't name first. */
export async function groupsOf(codes: readonly string[], userOrder: Record<string, string[] | undefined> = {}) {
  // Needed only for the labels. A code that is not among the valid roles is shown as it stands.
  const roles = await allRoles();
  // Keyed by label, so a code that is named twice gives one group.
  const groups = new Map<string, UserGroup>();
  for (const code of codes) {
    const label = roles.find((role) => role.code === code)?.roleName ?? code;
    const order = userOrder[code] ?? [];
    // Copied because `sort` rearranges a list in place.
    const users = [...(await usersOfRole(code))];
    // A name that is missing from the order has index -1 and so comes first: with the order Ann,
    // Bob, the users Bob, Cy, Ann get 1, -1, 0 and end up as Cy, Ann, Bob.
    if (order.length) users.sort((one, other) => order.indexOf(one.name) - order.indexOf(other.name));
    groups.set(label, { label, users });
  }
  return [...groups.values()];
}

/**
 * Two look-ups follow each other: first the users of the configured roles, then those chosen ids
 * that the first did not bring. Together they make the groups of the drop-down, so that a chosen
 * user keeps a name after losing the role.
 */
function RoleUsers({ control }: { control: Control<unknown> }): ReactNode {
  const { value, disabled, change, props, input } = control;
  const isMultiple = props.schema.type === 'array';
  const codes = roleCodesOf(props);
  const loaded = useLookUp(codes.join(','), () => groupsOf(codes, settingOf(props, 'userOrder')));
  const chosen = idsOf(value);
  const known = new Set(loaded.value?.flatMap(({ users }) => users.map(({ id }) => id)));
  // Stays empty until the roles are read; otherwise every chosen id would pass for unknown and be
  // asked for. With "a,b" chosen and only "a" in the groups, "b" is left.
  const unknown = loaded.value ? chosen.filter((id) => !known.has(id)) : [];
  // An undefined key means that there is nothing to ask for.
  const others = useLookUp(unknown.join(',') || undefined, () => Promise.all(unknown.map(chosenUser)));
  // A new list, so that the push below does not add to the looked-up value, which outlives this
  // drawing.
  const groups: UserGroup[] = [...(loaded.value ?? [])];
  if (others.value) groups.push({ label: trStr('无效', 'Invalid'), users: others.value, isInvalid: true });

  const outside = isOutsideForm(props);
  const [shown, setShown] = useState<unknown>();
  // Outside a form, what was picked here goes before the value of the field, once there is such a
  // pick.
  const selection = outside && shown !== undefined ? idsOf(shown) : chosen;
  const select = (next: unknown) => {
    if (!outside) change(next);
    else {
      setShown(next);
      // The receiver gets `setShown` as `updateValue` and can thereby replace the selection that
      // is shown.
      change({ ...changeRecord('SelectUserFromRoleWidget', next, props), updateValue: setShown });
    }
  };
  // A user whose `valid` is not "1" is disabled, and dropped from the menu unless selected.
  // "Select all" passes the ids through a set because one user may hold several roles; preventing
  // its mouse-down default keeps the focus in the control. Clearing gives an empty list when
  // several can be chosen, otherwise undefined.
  return (
    <>
      <Select
        {...input}
        mode={isMultiple ? 'multiple' : undefined}
        value={isMultiple ? selection : selection[0]}
        disabled={disabled}
        loading={loaded.isLoading}
        {...clearable}
        showSearch={{ optionFilterProp: 'label' }}
        placeholder={disabled ? '–' : pleaseSelect()}
        notFoundContent={emptyNote({ ...loaded, value: undefined, options: [] })}
        options={groups.map(({ label, users, isInvalid }) => ({
          label,
          title: label,
          options: users
            .map(({ id, name, valid }) => ({ value: id, label: name, disabled: isInvalid || valid !== '1' }))
            // Who was chosen keeps a name.
            .filter(({ value: id, disabled: isGone }) => !isGone || selection.includes(id)),
        }))}
        popupRender={(menu) =>
          isMultiple && groups.length ? (
            <>
              {menu}
              <Divider className="form-menu-divider" />
              <Button
                type="text"
                block
                icon={<PlusOutlined />}
                onMouseDown={(event) => event.preventDefault()}
                onClick={() => select([...new Set(groups.flatMap(({ users }) => users.map(({ id }) => id)))])}
              >
                {trStr('全选', 'Select all')}
              </Button>
            </>
          ) : (
            menu
          )
        }
        onChange={(next) => select(next ?? (isMultiple ? [] : undefined))}
      />
      <LookUpFailure {...loaded} />
      <LookUpFailure {...others} />
    </>
  );
}

/**
 * Whether it holds one id or a list follows from the schema's type, not from a setting.
 */
export const SelectUserFromRoleWidget = widget<unknown>({
  title: ['按角色选择用户', 'Users of a role'],
  settings: {
    roleCode: { kind: 'role', label: ['角色Code', 'Role'], isComputed: true },
    userOrder: { kind: 'json', label: ['人员顺序', 'Order of the users'], isComputed: true },
  },
  draw: (control) => <RoleUsers control={control} />,
  ...readsAs<unknown, WidgetProps>(async (value) =>
    (await Promise.all(idsOf(value).map(nameOf))).join(nameSeparator()),
  ),
});
