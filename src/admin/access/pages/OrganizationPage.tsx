/*
 * Manages the tree of organisations and, at a desk, shows the users of the one chosen beside it.
 * `ORGANIZATIONS` holds the fixed part of what `TreePage` needs, and the page overlays it with a
 * reader that also fetches the types and an `edit` that knows the chosen place. That place is
 * shared by both tabs. `edit` reads all the form needs before opening it, and on saving checks for
 * changes by others, splits the extra attributes from the record and sends both together.
 */
import { Input, Select } from 'antd';
import { useCallback, useState } from 'react';
import { Field } from '@/components/Fields';
import { PageTabs } from '@/components/PageTabs';
import { openRecord } from '@/components/RecordDialog';
import { codeConstants, dictOptions } from '@/core/constant';
import { usePhone } from '@/core/device';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { handleShow } from '../checks';
import { getDictdetail, type Options, optionsOf } from '../dictionary';
import * as service from '../OrganizationService';
import '../models/organization';
import '../models/passwordSetting';
import type { PasswordStrategy } from '../PasswordService';
import { limitsOf } from '../passwordRules';
import { saveRecord, unlessChanged } from '../saving';
import type { ExtendedAttribute, Organization, OrganizationType } from '../types';
import styles from './access.module.css';
import { AttributeFields, attributesFrom, isFree, NeededText, needed, TreeBox, ValidField, valuesOf } from './fields';
import { showOrganization } from './OrganizationDrawerView';
import { OrganizationsBeside } from './OrganizationsBeside';
import { type TreeArea, TreePage } from './TreePage';
import { Users } from './UserPage';
import { showUser } from './UserRoleForm';
import { showUsers } from './UsersDialog';

/**
 * Names the kind of record whose extra attributes are meant. Reading and saving them must use the
 * same text.
 */
const ENTITY = 'com.marbex.domain.Organization';

const ORGANIZATIONS: TreeArea<Organization> = {
  kind: 'organization',
  title: ['组织机构', 'Organisations'],
  nameField: 'organizationName',
  search: { organizationName: ['名称', 'Name'] },
  page: service.organizationPage,
  // Wrapped to supply `showUser`, so a click on a user in the details opens that user in turn.
  show: (organization) => showOrganization(organization, showUser),
  makers: 'organization:add',
  edit,
  makeValid: service.valid,
  makeInvalid: service.invalid,
};

/** The firm's parts, in which users work. At a desk a tree beside them chooses whose users the second tab shows. */
export default function OrganizationPage() {
  const isPhone = usePhone();
  // Filled by `page` below, and empty until the first read has finished.
  const [types, setTypes] = useState<readonly OrganizationType[]>([]);
  // Empty while nothing is chosen. It lives here and not in a tab, so the choice survives a switch
  // between organisations and users.
  const [place, setPlace] = useState('');
  const [open, setOpen] = useState<string>(PLACES);
  // The types are read with the rows, since others may have been added meanwhile.
  const page = useCallback<typeof ORGANIZATIONS.page>(async (query) => {
    // Open screens that show the tree follow as well.
    void dispatch({ type: 'organization/getOrganizationTreeAllValid', valid: '1' });
    // The rows wait for the types as well: if either read fails, the whole page read fails.
    const [page, all] = await Promise.all([service.organizationPage(query), readTypes()]);
    // Set before the rows are returned, so the names of the types are on their way when the rows
    // arrive.
    setTypes(all);
    return page;
  }, []);
  // Built on each render so that `edit` sees the place chosen last. `page` keeps its identity
  // through `useCallback`, whose list is empty because it uses nothing that changes between
  // renders.
  const area: typeof ORGANIZATIONS = {
    ...ORGANIZATIONS,
    page,
    // A new one stands below what is chosen.
    edit: ({ id }, onSaved) => edit({ id, parentId: place || undefined }, onSaved),
  };
  const name = trStr(...ORGANIZATIONS.title);
  // Is false on a phone or without `user:query`, and then the users' tab can't be reached.
  const tabs = !isPhone && handleShow('user:query') && (
    <PageTabs
      tabs={[
        { key: PLACES, text: name },
        { key: USERS, text: trStr('组用户', 'Users') },
      ]}
      open={open}
      onOpen={setOpen}
    />
  );
  // Testing `tabs` as well as `open` returns the page to the tree if the window becomes a phone's
  // while the users are shown. `Users` gets the tabs too, or there would be no way back.
  if (tabs && open === USERS) return <Users place={place} onPlace={setPlace} name={name} tabs={tabs} />;
  return (
    <TreePage
      tabs={tabs}
      beside={!isPhone && <OrganizationsBeside chosen={place} onChoose={setPlace} />}
      area={area}
      cells={{
        // The row holds the id of its type. An id that isn't among the types read shows as blank.
        organizationType: (row) => englishIfKnown(types.find(({ id }) => id === row.organizationType)?.name ?? ''),
      }}
      drawnFrom={[types]}
      more={({ id, organizationName }) => [
        {
          perm: 'user:query',
          text: trStr('组用户', 'Users'),
          // Opens the users of this row's organisation, whatever is chosen in the tree beside the
          // list.
          onClick: () =>
            showUsers({ title: trStr(`组用户—${organizationName}`, `Users — ${organizationName}`), organization: id }),
        },
      ]}
    />
  );
}

