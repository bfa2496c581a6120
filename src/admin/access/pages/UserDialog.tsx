/*
 * Creates or edits a user in a record dialog. `editUser` first reads the user, if there is an id,
 * and the extended attributes; only then does it open the form with initial values built from
 * them. On saving, the form's main and other organisations are turned back into one list of links,
 * and an existing user is compared with a fresh reading before the write. Whether `user` was read
 * decides between creating and editing throughout.
 */
import { Form, Input } from 'antd';
import { pick } from 'lodash-es';
import { Field } from '@/components/Fields';
import { PasswordInput } from '@/components/PasswordInput';
import { openRecord } from '@/components/RecordDialog';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { accountRules, EmailField, telephoneRules } from '../ContactFields';
import { dataIn } from '../calls';
import { strategyFor, useNewPassword } from '../newPassword';
import type { Registration } from '../RegistrationService';
import { saveRecord, unlessChanged } from '../saving';
import type { ExtendedAttribute, User, UserOrganization } from '../types';
import { existTelephone, existUser, initialextends, initUserEdit, saveOrUpdate } from '../UserService';
import { AttributeFields, attributesFrom, isFree, NeededText, needed, TreeBox, ValidField, valuesOf } from './fields';

const ENTITY = 'com.marbex.domain.User';

/**
 * The organisations as the form holds them, in two fields. `placesOf` makes this from a user's
 * list and `linksOf` turns it back into one.
 */
export interface Places {
  primary?: string;
  /** The other organisations. */
  others?: string[];
}

interface Values extends Pick<User, 'username' | 'name' | 'telno' | 'email' | 'valid'>, Places {
  password?: string;
  attributes?: Record<string, string>;
}

/**
 * `organization` and `registration` only prefill the form, except that the registration's id is
 * also sent when saving.
 */
interface Edited {
  id?: string;
  /** Where a new user works as a rule. */
  organization?: string;
  /** Whose account it becomes, with the password that was chosen then. */
  registration?: Registration;
  onSaved: () => unknown;
}

/** Opens the dialog that creates a user or edits one. */
export async function editUser({ id, organization, registration, onSaved }: Edited): Promise<void> {
  // Used twice: for the first filling of the form and again before saving. Without an id it gives
  // undefined, which marks a new user from here on.
  const read = async () => (id ? dataIn<User>(await initUserEdit({ id })) : undefined);
  // Both readings run side by side, and a failure of either keeps the dialog from opening. The
  // attributes are asked for without an id as well, since a new user's form shows them too.
  const [user, attributes = []] = await Promise.all([
    read(),
    initialextends({ entityType: ENTITY, entityId: id }).then(dataIn<ExtendedAttribute[]>),
  ]);
  // Keeps what was read at the opening, cut down to what the dialog saves, so that changes in
  // other properties of the user don't count.
  const demandSame = unlessChanged(editedIn(user), async () => editedIn(await read()));
  // `attributes`, `password` and the two organisation fields are taken out of the values because
  // they travel in another shape; the rest goes into the record unchanged.
  const save = async ({ attributes: typed, password, primary, others, ...values }: Values, once: object) => {
    // The record carries no password. It is added in the callback below, and only for a new user.
    const record = { id: user?.id, ...values, organizations: linksOf({ primary, others }) };
    // Must come before the write and be awaited: if it rejects, nothing is saved. A new user has
    // no earlier state to compare.
    if (user) await demandSame();
    await saveRecord(once, record, ({ id, ...changed }, how) =>
      saveOrUpdate(
        {
          entityType: ENTITY,
          entityId: id ?? null,
          entityExtAttributes: attributesFrom(attributes, typed),
          registrationId: registration?.id,
          // A new user may have arisen at a try whose answer was lost, with the password of then.
          user: { ...changed, id, ...(!user && { password }) } as never,
        },
        how,
      ),
    );
    const { username } = values;
    message.success(
      user
        ? trStr(`修改用户 ${username} 成功`, `${username} was changed`)
        : trStr(`新建用户 ${username} 成功`, `${username} was created`),
    );
  };
  // In `initial`, later spreads win: the defaults come first, then the registration, then the
  // stored user. For a new user `placesOf` gives nothing, so the suggested organisation stays; an
  // empty one becomes undefined and leaves the field unfilled. The general failure code is tied to
  // the password only under the same condition that shows that field: no user and no registration.
  openRecord<Values>({
    title: user ? trStr(`编辑用户—${user.username}`, `Edit user — ${user.username}`) : trStr('新建用户', 'New user'),
    initial: {
      valid: '1',
      primary: organization || undefined,
      ...(registration && pick(registration, ['username', 'name', 'telno', 'email'])),
      ...user,
      ...placesOf(user),
      attributes: valuesOf(attributes),
    },
    save,
    refusedAt: {
      [codeConstants.USERNAME_EXIST.code]: 'username',
      [codeConstants.TELNO_EXIST.code]: 'telno',
      [codeConstants.ORGNIZATION_INVALID_EXIST.code]: 'primary',
      // The server says what the organisation asks of a password.
      ...(!user && !registration && { [codeConstants.FAILURE.code]: 'password' }),
    },
    fields: <UserFields user={user} attributes={attributes} hasPassword={Boolean(user ?? registration)} />,
    onSaved,
  });
}

