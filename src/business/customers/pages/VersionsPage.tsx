/*
 * Shows the released versions of a customer record. The exported pages share one component and
 * differ in the template that names the tabs and in the way the versions are asked for. The id
 * comes from the address and goes both to the list and to the question.
 */
import { keptBy } from '@/admin/templates';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { RecordVersions } from '@/lists/RecordVersions';
import { COMPANY_INFO } from '../companyInfo/records';
import { PROSPECT } from '../prospects/records';
import { type CustomerId, displayName, PERSON } from '../records';
import { belongingsIn, type CustomerVersion, versionsOfCompany, versionsOfHeader } from '../versions';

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
/**
 * The place where prospects are kept has to be found through their template first, so this
 * question takes two steps, where the other pages name their record directly.
 */
export const ProspectVersions = (props: ScreenProps) => (
  <VersionsPage
    {...props}
    relation="businessRelation"
    ask={async (id) => versionsOfHeader(await keptBy('businessCustBasicInfo', PROSPECT), id)}
  />
);

/**
 * Declared after the pages that use it, which works because they touch it only when drawn. An
 * address without an id asks with an empty one.
 */
const VersionsPage = ({ relation, ask, location: { query } }: Props) => (
  <RecordVersions
    id={query.id ?? ''}
    relation={relation}
    service="customer"
    ask={() => ask(query.id ?? '')}
    documentOf={({ customer }) => customer}
    nameOf={displayName}
    hasBelongings={({ content }) => Boolean(content)}
    belongingsIn={belongingsIn}
    nothing={trStr('该客户还没有发布过', 'This customer has not been released yet')}
  />
);
