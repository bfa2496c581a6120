/*
 * Shows a form for each party of a project and marks on its tab how many required documents lack a
 * file. The page waits for the context, then for the parties with their gaps, and only then mounts
 * PartyTabs, whose first tab depends on those gaps. From then on the forms report their own
 * counts, which take the place of the loaded ones. Completing the step checks all parties through
 * missingOf, including those whose form was never opened.
 */
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { MissingTitle } from '@/files/checklists/MissingTitle';
import { getFilesOfEach } from '@/files/service';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { firstMissing, missingOf } from '../dataList';
import { BY_COLLATERAL, type Party, partiesOf } from '../parties';

/** What each party of a project hands in: pieces, pages and files of each kind of document. */
export default function PartyDocumentsUnit(place: UnitPlace) {
  const { context } = useUnit(place);
  const project = context.value?.projectUniqueId as string | undefined;
  const parties = useLookUp(project, () => partiesWithGaps(project ?? ''));
  if (context.value && !project) {
    return <Nothing>{trStr('请先维护项目信息!', 'Please enter the project first!')}</Nothing>;
  }
  // A failure of the context is shown before that of the parties, which can't be asked for without
  // it.
  if (!context.value || !project || !parties.value) {
    return <Unanswered {...(context.hasFailed ? context : parties)} />;
  }
  return <PartyTabs place={place} project={project} context={context.value} parties={parties.value} />;
}

/** A party, and how many of its required documents had no file when the page was opened. */
type WithGaps = Party & { gaps: number };

interface Props {
  place: UnitPlace;
  project: string;
  context: FormValues;
  parties: readonly WithGaps[];
}

/**
 * Joins id and code, since one party may hand in papers under more than one code. Tabs, forms and
 * counts all use this key and must agree on it.
 */
const keyOf = ({ id, code }: Party) => `${id} ${code}`;

/** A tab for each party; the first one that lacks something is open. */
function PartyTabs({ place, project, context, parties }: Props) {
  const { isReadonly, guide } = useUnit(place);
  const { taskGuideData: work } = place;
  // Holds counts only for forms that have reported one; the other tabs rely on the gaps loaded at
  // the start.
  const [missing, setMissing] = useState<Readonly<Record<string, number>>>({});
  const [open, setOpen] = useState(() => {
    // With gaps of 0, 2 and 1 the second party opens. Without gaps it is the first, and without
    // parties the key stays empty. This runs once, so filling a gap later doesn't move the user to
    // another tab.
    const first = parties.find(({ gaps }) => gaps) ?? parties[0];
    return first ? keyOf(first) : '';
  });
  /** A form keeps what was typed there while another one is looked at. */
  const [opened, note] = useState<ReadonlySet<string>>(new Set([open]));
  const show = (key: string) => {
    setOpen(key);
    // A new set is made because React compares by identity and would ignore a change inside the
    // old one.
    note(new Set([...opened, key]));
  };
  return (
    <>
      <PageTabs
        isInBody
        open={open}
        onOpen={show}
        tabs={parties.map((party) => {
          const key = keyOf(party);
          // A reported 0 has to win over the loaded gaps, which is why this tests for a missing
          // count and not for a falsy one. With 2 gaps loaded and 0 reported, the tab shows 0.
          return { key, text: <MissingTitle name={party.name} missing={missing[key] ?? party.gaps} /> };
        })}
      />
      {parties
        .filter((party) => opened.has(keyOf(party)))
        .map((party) => {
          const key = keyOf(party);
          // The same pair looks up the record, fills a new one and is added to what is stored, so
          // a saved form is found again under its project and party.
          const own = { projectUniqueId: project, custId: party.id };
          return (
            <div key={key} hidden={key !== open}>
              <SysDocument
                code={party.code}
                serviceName="contract"
                condition={own}
                initFormData={own}
                appendData={own}
                refData={{
                  loanFlag: [project, party.id, party.code].join('-'),
                  definitionId: work.actDefId,
                  processDefinitionId: work.processDefinitionId,
                  flowData: context,
                  isEdit: !isReadonly,
                  // Several forms stay mounted and may report in any order. Building on the latest
                  // state keeps the counts of the others.
                  onMissing: (count: number) => setMissing((before) => ({ ...before, [key]: count })),
                }}
                readonlyPage={isReadonly}
                validate={async () => {
                  // Returning false stops the form from being saved. The message names one
                  // document at a time, the first that has no file.
                  const first = await firstMissing(party.papers);
                  if (first) message.error(trStr(`请上传附件"${first.name}"`, `Please upload "${first.name}"`));
                  return !first;
                }}
                {...guide}
              />
            </div>
          );
        })}
      <CompleteStep place={place} check={() => missingOf(parties, project)} />
    </>
  );
}

async function partiesWithGaps(project: string): Promise<WithGaps[]> {
  const parties = await partiesOf(project, BY_COLLATERAL(project));
  return Promise.all(
    parties.map(async (party) => {
      // Optional papers don't count as gaps. One list of files comes back for each condition: for
      // three required papers with 2, 0 and 0 files, gaps is 2.
      const required = party.papers.filter(({ isRequired }) => isRequired);
      const files = await getFilesOfEach(required.map(({ condition }) => condition));
      return { ...party, gaps: files.filter(({ length }) => !length).length };
    }),
  );
}
