import { Button } from 'antd';
import type { ReactNode, Ref } from 'react';
import type { FormValues } from '@/core/documents';
import type { RecordPlace } from '@/core/routing/location';
import { trStr } from '@/core/utilsI18n';
import { quiet } from '@/engine/buttons';
import type { FormPageHandle, TaskGuideProps } from '@/engine/contract';
import { RecordPage } from '@/lists/RecordPage';
import { openRecordPage } from '@/lists/recordDialog';
import { PackagesWithItems } from './PackagesWithItems';
import type { OwningProject } from './records';

interface LeaseEditorProps {
  /** None begins a new one. */
  id?: string;
  place?: RecordPlace;
  /** Of a new one. */
  project?: OwningProject;
  isReadonly?: boolean;
  /** Invoices also come after the project was approved. */
  areInvoicesOpen?: boolean;
  /** The packages that contracts finance: their items stay as they are. */
  leasePackageList?: readonly string[];
  guide?: TaskGuideProps;
  /** Opens the states in which it was approved. */
  openVersions?: () => unknown;
  /** Told after each change. */
  onChange?: () => void;
  ref?: Ref<FormPageHandle>;
}

/** Opens a lease in front of its project's page, or begins a new one. */
export const openLease = (lease: Omit<LeaseEditorProps, 'ref'>): void =>
  openRecordPage(trStr('租赁物', 'Leased asset'), (page) => <LeaseEditor {...lease} ref={page} />);

/** A lease with its packages and their items, and with its invoices. */
export function LeaseEditor({ id, place, project, isReadonly, guide, onChange, ref, ...props }: LeaseEditorProps) {
  const { leasePackageList = [], areInvoicesOpen = !isReadonly, openVersions } = props;
  return (
    <RecordPage
      ref={ref}
      relation="leaseSchemaRelation"
      service="assets"
      id={id}
      place={place}
      readonly={isReadonly}
      form={{
        ...(!id && { appendData: project as FormValues | undefined }),
        onDataCreate: onChange,
        ...(openVersions && { wrapButtons: withVersions(openVersions) }),
        ...guide,
      }}
      appendData={ofLease}
      refData={({ id }) => ({ leaseId: id })}
      tabs={{
        leaseItemPackage: (lease) => (
          <PackagesWithItems
            lease={ofLease(lease)}
            isReadonly={isReadonly}
            leasePackageList={leasePackageList}
            guide={guide}
            onChange={onChange}
          />
        ),
        assetsLeaseInvoice: { readonlyPage: !areInvoicesOpen, ...guide },
      }}
    />
  );
}

const withVersions = (open: () => unknown) => (buttons: ReactNode[]) => [
  <Button key="versions" {...quiet('versions')} onClick={open}>
    {trStr('历史版本', 'Versions')}
  </Button>,
  ...buttons,
];

/** What belongs to a lease names it, and its project. */
const ofLease = ({ id, commitId, formData }: { id: string; commitId?: string; formData: FormValues }) => ({
  leaseId: id,
  leaseCommitId: commitId,
  projectUniqueId: formData.projectUniqueId as string | undefined,
  LeaseItemNumber: formData.LeaseItemNumber,
});
