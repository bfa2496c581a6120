/*
 * Shows the details of one organisation: its basic facts, its password rules, its extra attributes
 * and a paged list of its users. `showOrganization` gives `showDetails` a reader and a drawing.
 * `readOrganization` gathers the answers of several services and turns ids into names, so that
 * `BaseInfo` has only to print. `Users` reads its own pages separately, and a click on a user goes
 * to the caller's `openUser`.
 */
import { useCallback } from 'react';
import { Field, Fields } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { NameLink, RowsView } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { dataIn, pagingOf, rowsIn } from '../calls';
import { getDictdetail, labelIn, optionsOf } from '../dictionary';
import '../models/passwordSetting';
import { dispatch } from '@/core/store';
import { getOrganizationType, initialextends, initializeOrganization } from '../OrganizationService';
import type { PasswordStrategy } from '../PasswordService';
import { limitsOf } from '../passwordRules';
import type { ExtendedAttribute, Organization, User } from '../types';
import { getAllGroupIdAndName, list } from '../UserService';
import { Validity } from '../Validity';
import { showDetails } from './details';

type OpenUser = (user: User) => void;

/** Shows an organisation with the people who work there, each of whom `openUser` opens. */
export const showOrganization = (
  { id, organizationName }: Pick<Organization, 'id' | 'organizationName'>,
  openUser: OpenUser,
): void =>
  showDetails({
    title: trStr(`机构详情—${organizationName}`, `Organisation — ${organizationName}`),
    // The title above needs only the id and name the caller already has; the rest comes from this
    // read.
    read: () => readOrganization(id),
    draw: (known) => (
      <>
        <BaseInfo {...known} />
        <Section title={trStr('组用户', 'Users')}>
          <Users id={id} openUser={openUser} />
        </Section>
      </>
    ),
  });

/**
 * Returns texts ready to show where the organisation holds only ids. It rejects if one of its
 * reads does, so the details come whole or not at all.
 */
async function readOrganization(id: string) {
  // These five don't depend on each other and run together. The default for `attributes` covers an
  // answer without data, so that `BaseInfo` can map over it.
  const [organization, attributes = [], types, periods, names] = await Promise.all([
    initializeOrganization({ id }).then(dataIn<Organization>),
    initialextends({ entityType: 'com.marbex.domain.Organization', entityId: id }).then(dataIn<ExtendedAttribute[]>),
    getOrganizationType({ page: { current: 1, pageSize: 1000 } }).then(dataIn),
    optionsOf(getDictdetail({ code: 'password_valid_period' })),
    getAllGroupIdAndName().then(({ data }) => data),
  ]);
  const strategy = dataIn(
    await dispatch({ type: 'passwordSetting/getPasswordStrategyByUseIdAndOrgId', userId: '', orgId: id }),
  );
  // The fallback keeps a missing organisation from throwing here; its type and upper organisation
  // then stay undefined. The same holds for a type that isn't among those read, or a parent that
  // `names` doesn't know.
  const { organizationType, parentId = '', validPeriod } = organization ?? {};
  return {
    organization,
    attributes,
    strategy,
    type: types?.content.find((one) => one.id === organizationType)?.name,
    above: names[parentId]?.name,
    period: labelIn(periods, validPeriod),
  };
}

/**
 * Taken from the reader's result, so a field added there reaches `BaseInfo` without a second
 * declaration.
 */
type Known = Awaited<ReturnType<typeof readOrganization>>;

/**
 * `limitsOf` gives the Chinese text first and the English second. A strategy `Office` with the
 * English limits `at least 8` reads `Office (at least 8)`.
 */
const textOf = (strategy: PasswordStrategy) => {
  const [chinese, english] = limitsOf(strategy);
  return trStr(`${strategy.name}（${chinese}）`, `${strategy.name} (${english})`);
};

/**
 * Copes with missing parts: without a strategy its field gets no text, and an attribute without a
 * title is labelled with its code.
 */
const BaseInfo = ({ organization, attributes, strategy, type, above, period }: Known) => (
  <Section>
    <Fields>
      <Field label={trStr('机构编码', 'Code')} text={organization?.code} />
      <Field label={trStr('机构类型', 'Type')} text={englishIfKnown(type ?? '')} />
      <Field label={trStr('上级机构', 'Upper one')} text={above} />
      <Field label={trStr('状态', 'State')} text={<Validity valid={organization?.valid} />} />
      <Field label={trStr('密码策略', 'Password rules')} size="full" text={strategy && textOf(strategy)} />
      <Field label={trStr('密码有效期', 'Password lasts')} text={period} />
      {attributes.map(({ code, title, value }) => (
        <Field key={code} label={trStr(title || code)} text={value} />
      ))}
    </Fields>
  </Section>
);

/**
 * Needs only the id, and so reads its users apart from the facts above.
 */
function Users({ id, openUser }: { id: string; openUser: OpenUser }) {
  // Depends on `id` alone, so the reader changes only with the organisation. It asks for users
  // with `valid` '1' and passes on the page wanted, unlike a reader that fetches everything at
  // once.
  const read = useCallback<ReadRows<User>>(
    (query) => rowsIn(list({ valid: ['1'], organizations: [id], childData: 'false', page: pagingOf(query) })),
    [id],
  );
  const rows = useRows(read, { conditions: {}, pageSize: 10 });
  return (
    <RowsView
      rows={rows}
      nothing={<Nothing isInside>{trStr('没有用户', 'No users')}</Nothing>}
      columns={[
        {
          key: 'name',
          title: trStr('用户名', 'Name'),
          isFilling: true,
          render: (_, user) => <NameLink onClick={() => openUser(user)}>{user.name}</NameLink>,
        },
        { key: 'username', title: trStr('账户名', 'Account'), width: 144, dataIndex: 'username' },
        { key: 'telno', title: trStr('手机号', 'Telephone'), width: 144, dataIndex: 'telno' },
      ]}
      card={(user) => ({
        name: user.name,
        lines: [{ text: user.username, value: user.telno }],
        // On a card the tap does what the link on the name does in the table.
        onTap: () => openUser(user),
      })}
    />
  );
}
