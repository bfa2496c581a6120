import { standingOf } from '@/business/projects';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { useRecordPlace } from '@/core/routing/location';
import { openTab } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { LeaseEditor } from '../LeaseEditor';
import { LEASE, type OwningProject } from '../records';
import { financedPackages } from '../worth';

/** A lease as a screen of its own. What was approved with its project is only shown; invoices still come in. */
export default function LeaseEditPage({ location }: ScreenProps) {
  const { id, projectUniqueId, readonlyPage } = location.query;
  const place = useRecordPlace(location, id);
  // By the place: the first save of a new lease must not take its screen away.
  const { value, ...lookUp } = useLookUp(`${place.key} ${projectUniqueId}`, () => projectOf(id, projectUniqueId));
  if (!value) return <Unanswered {...lookUp} />;
  const { project, isOpen, isInProcess, leasePackageList } = value;
  if (!project) return <Nothing>{trStr('请在项目中新增租赁物', 'Leased assets are added in their project')}</Nothing>;
  const isLocked = readonlyPage === 'true';
  return (
    <LeaseEditor
      key={place.key}
      id={id}
      place={place}
      project={project}
      isReadonly={isLocked || !isOpen}
      areInvoicesOpen={!isLocked && !isInProcess}
      leasePackageList={leasePackageList}
      openVersions={id ? () => openTab('/Lease/LeaseVersions', { id }) : undefined}
    />
  );
}

interface Found {
  project?: OwningProject;
  isOpen?: boolean;
  isInProcess?: boolean;
  leasePackageList?: string[];
}

async function projectOf(id: string | undefined, named: string | undefined): Promise<Found> {
  const lease = id ? await strict.getDocumentByUniqueId({ ...LEASE, id }) : undefined;
  const projectUniqueId = id ? lease?.content.formData.projectUniqueId : named;
  if (!projectUniqueId) return {};
  const [{ project, ...standing }, leasePackageList] = await Promise.all([
    standingOf(projectUniqueId),
    financedPackages(projectUniqueId),
  ]);
  return { project: { projectUniqueId, projectCommitId: project?.commitId }, ...standing, leasePackageList };
}
