/*
 * Reads a role with its menus, permissions and parent, and draws them for reading only. All
 * requests are made before the first drawing, so the components receive finished data and hold no
 * state. Ids of organisations become names through one function that the reading step hands along
 * with the records.
 */
import { Tree } from 'antd';
import { Field, Fields } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { labelIn } from '../dictionary';
import { currentRoleMenu } from '../MenuService';
import { currentRolePermission } from '../PermissionService';
import { initRoleEdit } from '../RoleService';
import type { Menu, Permission, Role } from '../types';
import { getAllGroupIdAndName } from '../UserService';
import { Validity } from '../Validity';
import styles from './access.module.css';
import { showDetails } from './details';
import { readRoleOptions } from './RoleDialog';
import { type Grantable, nodesOf } from './transfer';

/** Shows a role and what it is granted. */
export const showRole = ({ id, roleName }: Pick<Role, 'id' | 'roleName'>): void =>
  showDetails({
    title: trStr(`角色详情—${roleName}`, `Role — ${roleName}`),
    // Reading and drawing are given as functions: showDetails gets the result of the first and
    // passes it to the second.
    read: () => readRole(id),
    draw: (known) => <RoleDetails {...known} />,
  });

/**
 * Five independent requests run side by side, and one that rejects makes the whole reading fail.
 */
async function readRole(id: string) {
  const [role, options, menus, permissions, names] = await Promise.all([
    initRoleEdit({ id }).then(dataIn<Role>),
    readRoleOptions(),
    currentRoleMenu({ id }).then(dataIn<Menu[]>),
    currentRolePermission({ id }).then(dataIn<Permission[]>),
    getAllGroupIdAndName().then(({ data }) => data),
  ]);
  // The parent's id is known only once the role has arrived, so this request can't join the
  // others. A role without a parent saves the request.
  const above = role?.parentId ? dataIn(await initRoleEdit({ id: role.parentId })) : undefined;
  // An id that has no name in the list is shown as it is, instead of leaving a gap.
  return { role, options, menus, permissions, above, nameOf: (place: string) => names[place]?.name ?? place };
}

/**
 * Derived from the reading function, so a field added there is known to the drawing without a
 * second declaration.
 */
type Known = Awaited<ReturnType<typeof readRole>>;

/**
 * Menus and permissions fall back to empty arrays, and a missing role leaves its fields without
 * text.
 */
function RoleDetails({ role, options, menus = [], permissions = [], above, nameOf }: Known) {
  const { namespace, customScopes = [] } = role ?? {};
  // Joined below to the label of the range: a range with the places A and B reads as the label, a
  // colon and both names. Without places this is empty and gets filtered out, so no colon is left
  // hanging.
  const scopes = customScopes.map(nameOf).join(nameSeparator());
  return (
    <>
      <Section>
        <Fields>
          <Field label={trStr('角色名称', 'Name')} text={role?.roleName} />
          <Field label={trStr('角色编码', 'Code')} text={role?.code} />
          <Field label={trStr('角色类型', 'Type')} text={labelIn(options.types, role?.roleType)} />
          <Field label={trStr('状态', 'State')} text={<Validity valid={role?.valid} />} />
          <Field label={trStr('上级角色', 'Upper role')} text={above?.roleName} />
          <Field label={trStr('所属机构', 'Organisation')} text={namespace && nameOf(namespace)} />
          <Field
            label={trStr('数据范围', 'Data scope')}
            size="full"
            text={[labelIn(options.scopes, role?.roleScope), scopes].filter(Boolean).join(trStr('：', ': '))}
          />
          <Field label={trStr('描述', 'Description')} size="full" text={role?.description} />
        </Fields>
      </Section>
      <div className={styles.halves}>
        <Granted title={trStr('菜单', 'Menus')} records={menus} />
        <Granted title={trStr('权限', 'Permissions')} records={permissions} />
      </div>
    </>
  );
}

/**
 * The tree is mounted only with records at hand, which matters because defaultExpandAll takes
 * effect on the first render alone. The fixed empty selection keeps a clicked node from being
 * highlighted.
 */
const Granted = ({ title, records }: { title: string; records: readonly Grantable[] }) => (
  <Section title={title}>
    {records.length ? (
      <Tree selectedKeys={[]} defaultExpandAll treeData={nodesOf(records)} />
    ) : (
      <Nothing isInside>{trStr('没有授权', 'Nothing is granted')}</Nothing>
    )}
  </Section>
);
