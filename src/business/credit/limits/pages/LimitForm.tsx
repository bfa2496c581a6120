import { CalculatorOutlined } from '@ant-design/icons';
import { pick } from 'lodash-es';
import { type ReactNode, useMemo, useRef, useState } from 'react';
import { type CustomerId, companiesOf, wrapColumnsRealControl } from '@/business/customers';
import { BusyButton } from '@/components/BusyButton';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { checkSelectedCreditors } from '../../customers/stoppedParties';
import { type Amendment, LIMIT, type Limit, type LimitDocument, PRICED, ROE0, roeFieldsOf } from '../../records';
import { guarantorQuery, wrapGuaranteeColumns } from '../guarantees';
import { chosenQuotationObstacle } from '../quotations';
import { handlePrAppCall, handlePrAppCall0, PrAppCall0, prAppCall } from '../roe';
import { coversItsParts, mayFallBelowUse } from '../use';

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
  /** Values that the document has by now. */
  known?: FormValues;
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
  known,
}: Props) {
  const [isPriced, setPriced] = useState(hasRoe(limit.content.formData));
  const form = useRef<FormPageHandle>(undefined);
  const isFirstVersion = record === LIMIT && (limit.version ?? 1) === 1;
  const page = useHandedPage({ ...pick(limit.content.formData, 'applyId', 'custId'), limitUniqueId: limit.uniqueId });
  const refData = useMemo(() => {
    const compute = async () => {
      if (!form.current) return;
      const amendment = form.current.getFormData() as Amendment;
      const asked = { form: form.current, place, record, limitId: amendment.limitCreditUniqueId };
      const isApart = roeFieldsOf(amendment) === ROE0;
      const [unasked, afterQuestion] = isApart ? [PrAppCall0, handlePrAppCall0] : [prAppCall, handlePrAppCall];
      await (place.taskGuideData.actDefId === UNASKED_AT ? unasked : afterQuestion)(asked);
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
    return {
      _page: page,
      _panelExtraWrapper,
      wrapGuaranteeColumns,
      getGuarantorQuery: guarantorQuery(page),
      // A limit that is in force keeps its guarantors, whatever became of them.
      wrapColumnsRealControl: wrapColumnsRealControl({ stopped: 'refused', isOn: () => isFirstVersion }),
      ...offers?.(() => form.current),
    };
  }, [isPriced, isReadonly, isFirstVersion, place, record, offers, page]);
  return (
    <SysDocument
      code={code}
      serviceName={record.serviceName}
      id={limit.id}
      readonlyPage={isReadonly}
      autoCompleteBusinessUnitWhenSave={isDone}
      refData={refData}
      validate={async (page) => {
        const limit = page.getFormData() as Amendment;
        if (isFirstVersion && !(await checkSelectedCreditors(limit))) return false;
        // The limit may well be saved before its next quotation is there; it isn't handed on without.
        const otherPrice = await chosenQuotationObstacle(limit);
        if (otherPrice) message.warning(trStr(...otherPrice));
        return record === LIMIT ? coversItsParts(limit) : mayFallBelowUse(limit);
      }}
      onDataInit={({ content }) => {
        Object.assign(content.formData, known);
      }}
      onLoaded={(page) => {
        form.current = page;
      }}
      onFormChange={(before: FormValues, changed: FormValues, page: FormPageHandle) => {
        setPriced(hasRoe({ ...before, ...changed }));
        if (changed.creditor) nameCreditors(changed.creditor as CustomerId[], page).catch(tellFailure);
      }}
      {...taskGuide.getTaskGuideProps({ props: place })}
    />
  );
}

/** Documents name the creditors of a limit in their order, as they were called then. */
async function nameCreditors(ids: readonly CustomerId[], page: FormPageHandle): Promise<void> {
  const companies = await companiesOf(ids);
  const names = ids.map((id) => companies.find(({ uniqueId }) => uniqueId === id)?.content.formData.custName ?? id);
  await page.updateFormData({ creditorDisplay: names.join('，') });
}
