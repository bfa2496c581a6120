import { Select } from 'antd';
import { type ReactNode, useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import type { BusinessDocument } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { RelationChild } from '@/forms/document/versions';
import { SysDocument } from '@/forms/SysDocument';
import { withRemoved } from '@/lists/earlierRows';
import { isListOf, RecordPage } from '@/lists/RecordPage';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { COMPANY_INFO } from '../companyInfo/records';
import { PROSPECT } from '../prospects/records';
import { type CustomerId, displayName, PERSON } from '../records';
import { belongingsIn, type CustomerVersion, versionsOfCompany, versionsOfHeader } from '../versions';
import styles from './versions.module.css';

interface Props extends ScreenProps {
  /** Code of the template that names the tabs. */
  relation: string;
  ask: (id: CustomerId) => Promise<CustomerVersion[]>;
}

export const CompanyVersions = (props: ScreenProps) => (
  <VersionsPage {...props} relation="partyRelation" ask={versionsOfCompany} />
);
export const PersonVersions = (props: ScreenProps) => (
  <VersionsPage {...props} relation="personRelation" ask={(id) => versionsOfHeader(PERSON, id)} />
);
export const CompanyInfoVersions = (props: ScreenProps) => (
  <VersionsPage {...props} relation="companyInfoRelation" ask={(id) => versionsOfHeader(COMPANY_INFO, id)} />
);
export const ProspectVersions = (props: ScreenProps) => (
  <VersionsPage {...props} relation="businessRelation" ask={(id) => versionsOfHeader(PROSPECT, id)} />
);

/** Any version of a customer with all that belonged to it, and what was different in another one. */
function VersionsPage({ relation, ask, location }: Props) {
  const { id = '' } = location.query;
  const { value: versions, ...lookUp } = useLookUp(id, () => ask(id));
  const [chosen, setChosen] = useState<number>();
  const [compared, setCompared] = useState<number | null>();
  if (!versions) return <Unanswered {...lookUp} />;
  const shown = versions.find(({ version }) => version === chosen) ?? versions[0];
  if (!shown) return <Nothing>{trStr('该客户还没有发布过', 'This customer has not been released yet')}</Nothing>;

  // Until somebody chooses, each version shows what it has changed.
  const before = compared === undefined ? (shown.version ?? 0) - 1 : compared;
  const earlier = versions.find(({ version }) => version === before);
  const others = versions.filter((one) => one !== shown);
  return (
    <RecordPage
      relation={relation}
      service="customer"
      id={id}
      readonly
      form={{ commitId: shown.commitId, historyDocument: earlier?.customer, hideButtons: true }}
      arrange={(children) => (shown.content ? children : [])}
      tabs={(child) => () => <Belongings child={child} shown={shown} earlier={earlier} />}
      above={
        <div className={styles.choice}>
          <Select
            prefix={trStr('版本', 'Version')}
            aria-label={trStr('版本', 'Version')}
            value={shown.version}
            options={versions.map(optionOf)}
            onChange={(version) => {
              setChosen(version);
              setCompared(undefined);
            }}
          />
          <Select
            prefix={trStr('对比', 'Compared with')}
            aria-label={trStr('对比', 'Compared with')}
            placeholder={trStr('不对比', 'Nothing')}
            allowClear
            value={earlier?.version}
            options={others.map(optionOf)}
            onChange={(version) => setCompared(version ?? null)}
          />
        </div>
      }
    />
  );
}

const optionOf = ({ version, customer, alteredTime }: CustomerVersion) => ({
  value: version,
  label: `${displayName(customer?.content.formData ?? {})}[V${version}]`,
  title: alteredTime,
});

interface BelongingsProps {
  child: RelationChild;
  shown: CustomerVersion;
  earlier?: CustomerVersion;
}

/** What belonged to the customer, as it was. */
function Belongings({ child, shown, earlier }: BelongingsProps): ReactNode {
  const { code, serviceName = 'customer' } = child;
  const question = [code, shown.version, earlier?.version].join(' ');
  const { value, ...lookUp } = useLookUp(question, async () => ({
    isList: await isListOf(child, serviceName),
    now: await belongingsIn(shown, child),
    before: earlier && (await belongingsIn(earlier, child)),
  }));
  if (!value) return <Unanswered {...lookUp} />;
  const { isList, now, before } = value;
  const common = { code, serviceName, readonlyPage: true };
  if (isList) {
    const earlierRows = before?.map(asRow);
    const rows = now.map(asRow);
    return (
      <Section>
        <SubDocumentList
          {...common}
          hideSelection
          initListData={earlierRows ? withRemoved(rows, earlierRows) : rows}
          historyDocument={earlierRows}
        />
      </Section>
    );
  }
  const [document] = now;
  if (!document) return <Nothing />;
  return (
    <SysDocument {...common} id={document.id} commitId={document.commitId} historyDocument={before?.[0]} hideButtons />
  );
}

/** Rows are told apart by an id among their values. */
function asRow({ uniqueId, content, ...document }: BusinessDocument) {
  return {
    ...document,
    id: uniqueId,
    uniqueId,
    content: { ...content, formData: { ...content.formData, id: uniqueId } },
  };
}