/**
 * These are constants of the module, read only when the page renders, so standing below the
 * component does no harm.
 */
const PLACES = 'places';
const USERS = 'users';

/**
 * Reads the valid types in one page of up to 1000. An answer without data or content gives an
 * empty list.
 */
const readTypes = async (): Promise<OrganizationType[]> =>
  dataIn(await service.getOrganizationType({ valid: ['1'], page: { current: 1, pageSize: 1000 } }))?.content ?? [];

/**
 * The form keeps what is typed for the extra attributes under one key, apart from the
 * organisation's own fields.
 */
interface Values extends Organization {
  attributes?: Record<string, string>;
}

/**
 * `parentId` matters only for a new organisation, as an existing one brings its own. With '12'
 * chosen in the tree, the form starts with parent '12', valid, and with the first password period
 * on offer.
 */
async function edit({ id, parentId }: { id?: string; parentId?: string }, onSaved: () => unknown): Promise<void> {
  // Gives undefined without an id, which is how the rest of this function recognises a new
  // organisation. The check on saving calls it again for a fresh state.
  const read = async () => (id ? dataIn<Organization>(await service.initializeOrganization({ id })) : undefined);
  // The form opens only when all five have arrived, so its choices are complete from the start.
  // One failure rejects the whole and no form opens.
  const [organization, attributes = [], types, periods, strategies] = await Promise.all([
    read(),
    service.initialextends({ entityType: ENTITY, entityId: id }).then(dataIn<ExtendedAttribute[]>),
    readTypes(),
    optionsOf(getDictdetail({ code: 'password_valid_period' })),
    dispatch({
      type: 'passwordSetting/getPasswordStrategyList',
      valid: ['1'],
      page: { current: 1, pageSize: 1000 },
    }).then(dataIn),
  ]);
  // Compares with the organisation as read here. The extra attributes are read separately and take
  // no part in the comparison.
  const demandSame = unlessChanged(organization, read);
  openRecord<Values>({
    title: organization
      ? trStr(`编辑组织机构—${organization.organizationName}`, `Edit organisation — ${organization.organizationName}`)
      : trStr('新建组织机构', 'New organisation'),
    initial: {
      valid: '1',
      ...(organization ?? { parentId, validPeriod: periods[0]?.value }),
      attributes: valuesOf(attributes),
    },
    // Takes `attributes` out of the values, so that it is sent beside the organisation and not
    // inside it.
    async save({ attributes: typed, ...values }, once) {
      // Runs before the write, so a rejection leaves the stored organisation alone. A new one has
      // nothing to compare.
      if (organization) await demandSame();
      const { organizationName: name, pwdItemId, validPeriod } = values;
      // The password choices go out twice, as fields of the record and inside
      // `entityPasswordItem`. Both come from the same form values, so they can't disagree. A
      // missing parent is sent as an empty string, and `id` is undefined for a new organisation
      // despite the cast.
      const record = {
        ...values,
        id: id as string,
        parentId: values.parentId ?? '',
        entityPasswordItem: { pwdItemId, validPeriod },
      };
      // The envelope is built from `changed`, the record `saveRecord` passes in, so that
      // `entityId` and the organisation inside it carry the same id. `how` goes to the service as
      // received.
      await saveRecord(once, record, (changed, how) =>
        service.saveOrUpdate(
          {
            entityType: ENTITY,
            entityId: changed.id,
            entityExtAttributes: attributesFrom(attributes, typed),
            organization: changed,
          },
          how,
        ),
      );
      // Uses the name as typed, so after a renaming the message shows the new one.
      message.success(
        organization
          ? trStr(`${name} 修改成功`, `${name} was changed`)
          : trStr(`新建组织机构 ${name} 成功`, `${name} was created`),
      );
    },
    refusedAt: {
      [codeConstants.ORGNIZATIONCODE_EXIST.code]: 'code',
      [codeConstants.HASNOPARENT.code]: 'parentId',
      [codeConstants.PARENT_ERROR.code]: 'parentId',
      [codeConstants.HASCHILD_ORGANIZATION.code]: 'valid',
    },
    fields: (
      <OrganizationFields {...{ organization, attributes, types, periods }} strategies={strategies?.content ?? []} />
    ),
    onSaved,
  });
}

