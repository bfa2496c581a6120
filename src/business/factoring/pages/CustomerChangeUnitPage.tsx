/*
 * Shows a step in which changes at a customer are written down, with the customer's and the
 * limit's records beside it as read-only tabs. The step's context supplies the ids of all three
 * documents, and the first save puts the id of the new change document there. Each save also signs
 * the form with the current user and day.
 */
import { useState } from 'react';
import { Unanswered } from '@/components/lookUp';
import { PageTabs } from '@/components/PageTabs';
import { businessDate } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';

/**
 * Here id names the field of the context that holds the record's id, not the id itself.
 */
const RECORDS = [
  { key: 'customer', text: ['客户现状', 'Customer'], form: 'custBasicInfo', service: 'customer', id: 'custId' },
  { key: 'limit', text: ['额度', 'Limit'], form: 'caseLimit', service: 'credit', id: 'limitId' },
] as const;

/** What has changed at a customer since the last payment: one judges it, a colleague checks it at a later step. */
export default function CustomerChangeUnitPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  const [open, setOpen] = useState('change');
  if (!context.value) return <Unanswered {...context} />;
  const { value } = context;
  // A record without an id in the context gets no tab.
  const records = RECORDS.filter(({ id }) => value[id]);
  // Undefined while the tab of changes is open, so neither record is mounted then.
  const shown = records.find(({ key }) => key === open);
  return (
    <>
      <PageTabs
        isInBody
        open={open}
        onOpen={setOpen}
        tabs={[
          { key: 'change', text: trStr('变动情况', 'Changes') },
          ...records.map(({ key, text }) => ({ key, text: trStr(text[0], text[1]) })),
        ]}
      />
      {/* What was typed stays while the records are read. */}
      <div hidden={open !== 'change'}>
        <SysDocument
          code="customerChange"
          serviceName="customer"
          id={value.customerChangeId as string | undefined}
          appendData={{ customerId: value.custId }}
          wrapContent={({ formData, ...content }) => ({ ...content, formData: { ...formData, ...signed(formData) } })}
          readonlyPage={isReadonly}
          autoCompleteBusinessUnitWhenSave={async ({ state }) => {
            // Only the first save stores the id; later ones already work on that document.
            // Returning true lets the step be completed.
            if (!value.customerChangeId) await setContext({ customerChangeId: state.id });
            return true;
          }}
          {...guide}
        />
      </div>
      {shown && (
        <SysDocument
          key={shown.key}
          code={shown.form}
          serviceName={shown.service}
          id={String(value[shown.id])}
          readonlyPage
          hideButtons
          {...guide}
        />
      )}
    </>
  );
}

/** The first to save it judges; somebody else checks. */
function signed({ evaluator }: FormValues): FormValues {
  const id = signedInUser().currentUser?.id;
  const date = businessDate();
  // With no evaluator yet, or the same one saving again, evaluator and time are written. If 'a'
  // has judged and 'b' saves, reEvaluator becomes 'b' with reTime, and the entries of 'a' stay, as
  // the result is merged into the form.
  return !evaluator || evaluator === id ? { evaluator: id, time: date } : { reEvaluator: id, reTime: date };
}
