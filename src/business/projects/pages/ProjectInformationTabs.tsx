/*
 * Shows one project with its form, its leased assets and its security as tabs under a common head.
 * The address names the project, standingOf tells whether the user may change it, and Tabs hands
 * both to ProjectInformationPage. That page owns the form and calls arrange with its parts, which
 * are placed here among the other tabs. The figures in the head are looked up separately, each
 * under a key that changes when it may be out of date.
 */
import { type ReactNode, useRef, useState } from 'react';
import { COLLATERAL, ProjectCollateral } from '@/business/collateral';
import { SubjectMatterManagement, worthOf } from '@/business/leases';
import { LookUpFailure, Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { StateMark } from '@/components/StateMark';
import { strict } from '@/core/documents';
import { compareAmounts, formatAmount } from '@/core/money';
import { askToDiscard } from '@/core/notices';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { factsOf } from '@/forms/document/recordHead';
import { ProjectInformationPage } from '../information/ProjectInformationPage';
import { type Standing, standingOf } from '../information/standing';
import type { Project } from '../records';
import { startApproval } from '../starting';

type Tab = 'project' | 'leases' | 'collateral';

/** A project with what it finances and what secures it. */
export default function ProjectInformationTabs({ location }: ScreenProps) {
  const { projectUniqueId, projectCommitId, readonlyPage } = location.query;
  const [starts, setStarts] = useState(0);
  // The counter is part of the key, so that starting an approval asks for the standing again. When
  // "p1 0" becomes "p1 1", the project is found to be in a process and the page turns read-only.
  const standing = useLookUp(projectUniqueId && `${projectUniqueId} ${starts}`, () =>
    standingOf(projectUniqueId ?? ''),
  );
  if (!projectUniqueId)
    return <Nothing>{trStr('请从项目列表中选择项目', 'Please choose a project from the list')}</Nothing>;
  if (!standing.value) return <Unanswered {...standing} />;
  if (!standing.value.project) return <Nothing>{trStr('项目不存在', 'There is no such project')}</Nothing>;
  // An address that names a version shows it as it was.
  const isReadonly = readonlyPage === 'true' || Boolean(projectCommitId) || !standing.value.isOpen;
  // Keyed by the project, so another one begins with fresh tabs and counters instead of those of
  // the one before.
  return (
    <Tabs
      key={projectUniqueId}
      id={projectUniqueId}
      commitId={projectCommitId}
      standing={standing.value}
      isReadonly={isReadonly}
      onStarted={() => setStarts((before) => before + 1)}
    />
  );
}

interface Props {
  id: string;
  commitId?: string;
  standing: Standing;
  isReadonly: boolean;
  /** Told when the project is in a process again. */
  onStarted: () => void;
}

function Tabs({ id, commitId, standing, isReadonly, onStarted }: Props) {
  /** Tabs stay as the user left them, and ask for nothing before they are opened. */
  const [opened, setOpened] = useState<readonly Tab[]>(['project']);
  // The last entry is the tab in view; the others stay mounted but hidden, with what was typed in
  // them.
  const open = opened.at(-1);
  // Moves the tab to the end without doubling it. From project and leases, opening project gives
  // leases, project.
  const openTab = (key: string) => setOpened((before) => [...before.filter((one) => one !== key), key as Tab]);
  /** Counts the changes of what the head tells besides the project itself. */
  const [changes, setChanges] = useState(0);
  const noteChange = () => setChanges((before) => before + 1);
  // A version named in the address comes first; otherwise the other tabs get the version that was
  // just loaded with the standing.
  const project = { projectUniqueId: id, projectCommitId: commitId ?? standing.project?.commitId };
  const tabs: { key: Tab; text: string }[] = [
    { key: 'project', text: trStr('项目信息', 'Project') },
    { key: 'leases', text: trStr('租赁物', 'Leased assets') },
    { key: 'collateral', text: trStr('担保', 'Security') },
  ];
  // Sits on the project's tab, which is mounted from the start, so its parent can be reached
  // whichever tab is in view.
  const first = useRef<HTMLDivElement>(null);
  const handIn = async () => {
    // The search starts from the parent, because unsaved input may also be in the other opened
    // tabs, even hidden ones.
    const isUnsaved = Boolean(first.current?.parentElement?.querySelector('[data-unsaved]'));
    // The user is asked only if something is unsaved, and refusing leaves all as it was.
    if (!standing.project || (isUnsaved && !(await askToDiscard()))) return;
    await startApproval(standing.project);
    // Reached only after the approval has started. If that fails, the standing isn't read again
    // and the page stays open for changes.
    onStarted();
  };
  // The project has no entry here. It falls back to the body that arrange receives, since the form
  // belongs to ProjectInformationPage.
  const contents: Partial<Record<Tab, ReactNode>> = {
    leases: <SubjectMatterManagement refData={project} readonlyPage={isReadonly} onLeasesChange={noteChange} />,
    collateral: <ProjectCollateral project={project} isReadonly={isReadonly} />,
  };
  return (
    <ProjectInformationPage
      id={id}
      commitId={commitId}
      readonlyPage={isReadonly}
      refData={{ custName: standing.project?.content.formData.custName }}
      arrange={({ page, head, body, foot }) => {
        // These are the current values of the form, so the head follows an amount before it is
        // stored.
        const { schema, currentFormData } = page.state;
        const { amount } = currentFormData as Project;
        const facts = [
          ...factsOf({ ...schema, uiSchema: { facts: FACTS } }, currentFormData),
          [trStr('租赁物总价值', 'Worth of the leased assets'), <Worth key="worth" {...{ id, changes, amount }} />],
          [trStr('担保', 'Security'), <Securities key="securities" id={id} tab={open} />],
        ] as const;
        // State and facts wait for the schema, so the head shows none of them while the form is
        // loading. The button that saves goes with the project's tab alone.
        return (
          <Page
            name={head.name}
            state={schema && <ProjectState {...standing} />}
            facts={schema && facts}
            actions={isReadonly ? undefined : [{ text: trStr('发起审批', 'Ask for approval'), onClick: handIn }]}
            parts={<PageTabs tabs={tabs} open={open ?? 'project'} onOpen={openTab} />}
            foot={open === 'project' && foot}
          >
            {tabs
              .filter(({ key }) => opened.includes(key))
              .map(({ key }) => (
                <div key={key} ref={key === 'project' ? first : undefined} hidden={open !== key}>
                  {contents[key] ?? body}
                </div>
              ))}
          </Page>
        );
      }}
    />
  );
}

/**
 * Names of form fields that factsOf draws in the head, using the schema of the form for the rest.
 */
const FACTS = ['primaryMG', 'amount'];

/**
 * A running process is tested first; standingOf never reports one for a released project, so the
 * first two cases don't overlap.
 */
const ProjectState = ({ project, isInProcess }: Standing) =>
  isInProcess ? (
    <StateMark kind="running">{trStr('审批中', 'Being decided')}</StateMark>
  ) : project?.status === 'RELEASE' ? (
    <StateMark kind="good">{trStr('已发布', 'Released')}</StateMark>
  ) : (
    <StateMark kind="waiting">{trStr('未发布', 'Not released')}</StateMark>
  );

/** The leased things secure the money, so it is wrong when they are worth less. */
function Worth({ id, changes, amount }: { id: string; changes: number; amount?: number }) {
  // Each change in the leases tab raises the counter, so the key is new and the worth is asked for
  // again.
  const { value, ...lookUp } = useLookUp(`${id} ${changes}`, () => worthOf(id));
  // Compared with undefined because a worth of 0 is a real answer: a project without leases would
  // otherwise look as if the lookup had failed.
  if (value === undefined) return <LookUpFailure {...lookUp} />;
  const text = formatAmount(value);
  // A worth of 80 against an amount of 100 is marked as bad, while equal sums are fine.
  return compareAmounts(value, amount) < 0 ? <StateMark kind="bad">{text}</StateMark> : text;
}

function Securities({ id, tab }: { id: string; tab?: Tab }) {
  // The security tab reports no changes, unlike the leases. With the open tab in the key, the
  // count is read again on each switch, so an item added there shows once the user moves on.
  const { value, ...lookUp } = useLookUp(`${id} ${tab}`, () =>
    strict.getDocuments({ ...COLLATERAL, condition: { projectUniqueId: id } }),
  );
  // An empty list is truthy, so a project without security shows 0 and not a failure.
  return value ? trStr(`${value.length} 项`, String(value.length)) : <LookUpFailure {...lookUp} />;
}
