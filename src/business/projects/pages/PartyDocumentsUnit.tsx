import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { PageTabs } from '@/components/PageTabs';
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

const keyOf = ({ id, code }: Party) => `${id} ${code}`;

/** What each party of a project hands in: pieces, pages and files of each kind of document, a tab for each party. */
export default function PartyDocumentsUnit(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const project = context.value?.projectUniqueId as string | undefined;
  const parties = useLookUp(project, () => partiesWithGaps(project ?? ''));
  const [missing, setMissing] = useState<Readonly<Record<string, number>>>({});
  const [opened, open] = useState<readonly string[]>([]);
  if (context.value && !project) {
    return <Nothing>{trStr('请先维护项目信息!', 'Please enter the project first!')}</Nothing>;
  }
  if (!context.value || !project || !parties.value) {
    return <Unanswered {...(context.hasFailed ? context : parties)} />;
  }
  const { taskGuideData: work } = place;
  const tabs = parties.value.map(({ party, gaps }) => {
    const key = keyOf(party);
    const count = missing[key] ?? gaps;
    return { key, text: <MissingTitle name={party.name} missing={count} />, missing: count, party };
  });
  const shown = opened.at(-1) ?? (tabs.find((tab) => tab.missing) ?? tabs[0])?.key ?? '';
  const inUse = new Set([...opened, shown]);
  return (
    <>
      <PageTabs
        isInBody
        open={shown}
        onOpen={(key) => open([...opened.filter((one) => one !== key), shown, key])}
        tabs={tabs}
      />
      {tabs
        // A form keeps what was typed there while another one is looked at.
        .filter(({ key }) => inUse.has(key))
        .map(({ key, party }) => (
          <div key={key} hidden={key !== shown}>
            <SysDocument
              code={party.code}
              serviceName="contract"
              condition={{ projectUniqueId: project, custId: party.id }}
              initFormData={{ projectUniqueId: project, custId: party.id }}
              appendData={{ projectUniqueId: project, custId: party.id }}
              refData={{
                loanFlag: [project, party.id, party.code].join('-'),
                definitionId: work.actDefId,
                processDefinitionId: work.processDefinitionId,
                flowData: context.value,
                isEdit: !isReadonly,
                onMissing: (count: number) => setMissing((before) => ({ ...before, [key]: count })),
              }}
              readonlyPage={isReadonly}
              validate={async () => {
                const first = await firstMissing(party.papers);
                if (first) message.error(trStr(`请上传附件"${first.name}"`, `Please upload "${first.name}"`));
                return !first;
              }}
              {...guide}
            />
          </div>
        ))}
      <CompleteStep
        place={place}
        check={() =>
          missingOf(
            tabs.map(({ party }) => party),
            project,
          )
        }
      />
    </>
  );
}

async function partiesWithGaps(project: string) {
  const parties = await partiesOf(project, BY_COLLATERAL(project));
  return Promise.all(
    parties.map(async (party) => {
      const required = party.papers.filter(({ isRequired }) => isRequired);
      const files = await getFilesOfEach(required.map(({ condition }) => condition));
      return { party, gaps: files.filter(({ length }) => !length).length };
    }),
  );
}