/** What the dialog saves of a user. */
const editedIn = (user: User | undefined) => ({
  ...pick(user, ['username', 'name', 'telno', 'email', 'valid', 'attributes']),
  ...placesOf(user),
});

interface FieldsProps {
  user?: User;
  attributes: readonly ExtendedAttribute[];
  /**
   * True for an existing user or one from a registration; the field for a first password is then
   * left out.
   */
  hasPassword: boolean;
}

/**
 * `validateFirst` stops at the first rule that fails, so the server is asked about a name or
 * number only once the plain rules have passed. The debounce waits 300 ms after typing before
 * checking. `isFree` is also told the user's present value.
 */
function UserFields({ user, attributes, hasPassword }: FieldsProps) {
  return (
    <>
      <Field
        name="username"
        label={trStr('账户名', 'Account')}
        validateFirst
        validateDebounce={300}
        rules={[...accountRules(), isFree((username) => existUser({ username }), user?.username)]}
      >
        <Input autoComplete="off" />
      </Field>
      <NeededText name="name" label={['用户名', 'Name']} />
      <Field
        name="telno"
        label={trStr('手机号', 'Telephone')}
        validateFirst
        validateDebounce={300}
        rules={[...telephoneRules(), isFree((telno) => existTelephone({ telno, id: user?.id }), user?.telno)]}
      >
        <Input inputMode="tel" />
      </Field>
      <EmailField />
      {!hasPassword && <FirstPassword />}
      <ValidField />
      <PlaceFields />
      <AttributeFields attributes={attributes} />
    </>
  );
}

/** The organisation that the user is to work in says what the password has to be like. */
function FirstPassword() {
  // Follows the choice of the main organisation, so the password rule changes with it.
  // `dependencies` on the field makes a password that was already checked be checked again after
  // that choice.
  const orgId = Form.useWatch('primary') ?? '';
  const { rule, hint } = useNewPassword(orgId, () => strategyFor({ userId: '', orgId }));
  return (
    <Field
      name="password"
      label={trStr('密码', 'Password')}
      size="full"
      dependencies={['primary']}
      rules={[...needed(trStr('请输入密码', 'Please enter a password')), rule]}
    >
      <PasswordInput hint={hint} autoComplete="new-password" maxLength={50} />
    </Field>
  );
}

/** Where a user works: in one organisation first of all, and perhaps in others. */
export const PlaceFields = () => (
  <>
    <Field
      name="primary"
      label={trStr('主机构', 'Main organisation')}
      rules={needed(trStr('请选择主机构', 'Please choose the main organisation'))}
    >
      <TreeBox of="organization" />
    </Field>
    <Field name="others" label={trStr('其他机构', 'Others')}>
      <TreeBox of="organization" multiple />
    </Field>
  </>
);

/**
 * Splits the links by `isDefault`: a with '1' and b with '0' give primary a and others [b].
 * Without a user the result has no keys at all, so spreading it overwrites nothing.
 */
export function placesOf(user: User | undefined): Places {
  if (!user) return {};
  const isPrimary = ({ isDefault }: UserOrganization) => isDefault === '1';
  const all = user.organizations ?? [];
  return { primary: all.find(isPrimary)?.id, others: all.filter((one) => !isPrimary(one)).map(({ id }) => id) };
}

/**
 * The way back from `placesOf`. The main organisation comes first and is dropped from the others:
 * primary a with others [a, b] gives a with '1' and b with '0', so a is not linked twice. The
 * form's required rule keeps `primary` from being empty.
 */
export const linksOf = ({ primary = '', others = [] }: Places) => [
  { id: primary, isDefault: '1' },
  ...others.filter((id) => id !== primary).map((id) => ({ id, isDefault: '0' })),
];
