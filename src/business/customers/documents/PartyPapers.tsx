import { type ReactNode, useEffect, useRef, useState } from 'react';
import { PageTabs } from '@/components/PageTabs';
import { trStr } from '@/core/utilsI18n';
import { MissingTitle } from '@/files/checklists/MissingTitle';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { type CompanyDocument, displayName } from '../records';
import { ApplicationDocuments } from './ApplicationDocuments';
import { checkCustomerDocumentListUpload } from './documentLists';
import { missingAddition } from './papers';
import type { DocumentFlags, FlowFlag } from './records';

interface Props {
  place: UnitPlace;
  applyId: string;
  parties: readonly CompanyDocument[];
  flowFlag?: FlowFlag;
  isReadonly: boolean;
  /** Stands at the right end of the tabs. */
  actions?: ReactNode;
  /** Begins when the user wants to complete the step, which doesn't wait for it. */
  onFinish?: () => void;
}

/** What the firm has configured is asked of every customer. */
const ASKED: DocumentFlags = { getconfFlag: true };

/** A tab for each customer of an application, with what it hands in. The step is complete once nothing is missing. */
export function PartyPapers({ place, applyId, parties, flowFlag, isReadonly, actions, onFinish }: Props) {
  const [open, setOpen] = useState(parties[0]?.uniqueId ?? '');
  const [missing, setMissing] = useState<Readonly<Record<string, number>>>({});
  /** Rises whenever somebody wants to see what is missing. */
  const [searches, search] = useState(0);
  const body = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!searches) return;
    const row = body.current?.querySelector('section:not([hidden]) [data-missing]');
    row?.scrollIntoView({ block: 'center' });
    row?.querySelector('button')?.focus({ preventScroll: true });
  }, [searches]);
  const show = (id: string) => {
    setOpen(id);
    search((before) => before + 1);
  };

  const take = (id: string) => (count: number) => {
    // What was taken back has to come again before the work leads on.
    if (missing[id] === 0 && count && taskGuide.isBusinessUnitComplete({ props: place })) {
      void taskGuide.startBusinessUnit({ props: place });
    }
    setMissing((before) => ({ ...before, [id]: count }));
  };
  const check = async () => {
    onFinish?.();
    for (const party of parties) {
      const said = await missingOf(party.uniqueId, applyId, flowFlag);
      if (!said) continue;
      show(party.uniqueId);
      return `${displayName(party.content.formData)}：${said}`;
    }
    return undefined;
  };
  return (
    <div ref={body}>
      <PageTabs
        isInBody
        open={open}
        onOpen={show}
        onOpenAgain={() => show(open)}
        actions={actions}
        tabs={parties.map(({ uniqueId, content: { formData } }) => ({
          key: uniqueId,
          text: <MissingTitle name={displayName(formData)} missing={missing[uniqueId]} />,
        }))}
      />
      {parties.map(({ uniqueId, content: { formData } }) => (
        <section key={uniqueId} hidden={uniqueId !== open}>
          <ApplicationDocuments
            place={place}
            custId={uniqueId}
            applyId={applyId}
            custName={formData.custName}
            custEnglishName={formData.custEnglishName}
            flowFlag={flowFlag}
            refData={ASKED}
            readonlyPage={isReadonly}
            onRead={take(uniqueId)}
          />
        </section>
      ))}
      {!isReadonly && <CompleteStep place={place} check={check} done={['保存完成', 'This step is complete']} />}
    </div>
  );
}

async function missingOf(custId: string, applyId: string, flowFlag: FlowFlag | undefined): Promise<string | undefined> {
  const groups = await checkCustomerDocumentListUpload(custId, applyId, ASKED.getconfFlag, flowFlag);
  return groups.length ? groups.join(trStr('，', '; ')) : missingAddition({ custId, applyId });
}
