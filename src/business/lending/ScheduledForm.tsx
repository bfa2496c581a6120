import { useState } from 'react';
import { type AfterSave, afterSave, FACTORING_PLAN, PRINCIPAL_PLAN, STAGE } from '@/business/financing';
import {
  AGREED,
  FACTORING,
  markUnit,
  openPlans,
  type Plan,
  PlanTable,
  type Quotation,
  RENTS,
  type ScheduleKind,
  ScheduleTable,
  SEGMENTS,
  YieldView,
} from '@/business/schedules';
import { type Action, Actions } from '@/components/Actions';
import { PageTabs } from '@/components/PageTabs';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import type { SysDocumentProps } from '@/forms/document/types';
import { SysDocument } from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';

type Said = readonly [chinese: string, english: string];

interface Scheme {
  /** How its own tab is called. */
  title: Said;
  collectionName: string;
  /** What comes after a save. */
  steps: AfterSave;
  kind: ScheduleKind;
  /** The stage for which the schedule is made. */
  flowType?: string;
  /** Tells the user how it went. */
  generate(id: string): Promise<boolean>;
}

const factored = (title: Said, collectionName: string, flowType: string): Scheme => ({
  ...{ title, collectionName, flowType, steps: 'factoring', kind: FACTORING },
  generate: (id) => PRINCIPAL_PLAN.generate({ id, collectionName, flowType }, {}),
});

const LOANS = 'contract_loan_info';
const SCHEMES = {
  loan: {
    ...{ title: ['放款申请', 'Application'], collectionName: LOANS, steps: 'lease', kind: RENTS },
    generate: (id) => dispatch({ type: 'loan/creatRent', id }),
  },
  factoringLoan: factored(['放款申请', 'Application'], LOANS, STAGE.factoringLoan),
  factoringContract: factored(['保理合同', 'Contract'], 'contract_main_info', STAGE.factoringContract),
} as const satisfies Record<string, Scheme>;

type Tab = 'form' | 'plan' | 'schedule' | 'yields';

interface ScheduledFormProps extends SysDocumentProps {
  of: keyof typeof SCHEMES;
  actions?: readonly Action[];
}

/**
 * A loan, or the contract on which it is to be paid out, with its schedule. A save leads on to what the terms ask for: the
 * schedule is made at once, or a plan comes before it. The step is complete once there is a schedule that fits.
 */
export function ScheduledForm({
  of,
  actions = [],
  autoCompleteBusinessUnitWhenSave: tell,
  ...props
}: ScheduledFormProps) {
  const { title, collectionName, steps, kind, flowType, generate }: Scheme = SCHEMES[of];
  const { id = '', readonlyPage, refData } = props;
  /** As it was read or saved last. */
  const [stored, setStored] = useState<FormValues>({});
  const [chosen, open] = useState<Tab>('form');
  const guide = taskGuide.getTaskGuideProps({ props });
  const decides = { ...guide, decidesUnit: true };
  const termsWith = (own: FormValues): Quotation => ({ ...(refData?.DirectContract as Quotation), ...own });

  const saved = async (page: FormPageHandle): Promise<boolean> => {
    if (typeof tell === 'function') await tell(page);
    const now = termsWith(page.state.currentFormData);
    const { next, says } = afterSave(steps, now);
    if (says) message.warning(trStr(...says));
    const isDone = next === 'generate' ? await generate(page.state.id) : next === 'done';
    if (!isDone) await markUnit(decides, false);
    open(next === 'plan' && plansOf(steps, now).length ? 'plan' : 'schedule');
    return isDone;
  };

  const plans = plansOf(steps, termsWith(stored));
  const isUnsaved = !stored._isValidate;
  const tabs: { key: Tab; text: string; isDisabled?: boolean }[] = [
    { key: 'form', text: trStr(...title) },
    ...(plans.length ? [{ key: 'plan' as const, text: trStr('约定明细', 'Agreed'), isDisabled: isUnsaved }] : []),
    { key: 'schedule', text: trStr(...kind.title), isDisabled: isUnsaved },
    { key: 'yields', text: trStr('收益率', 'Yields'), isDisabled: isUnsaved },
  ];
  const shown = tabs.some(({ key, isDisabled }) => key === chosen && !isDisabled) ? chosen : 'form';
  const owner = { ...decides, id, collectionName, flowType, readonlyPage: Boolean(readonlyPage) };
  const plan = {
    ...owner,
    contractId: stored.contractId as string | undefined,
    onGenerated: (isMade: boolean) => isMade && open('schedule'),
  };
  return (
    <>
      <PageTabs
        isInBody
        tabs={tabs}
        open={shown}
        onOpen={(key) => open(key as Tab)}
        actions={actions.length > 0 && <Actions actions={actions} />}
      />
      <div hidden={shown !== 'form'}>
        <SysDocument
          {...props}
          onDataInit={({ content }: BusinessDocument) => setStored({ ...content.formData })}
          onDataCreate={({ auditFormData }) => {
            const { formData = {} } = auditFormData?.content ?? {};
            setStored(formData);
            // What is only kept for later is nothing to go on with.
            return formData._isValidate ? undefined : markUnit(decides, false);
          }}
          autoCompleteBusinessUnitWhenSave={saved}
        />
      </div>
      {shown === 'plan' &&
        plans.map((one) =>
          one === 'segments' ? (
            <PlanTable key={one} {...plan} kind={SEGMENTS} />
          ) : (
            <PlanTable key={one} {...plan} kind={one === 'agreed' ? AGREED : FACTORING_PLAN} />
          ),
        )}
      {shown === 'schedule' && <ScheduleTable {...owner} kind={kind} contractId={plan.contractId} />}
      {shown === 'yields' && <YieldView {...owner} kind={kind} />}
    </>
  );
}

/** A single rent is asked about like a plan, but has none. */
function plansOf(steps: AfterSave, terms: Quotation): readonly (Plan | 'principal')[] {
  if (steps === 'lease') return openPlans(terms);
  return afterSave(steps, terms).next === 'plan' ? ['principal'] : [];
}
