import { type BusinessDocument, strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { RelationChild } from '@/forms/document/versions';
import { RecordVersions } from '@/lists/RecordVersions';
import { ITEM, LEASE, type Lease, type LeaseDocument } from '../records';

/** The approved states of a lease, with the packages, items and invoices that it had. */
export default function LeaseVersionsPage({ location }: ScreenProps) {
  const { id = '' } = location.query;
  return (
    <RecordVersions<LeaseDocument>
      id={id}
      relation="leaseSchemaRelation"
      service="assets"
      ask={async () => (await strict.versions({ ...LEASE, id })).reverse()}
      documentOf={(lease) => lease as BusinessDocument}
      nameOf={({ leasesName = '' }: Lease) => leasesName}
      hasBelongings={() => true}
      belongingsIn={belongingsIn}
      arrange={withItems}
      nothing={trStr('该租赁物还没有随项目发布过', 'This lease has not been released with its project yet')}
    />
  );
}

/** While a lease is edited, its items stand below their packages. */
const withItems = (children: RelationChild[]): RelationChild[] =>
  children.flatMap((child) =>
    child.code === 'leaseItemPackage'
      ? [
          { ...child, name: trStr('租赁物包', 'Packages') },
          { ...child, code: 'assetsLeaseItem', collectionName: ITEM.collectionName },
        ]
      : [child],
  );

/** They were released together with the lease, so they stood then as they were approved. */
const belongingsIn = (
  { uniqueId, alteredTime }: LeaseDocument,
  { collectionName }: RelationChild,
): Promise<BusinessDocument[]> =>
  strict.getDocumentsByFlowHistory({
    serviceName: LEASE.serviceName,
    collection: collectionName,
    commitTime: alteredTime,
    leaseId: uniqueId,
  });
