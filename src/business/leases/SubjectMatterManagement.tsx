/*
 * Shows the leases of a project above a form for the remark and files, and lets that form be
 * stored only when the leases have no faults. The project comes in through `refData`; without its
 * id there is just a hint to enter it first. `Leases` looks up the financed packages before it
 * shows its list, and opens each lease in an editor that makes the list read again after a change.
 * Rows that belong to another state of the project are disabled by `settledBefore`, here and in
 * the lists that the form brings along.
 */
import { type ReactNode, useMemo, useRef } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { offer } from '@/core/expressions';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import type { SysDocumentProps } from '@/forms/document/types';
import { SysDocument } from '@/forms/SysDocument';
import type { AfterQuery, ListHandle, ListRow } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { taskGuide } from '@/workflow/guide';
import { openLease } from './LeaseEditor';
import type { Lease, OwningProject } from './records';
import { financedPackages, readFaults } from './worth';

interface Props extends SysDocumentProps {
  /** Told when a lease was changed, added or removed. */
  onLeasesChange?: () => void;
}

/**
 * What a project, which `refData` names, leases, with a remark and files on it. The step is complete when each lease has
 * its items, and all are worth the money.
 */
export default function SubjectMatterManagement({ refData: given, onLeasesChange, ...props }: Props) {
  const { projectUniqueId, projectCommitId } = (given ?? {}) as Partial<OwningProject>;
  const { readonlyPage = false } = props;
  const _page = useHandedPage({ ...given, readonlyPage });
  // Kept between renders, so that the form gets a new `refData` only when one of the listed values
  // changes. What is named after `given` wins over an entry of the same name in it.
  const refData = useMemo(() => {
    const afterQuery = offer(settledBefore(projectCommitId));
    return { ...given, projectUniqueId, projectCommitId, readonlyPage, afterQuery, _page };
  }, [given, projectUniqueId, projectCommitId, readonlyPage, _page]);
  // Stands below the hooks on purpose: React needs them to run in the same order on each render,
  // also while the project is unknown.
  if (!projectUniqueId) return <Nothing>{trStr('请维护项目基本信息', 'Please enter the project first')}</Nothing>;
  const project: OwningProject = { projectUniqueId, projectCommitId };
  // The caller's own check goes first, and its refusal saves reading the leases.
  const mayStore = async (page: FormPageHandle) => {
    if (props.validate && !(await props.validate(page))) return false;
    const faults = await readFaults(projectUniqueId).catch(tellFailure);
    for (const fault of faults ?? []) message.error(trStr(...fault));
    // Only an empty list of faults lets the form be stored. If reading them failed and
    // `tellFailure` gave back nothing, `undefined === 0` is false, so not knowing counts as a
    // refusal.
    return faults?.length === 0;
  };
  return (
    <SysDocument
      serviceName="contract"
      condition={{ projectUniqueId }}
      {...props}
      code="subjectMatterManagement"
      refData={refData}
      appendData={{ ...project }}
      validate={mayStore}
      frame={({ page, form }) => (
        <>
          <Leases project={project} given={props} onChange={onLeasesChange} />
          {(page.state.id || !props.readonlyPage) && form}
        </>
      )}
    />
  );
}

interface LeasesProps {
  project: OwningProject;
  given: SysDocumentProps;
  onChange?: () => void;
}

function Leases({ project, given, onChange }: LeasesProps): ReactNode {
  const list = useRef<ListHandle>(null);
  const { projectUniqueId, projectCommitId } = project;
  // The answer is looked up per project.
  const financed = useLookUp(projectUniqueId, () => financedPackages(projectUniqueId));
  // A project without financed packages gets past this, since an empty array is truthy; only a
  // missing answer stops here.
  if (!financed.value) return <Unanswered {...financed} />;
  const guide = taskGuide.getTaskGuideProps({ props: given });
  const isReadonly = Boolean(given.readonlyPage);
  // Serves new and existing leases alike: called without a row, `id` is undefined and the editor
  // begins a new one.
  const open = ({ id }: ListRow = {}) =>
    openLease({
      id,
      project,
      isReadonly,
      leasePackageList: financed.value,
      guide,
      // The editor lies in front of this page, so the list behind it is refreshed here, and the
      // project's page is told without waiting for that.
      onChange: () => {
        void list.current?.onQuery({ pageFlag: true });
        onChange?.();
      },
    });
  return (
    <Section>
      <SubDocumentList
        ref={list as never}
        code="assetsLeaseInfo"
        serviceName="assets"
        // Not the state of the project: a reopened one has another, and its leases stay.
        condition={{ projectUniqueId }}
        readonlyPage={isReadonly}
        hideOperationColumn
        afterQuery={settledBefore(projectCommitId)}
        onAdd={() => open()}
        onClickTableItem={open}
        link={{ column: 'leasesName', opens: open }}
        onChange={() => onChange?.()}
        {...guide}
      />
    </Section>
  );
}

/** What was approved with an earlier state of the project can't be chosen any more, such as to delete it. */
const settledBefore =
  (current: string | undefined): AfterQuery =>
  (rows) =>
    rows.map((row) => {
      // With "c2" as the current state, a row of "c1" is disabled, while one of "c2" or without
      // any state stays open. If the current state is undefined, each row that has one is
      // disabled.
      const { projectCommitId }: Lease = row.content?.formData ?? {};
      return { ...row, disabled: Boolean(projectCommitId && projectCommitId !== current) };
    });
