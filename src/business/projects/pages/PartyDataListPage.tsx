/*
 * Shows the parties of a project as tabs with their document kinds, and a button that completes
 * the step. The unit's context yields the project, the project yields the parties, and their
 * papers feed both the tabs and the check on completion.
 */
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
import { trStr } from '@/core/utilsI18n';
import { DocumentKinds } from '@/files/checklists/DocumentKinds';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep, NOTHING_TO_CHECK } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { firstMissing } from '../dataList';
import { BY_LIMITS, type Party, partiesOf } from '../parties';

/** The documents that each party of a project hands in, a tab for each. */
export default function PartyDataListPage(place: UnitPlace) {
  const { context, isReadonly } = useUnit(place);
  const project = context.value?.projectUniqueId as string | undefined;
  // The key is undefined until the context names a project, so the empty string never stands for a
  // real one.
  const parties = useLookUp(project, () => partiesOf(project ?? '', BY_LIMITS(place.taskGuideData.processInstId)));
  const [open, setOpen] = useState<string>();
  // While the context is loading it has no value, and the page falls through to Unanswered instead
  // of asking for a project too early.
  if (context.value && !project) {
    return <Nothing>{trStr('请先维护项目信息!', 'Please enter the project first!')}</Nothing>;
  }
  if (!parties.value) return <Unanswered {...(context.hasFailed ? context : parties)} />;
  // The id alone could repeat when a party appears under two codes, so the key joins both.
  const tabs = parties.value.map((party) => ({ key: `${party.id} ${party.code}`, text: party.name, party }));
  // Before the user picks a tab, or when the picked one is gone, the first is shown. It is
  // undefined if there are no parties.
  const shown = tabs.find(({ key }) => key === open) ?? tabs[0];
  return (
    <>
      <PageTabs isInBody open={shown?.key ?? ''} onOpen={setOpen} tabs={tabs} />
      {shown && <DocumentKinds key={shown.key} groups={[shown.party]} isReadonly={isReadonly} />}
      <CompleteStep place={place} check={() => statusControl(parties.value ?? [])} done={['完成！', 'Complete!']} />
    </>
  );
}

/** Every required document of every party needs a file. Where none is required, there is nothing to decide. */
async function statusControl(parties: readonly Party[]) {
  // With papers on two tabs, of which one is required and has no file, the text below is returned,
  // whichever tab is open.
  const kinds = parties.flatMap(({ papers }) => papers);
  if (!kinds.some(({ isRequired }) => isRequired)) return NOTHING_TO_CHECK;
  if (!(await firstMissing(kinds))) return undefined;
  return trStr('请确认所有页签必需文件已上传', 'Please upload the required files on all tabs');
}
