/** What a customer was like in its earlier versions. */
import { pick } from 'lodash-es';
import { type BusinessDocument, strict, where } from '@/core/documents';
import type { RelationChild } from '@/forms/document/versions';
import { newestFirst } from './collectionRecord';
import { COMPANY, type CustomerId } from './records';
import type { Place } from './releasing';

type Commits = Readonly<Record<string, readonly { commitId: string }[]>>;

export interface CustomerVersion extends Pick<BusinessDocument, 'version' | 'commitId' | 'alteredTime'> {
  /** The header as it was. */
  customer?: BusinessDocument;
  /** Of a company also the states of all that belonged to it. */
  content?: { formData: { sub?: Commits } };
}

/** The newest first, as all versions are. */
export const versionsOfCompany = (id: CustomerId): Promise<CustomerVersion[]> =>
  strict.getDocumentsBySqlCodeAndNotPage<CustomerVersion>({
    ...COMPANY,
    collectionName: `${COMPANY.collectionName}_version`,
    configCode: 'PartyCustEdition',
    bodyObject: { kvMap: { '$$:custId': id } },
  });

/** Where a version is a state of the header alone. */
export async function versionsOfHeader(place: Place, id: CustomerId): Promise<CustomerVersion[]> {
  const states = await strict.versions({ ...place, id });
  return states.reverse().map((customer) => ({ ...pick(customer, 'version', 'commitId', 'alteredTime'), customer }));
}

/** What belonged to the customer in a version: the oldest change first, ratings by their days and the newest first. */
export async function belongingsIn(
  version: CustomerVersion | undefined,
  { code, collectionName, serviceName = 'customer' }: RelationChild,
): Promise<BusinessDocument[]> {
  const commits = version?.content?.formData.sub?.[code]?.map(({ commitId }) => commitId) ?? [];
  if (!commits.length) return [];
  const documents = await strict.getDocumentsByCondition({
    payLoad: {
      collectionName: `${collectionName}_his`,
      serviceName,
      searchFactors: where({ commitId: commits }, 'in'),
      sortFactors: [{ direction: 'ascend', field: ['alteredTime'] }],
    },
  });
  return code === 'custRatingInfo' ? newestFirst(documents) : documents;
}