/**
 * `organization` is absent while a new one is being made. The lists were read before the form
 * opened, so the fields load none of them.
 */
interface FieldsProps {
  organization?: Organization;
  attributes: readonly ExtendedAttribute[];
  types: readonly OrganizationType[];
  periods: Options;
  strategies: readonly PasswordStrategy[];
}

/**
 * The upper organisation is required, but its field is left out for an existing organisation
 * without a parent. Otherwise the top one could not be saved without choosing a parent.
 */
function OrganizationFields({ organization, attributes, types, periods, strategies }: FieldsProps) {
  // Collects the ids of the types that are work groups, by which the tree marks organisations as
  // off. If type '3' is a work group, an organisation whose `organizationType` is '3' is off as a
  // parent, while one without a type isn't.
  const workGroups = types.filter(({ type }) => type === dictOptions.GROUP_TYPE.WORKGROUP).map(({ id }) => id);
  return (
    <>
      <NeededText name="organizationName" label={['名称', 'Name']} />
      <Field
        name="code"
        label={trStr('机构编码', 'Code')}
        validateFirst
        validateDebounce={300}
        rules={[
          { max: 15, message: trStr('机构编码最多15位', 'At most 15 characters') },
          isFree((code) => service.existOrganizationCode({ code, id: organization?.id }), organization?.code),
        ]}
      >
        <Input />
      </Field>
      {(!organization || organization.parentId) && (
        <Field
          name="parentId"
          label={trStr('上级机构', 'Upper one')}
          rules={needed(trStr('请选择上级机构', 'Please choose the upper organisation'))}
        >
          <TreeBox
            of="organization"
            without={organization?.id}
            isOff={({ organizationType = '' }) => workGroups.includes(organizationType)}
          />
        </Field>
      )}
      <Field
        name="organizationType"
        label={trStr('机构类型', 'Type')}
        rules={needed(trStr('请选择机构类型', 'Please choose the type'))}
      >
        <Select options={types.map(({ id, name }) => ({ value: id, label: englishIfKnown(name) }))} />
      </Field>
      <Field name="pwdItemId" label={trStr('密码策略', 'Password rules')}>
        <Select
          allowClear
          placeholder={trStr('默认策略', 'The default ones')}
          options={strategies.map((one) => ({ value: one.id, label: one.name, asks: trStr(...limitsOf(one)) }))}
          optionRender={({ label, data }) => (
            <>
              {label}
              <small className={styles.asks}>{data.asks}</small>
            </>
          )}
        />
      </Field>
      <Field name="validPeriod" label={trStr('密码有效期', 'Password lasts')}>
        <Select options={periods} allowClear />
      </Field>
      <ValidField />
      <AttributeFields attributes={attributes} />
    </>
  );
}
