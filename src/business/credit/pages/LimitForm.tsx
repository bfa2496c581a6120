/*
 * Shows one limit as a form within a process and adds a button to its price panel that computes
 * the return on equity. The loaded page is kept in a ref, from which the button takes the current
 * form when it is clicked. Whether the button appears follows the form as it is edited.
 */
import { CalculatorOutlined } from '@ant-design/icons';
import { type ReactNode, useMemo, useRef, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { LIMIT, type Limit, type LimitDocument, PRICED } from '../records';
import { handlePrAppCall, prAppCall } from '../roe';
import { checkSelectedCreditors } from '../stoppedParties';

/**
 * Compared literally with the panel name that the wrapper below is given; if the two differ, the
 * button doesn't appear.
 */
const PRICE_PANEL = '价格';
const WITHOUT_RECOURSE = '2';
/** The analyst works with the estimate all the time, and isn't asked about it. */
const UNASKED_AT = 'newCreditApproval_Act3';

const hasRoe = ({ limitType, businessType }: Limit): boolean =>
  limitType === PRICED && Boolean(businessType?.includes(WITHOUT_RECOURSE));

interface Props {
  limit: LimitDocument;
  place: UnitPlace;
  isReadonly: boolean;
  isDone: (form: FormPageHandle) => Promise<boolean>;
  /** The form and the collection, where it is not the limit itself. */
  code?: string;
  record?: { collectionName: string; serviceName: string };
  /** What the template finds as reference data, besides. */
  offers?: (form: () => FormPageHandle | undefined) => Record<string, unknown>;
}

/** One limit in a process. What it earns on the firm's equity is computed from the head of its price panel. */
export function LimitForm({
  limit,
  place,
  isReadonly,
  isDone,
  code = 'limitBasicInfo',
  record = LIMIT,
  offers,
}: Props) {
  // Starts from the stored limit; onFormChange then keeps it in step with unsaved edits.
  const [isPriced, setPriced] = useState(hasRoe(limit.content.formData));
  const form = useRef<FormPageHandle>(undefined);
  // Made anew when a dependency changes, so a caller that passes a new record or offers on each
  // render defeats the memo.
  const refData = useMemo(() => {
    const compute = async () => {
      if (!form.current) return;
      // When this is absent, prAppCall takes the id of the form's document instead.
      const { limitCreditUniqueId: limitId } = limit.content.formData as { limitCreditUniqueId?: string };
      const asked = { form: form.current, place, record, limitId };
      // prAppCall resolves when the figures are in the form, handlePrAppCall as soon as its
      // question is answered: it lets the computation run on and reports failures itself.
      await (place.taskGuideData.actDefId === UNASKED_AT ? prAppCall : handlePrAppCall)(asked);
    };
    const _panelExtraWrapper = (panel: string, items: ReactNode[]) =>
      panel === PRICE_PANEL && isPriced && !isReadonly
        ? [
            ...items,
            <BusyButton key="roe" type="link" size="small" icon={<CalculatorOutlined />} onClick={compute}>
              {trStr('测算ROE', 'Compute the ROE')}
            </BusyButton>,
          ]
        : items;
    // The offers get a function and not the page, which isn't there before the form has loaded.
    return { _panelExtraWrapper, ...offers?.(() => form.current) };
  }, [isPriced, isReadonly, place, limit, record, offers]);
  // Selected creditors are checked only for a first version; a limit without a version counts as
  // one.
  return (
    <SysDocument
      code={code}
      serviceName={record.serviceName}
      id={limit.id}
      readonlyPage={isReadonly}
      autoCompleteBusinessUnitWhenSave={isDone}
      refData={refData}
      validate={async (page) => (limit.version ?? 1) > 1 || checkSelectedCreditors(page.getFormData())}
      onLoaded={(page) => {
        form.current = page;
      }}
      onFormChange={(before: FormValues, changed: FormValues) => setPriced(hasRoe({ ...before, ...changed }))}
      {...taskGuide.getTaskGuideProps({ props: place })}
    />
  );
}
