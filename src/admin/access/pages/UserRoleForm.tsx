/*
 * Shows a user read-only, either with base data and roles or with the roles alone. Both views open
 * through `showDetails` and share `readUser`, whose result is spread into the drawing components.
 * The names in them are links that open the organisation, from which `showUser` can be called
 * again, or the role.
 */
import { Field, Fields } from '@/components/Fields';
import { Section } from '@/components/Section';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { NameLink } from '@/lists/rows/RowsPage';
import { dataIn } from '../calls';
import { getRolesByUserAndOrg } from '../RoleService';
import type { ExtendedAttribute, Role, User } from '../types';
import { initialextends, initUserEdit } from '../UserService';
import { Validity } from '../Validity';
import { showDetails } from './details';
import { showOrganization } from './OrganizationDrawerView';
import { showRole } from './RoleDetailDialog';

type Named = Pick<User, 'id' | 'username'>;

/** Shows who a user is, where the user works, and with which roles. */
export const showUser = ({ id, username }: Named): void =>
  showDetails({
    title: trStr(`用户详情—${username}`, `User — ${username}`),
    // Only the id and account name of the caller's record are used; everything shown below the
    // title is read afresh.
    read: () => readUser(id),
    draw: (known) => (
      <>
        <BaseInfo {...known} />
        <Roles {...known} title={trStr('所属机构和角色', 'Organisations and roles')} />
      </>
    ),
  });

/** The roles alone, for whoever assigns some of them. */
export const showUserRoles = ({ id, username }: Named): void =>
  showDetails({
    title: trStr(`用户角色—${username}`, `Roles of ${username}`),
    read: () => readUser(id),
    draw: (known) => <Roles {...known} />,
  });

/**
 * Reads in two steps, because the roles are asked for per organisation and those are known only
 * from the user. A user in three organisations costs five calls: two at first, then three side by
 * side. If one of them rejects, the whole reading fails.
 */
async function readUser(id: string) {
  const [user, attributes = []] = await Promise.all([
    initUserEdit({ id }).then(dataIn<User>),
    initialextends({ entityType: 'com.marbex.domain.User', entityId: id }).then(dataIn<ExtendedAttribute[]>),
  ]);
  // The order of the user's organisations is kept, whichever answer comes first. One without roles
  // gets an empty list, so `Roles` can rely on `roles` being there.
  const places = await Promise.all(
    (user?.organizations ?? []).map(async (place) => ({
      ...place,
      roles: dataIn(await getRolesByUserAndOrg({ userId: id, orgId: place.id })) ?? [],
    })),
  );
  return { user, attributes, places };
}

/**
 * Derived from `readUser`, so a change of what it returns is checked in the components that draw
 * it.
 */
type Known = Awaited<ReturnType<typeof readUser>>;

/**
 * `user` can be undefined when the answer held no data; the fields are then drawn without text. An
 * attribute without a title is labelled with its code.
 */
const BaseInfo = ({ user, attributes }: Known) => (
  <Section>
    <Fields>
      <Field label={trStr('账户名', 'Account')} text={user?.username} />
      <Field label={trStr('用户名', 'Name')} text={user?.name} />
      <Field label={trStr('邮箱', 'E-mail')} text={user?.email} />
      <Field label={trStr('手机号', 'Telephone')} text={user?.telno} />
      <Field label={trStr('状态', 'State')} text={<Validity valid={user?.valid} />} />
      {attributes.map(({ code, title, value }) => (
        <Field key={code} label={trStr(title || code)} text={value} />
      ))}
    </Fields>
  </Section>
);

/**
 * An organisation without roles still gets its line, with `false` in place of a text.
 */
const Roles = ({ places, title }: Known & { title?: string }) => (
  <Section title={title}>
    <Fields>
      {places.map((place) => (
        <Field
          key={place.id}
          size="full"
          label={<NameLink onClick={() => showOrganization(place, showUser)}>{place.organizationName}</NameLink>}
          text={place.roles.length > 0 && <RoleNames roles={place.roles} />}
        />
      ))}
    </Fields>
  </Section>
);

/**
 * The separator stands before every name but the first, so three roles get two of them.
 */
const RoleNames = ({ roles }: { roles: readonly Role[] }) =>
  roles.map((role, at) => (
    <span key={role.id}>
      {at > 0 && nameSeparator()}
      <NameLink onClick={() => showRole(role)}>{role.roleName}</NameLink>
    </span>
  ));
